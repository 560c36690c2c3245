import { expect, test } from 'vitest'
import { installation as local } from '../installation/local.ts'
import { faultsOf } from './installation.ts'

const { publicBase, ...rest } = { ...local }

test.each([
  ['the example itself', { publicBase, ...rest }, []],
  ['a missing setting', rest, ['publicBase is missing']],
  [
    'a misspelt one',
    { ...rest, publikBase: publicBase },
    ['publikBase is no setting', 'publicBase is missing'],
  ],
  [
    'slashes',
    {
      ...rest,
      publicBase: 'https://spiele.example/ludovista',
      trustedOrigins: ['https://spiele.example/'],
      cloud: { ...local.cloud, firestore: 'https://cloud.example/' },
      issueTracker: 'https://fehler.example/neu/',
    },
    [
      'cloud.firestore must not end in "/"',
      'publicBase must end in "/"',
      'trustedOrigins must not end in "/"',
    ],
  ],
])('an installation is compared with the example: %s', (_, given, faults) => {
  expect(faultsOf(given, { ...local }).toSorted()).toEqual(faults.toSorted())
})
