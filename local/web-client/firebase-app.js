/** Stands in for the provider's module of this name: the app that the sign-in belongs to. */

/** @param {Record<string, string>} options */
export function initializeApp(options) {
  return { name: '[DEFAULT]', options }
}
