import { expect, test, vi } from 'vitest'
import { savedGames } from './saved-games.ts'

test('without a token the list of saved games fails instead of being empty', async () => {
  vi.stubGlobal('VelmoraCloud', { serverToken: async () => null })
  await expect(savedGames()).rejects.toThrow()
})
