/** What there is to do beside the road: daycare, camp, prize wheel and battle tower. */
export { openCamp } from './extras/camp.ts'
export { openDaycare } from './extras/daycare.ts'
export { hatchScene } from './extras/hatch.ts'
export { openTower } from './extras/tower.ts'
export { openTowerShop } from './extras/tower-shop.ts'
export { openWheel } from './extras/wheel.ts'
