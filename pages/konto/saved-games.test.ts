import { expect, test, vi } from 'vitest'
import { savedGames } from './saved-games.ts'

test('without a token nobody says that nothing is saved', async () => {
  vi.stubGlobal('VelmoraCloud', { serverToken: async () => null })
  await expect(savedGames()).rejects.toThrow()
})
