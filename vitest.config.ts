/** Most tests run headless beside their module; those in `tests/` drive the built site in a real browser. */
import { defineConfig } from 'vitest/config'

export default defineConfig({
  test: {
    projects: [
      {
        test: {
          name: 'headless',
          include: ['**/*.test.ts'],
          exclude: ['tests/**', 'node_modules/**', 'dist/**', '.cache/**', 'pukari/dist/**'],
          // a guard against hanging, not a measure: machines are busy at times
          testTimeout: 180_000,
        },
      },
      {
        test: {
          name: 'browser',
          include: ['tests/**/*.test.ts'],
          exclude: ['tests/play.test.ts', 'tests/hammer.test.ts'],
          globalSetup: 'tests/built.ts',
          // a guard here, too: a busy machine may take a minute to open a page
          testTimeout: 180_000,
          hookTimeout: 180_000,
          expect: { poll: { timeout: 10_000 } },
          maxWorkers: 3,
          // each worker drives a browser, so these wait until the others are done
          sequence: { groupOrder: 1 },
        },
      },
      {
        test: {
          // the whole story takes minutes, so it has a command of its own
          name: 'play',
          include: ['tests/play.test.ts'],
          globalSetup: 'tests/built.ts',
          testTimeout: 1_800_000,
          sequence: { groupOrder: 2 },
        },
      },
      {
        test: {
          // taps on every button, which takes minutes as well
          name: 'hammer',
          include: ['tests/hammer.test.ts'],
          globalSetup: 'tests/built.ts',
          testTimeout: 3_600_000,
          sequence: { groupOrder: 3 },
        },
      },
    ],
  },
})
