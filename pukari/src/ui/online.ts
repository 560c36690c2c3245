/** Playing together from device to device: rooms, trades and battles. */
export { joinCodeFromUrl, joinUrl } from './online/address.ts'
export { battleFlow, pickTeam } from './online/battle.ts'
export { coopLobby } from './online/lobby.ts'
export { openOnline } from './online/open.ts'
export { tradeScene } from './online/scene.ts'
export { tradeFlow } from './online/trade.ts'
