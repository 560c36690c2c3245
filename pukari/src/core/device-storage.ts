import { stampUnwatched } from '../../../cloud/velmora-cloud/unwatched.ts'

/**
 * The page's storage as something that is always there. Browsers refuse it to pages in a foreign frame, or to all where
 * the player wants no cookies: then every use fails, and the game can be played all the same.
 */
export const deviceStorage: Pick<Storage, 'getItem' | 'setItem' | 'removeItem'> = {
  getItem: key => localStorage.getItem(key),
  setItem(key, text) {
    localStorage.setItem(key, text)
    stampUnwatched(localStorage, 'pukari', key)
  },
  removeItem(key) {
    localStorage.removeItem(key)
    stampUnwatched(localStorage, 'pukari', key)
  },
}
