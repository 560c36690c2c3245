/** The looks of the account button, its menu and the overlay. Every declaration ends with a semicolon. */
import { addStyles, untouched } from '../shared/styles.ts'

/** Shared by all that belongs to the button: its colours follow the page it stands on. */
const parts = '.lx-acc-b, .lx-acc-m, .lx-acc-err'

const account = `
  ${untouched(parts)}
  :where(${parts}) {
    --paper: #fff; --ink: #1b1f27; --soft: #5c6473; --line: rgb(20 30 50 / .14); --hover: rgb(20 30 50 / .06);
    --accent: #1a66d6; --bad: #b3261e; --shadow: 0 12px 40px rgb(10 16 30 / .22), 0 2px 8px rgb(10 16 30 / .1);
    color: var(--ink); color-scheme: light;
  }
  :where(.lx-acc-dark > *) {
    --paper: #1c2029; --ink: #f2f4f9; --soft: #a7afbf; --line: rgb(255 255 255 / .15); --hover: rgb(255 255 255 / .08);
    --accent: #8db8ff; --bad: #ffb4ab; --shadow: 0 12px 40px rgb(0 0 0 / .5), 0 2px 8px rgb(0 0 0 / .3);
    color-scheme: dark;
  }
  .lx-acc-b:focus-visible, .lx-acc-i:focus-visible { outline: 2px solid var(--accent); outline-offset: 2px; }

  .lx-acc-b {
    display: inline-flex; align-items: center; justify-content: center; gap: 8px; vertical-align: middle;
    min-height: 40px; max-width: 200px; padding: 4px 14px;
    background: var(--paper); border: 1px solid var(--line); border-radius: 21px;
    font-weight: 500; white-space: nowrap; cursor: pointer; user-select: none; visibility: inherit; pointer-events: inherit;
    touch-action: manipulation; -webkit-tap-highlight-color: transparent;
  }
  .lx-acc-b.lx-acc-in { padding-left: 5px; }
  .lx-acc-b:hover { background: linear-gradient(var(--hover), var(--hover)) var(--paper); }
  .lx-acc-b:disabled { cursor: default; color: var(--soft); }
  .lx-acc-n { overflow: hidden; text-overflow: ellipsis; }
  .lx-acc-g { width: 16px; height: 16px; flex: none; }
  .lx-acc-av {
    display: grid; place-items: center; flex: none; width: 30px; height: 30px; overflow: hidden;
    border-radius: 50%; background: #3f5fa8; color: #fff; font-size: 14px; font-weight: 600; line-height: 1;
  }
  .lx-acc-picture { width: 100%; height: 100%; object-fit: cover; }
  @media (max-width: 520px) {
    .lx-acc-b, .lx-acc-b.lx-acc-in { width: 42px; height: 42px; padding: 0; }
    .lx-acc-b .lx-acc-n { display: none; }
  }

  .lx-acc-m, .lx-acc-err {
    position: fixed; inset: var(--top, 0) var(--right, 0) var(--bottom, auto) auto; z-index: 2147483500; display: block;
    background: var(--paper); border: 1px solid var(--line); border-radius: 16px; box-shadow: var(--shadow);
  }
  .lx-acc-m {
    width: min(300px, 100vw - 24px); max-height: var(--room, 70vh); padding: 6px;
    overflow: hidden auto; overscroll-behavior: contain; touch-action: pan-y; scrollbar-width: thin;
  }
  .lx-acc-err { width: 240px; padding: 10px 14px; border-radius: 12px; color: var(--bad); font-size: 13px; }

  .lx-acc-h { display: flex; align-items: center; gap: 12px; padding: 10px 10px 6px; }
  .lx-acc-h .lx-acc-av { width: 42px; height: 42px; font-size: 18px; }
  .lx-acc-h div { min-width: 0; }
  .lx-acc-h b { display: block; overflow: hidden; font-size: 15px; font-weight: 600; text-overflow: ellipsis; }
  .lx-acc-h small { display: block; color: var(--soft); font-size: 12px; }
  .lx-acc-bars { display: grid; gap: 10px; padding: 6px 10px 12px; }
  .lx-acc-bt { display: flex; justify-content: space-between; gap: 12px; margin-bottom: 5px; font-size: 12px; }
  .lx-acc-bt span + span { color: var(--soft); text-align: right; font-variant-numeric: tabular-nums; }
  .lx-acc-track { height: 6px; overflow: hidden; border-radius: 3px; background: var(--line); }
  .lx-acc-fill { width: var(--share); min-width: 2px; height: 100%; border-radius: 3px; background: var(--accent); }

  .lx-acc-sep { height: 1px; margin: 6px 10px; background: var(--line); }
  .lx-acc-note { padding: 8px 10px; color: var(--soft); font-size: 13px; }
  .lx-acc-bad { color: var(--bad); }
  .lx-acc-i {
    display: flex; align-items: center; gap: 10px; width: 100%; min-height: 40px; padding: 8px 10px;
    border: 0; border-radius: 10px; background: none; text-align: left;
  }
  @media (pointer: fine) { .lx-acc-i { min-height: 36px; } }
  .lx-acc-i:hover, .lx-acc-i:focus-visible { background: var(--hover); }
  .lx-acc-i:focus-visible { outline-offset: -2px; }
  .lx-acc-icon { flex: none; width: 22px; font-size: 16px; line-height: 1; text-align: center; }

  @media (prefers-reduced-motion: no-preference) {
    .lx-acc-b, .lx-acc-i { transition: background-color .12s; }
    .lx-acc-fill { transition: width .4s ease-out; }
    .lx-acc-m, .lx-acc-err { transition: opacity .14s, translate .18s cubic-bezier(.2, .8, .3, 1); }
    @starting-style { .lx-acc-m, .lx-acc-err { opacity: 0; translate: 0 -6px; } }
  }
`

const overlay = `
  ${untouched('.lx-acc-page')}
  .lx-acc-page {
    position: fixed; inset: 0; z-index: 2147482600; width: 100%; height: 100%; max-width: none; max-height: none;
    background: #12151c; color: #f2f4f9; color-scheme: dark;
  }
  .lx-acc-page[open] { display: flex; flex-direction: column; }
  .lx-acc-page:not([open]) { display: none; }
  :root:has(> body > .lx-acc-page[open]) { overflow: hidden; }
  .lx-acc-page header {
    display: flex; align-items: center; gap: 12px; flex: none;
    padding: max(6px, env(safe-area-inset-top)) max(8px, env(safe-area-inset-right)) 6px max(16px, env(safe-area-inset-left));
    border-bottom: 1px solid rgb(255 255 255 / .1);
  }
  .lx-acc-page-title {
    flex: 1; margin: 0; overflow: hidden; font-size: 16px; font-weight: 600; text-overflow: ellipsis; white-space: nowrap;
  }
  .lx-acc-page button {
    flex: none; min-height: 40px; padding: 0 14px; border: 0; border-radius: 20px;
    background: rgb(255 255 255 / .1); font-weight: 500;
  }
  .lx-acc-page button:hover { background: rgb(255 255 255 / .18); }
  .lx-acc-page button:focus-visible { outline: 2px solid #8db8ff; outline-offset: 2px; }
  .lx-acc-page iframe { display: block; flex: 1; width: 100%; min-height: 0; border: 0; }
`

export const styleAccount = (): void => addStyles('lx-acc-css', account)
export const styleOverlay = (): void => addStyles('lx-acc-page-css', overlay)
