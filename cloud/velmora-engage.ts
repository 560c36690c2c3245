/** Usage counts, the daily challenge, profiles, friends and invitations: what is sent for them and what comes back. */
import { installation } from '#installation'
import { commitUrl, docName, parseDocs, projectOf, rid, rootQueryUrl, simple } from './shared/firestore.ts'
import { dailyPick } from './velmora-engage/daily-pick.ts'
import { dayIndex, dayNum } from './velmora-engage/days.ts'
import * as records from './velmora-engage/records.ts'
import { aggregate, statCommit, statId, statQuery, statUrl } from './velmora-engage/stats.ts'

const { dailyBody, dailyListUrl, dailyQuery, friendBody, friendsQuery, friendsUrl, profileBody } = records

const engage = {
  ADMIN_EMAIL: installation.operatorEmail,
  EMOJIS: records.EMOJIS,
  rid,
  project: projectOf,
  docName,
  commitUrl,
  rootQueryUrl,
  dayNum,
  dayIndex,
  cleanGame: records.cleanGame,
  statId,
  statUrl,
  statCommit,
  statQuery,
  parseDocs,
  aggregate,
  simple,
  dailyPick,
  dailyBody,
  dailyQuery,
  dailyListUrl,
  profileBody,
  friendBody,
  friendsUrl,
  friendsQuery,
  inviteBody: records.inviteBody,
  invitesUrl: records.invitesUrl,
  invitesQuery: records.invitesQuery,
}

declare global {
  var VelmoraEngage: typeof engage | undefined
}

globalThis.VelmoraEngage = engage
