/** Gives every game public leaderboards without a line of its own, and the pages a library to show them. */
import type { BoardScript } from './shared/board.ts'
import { loadProfile, nick, saveProfile, shared } from './velmora-board/consent.ts'
import { detect } from './velmora-board/detect.ts'
import * as entries from './velmora-board/entries.ts'
import { cleanName, fmt } from './velmora-board/format.ts'
import { readValue, walk } from './velmora-board/read-value.ts'
import { better, boardId, boardsFor, isAuto, isOptOut, REG, SLOTS } from './velmora-board/registry.ts'
import { startRuntime } from './velmora-board/runtime.ts'
import { flag, touch } from './velmora-board/traces.ts'
import { getUserDoc, putUserDoc } from './velmora-board/user-docs.ts'
import { values } from './velmora-board/values.ts'
import { removeAll } from './velmora-board/withdrawal.ts'

if (!globalThis.VelmoraBoard) {
  const { query, probe, submitGame, submitLocal, localPairs, message, entryFields } = entries
  const board: BoardScript = {
    REG,
    SLOTS,
    boardsFor,
    isOptOut,
    isAuto,
    readValue,
    detect,
    values,
    fmt,
    cleanName,
    query,
    probe,
    loadProfile,
    saveProfile,
    shared,
    nick,
    submitGame,
    localPairs,
    submitLocal,
    removeAll,
    getUserDoc,
    putUserDoc,
    message,
    touch: game => touch(game),
    flag,
    _t: { readValue, walk, detect, better, fmt, cleanName, boardId, entryFields, SLOTS },
  }
  globalThis.VelmoraBoard = board
  const address = (document.currentScript as HTMLScriptElement | null)?.src
  Object.assign(board, startRuntime(address ? new URL('.', address).href : ''))
}
