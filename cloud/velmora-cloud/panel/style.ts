/** The looks of the panel and of all that floats. Every declaration ends with a semicolon. */
import { addStyles, untouched } from '../../shared/styles.ts'

/**
 * Order matters: `.velmora-floating` weighs as much as `.velmora-panel` and wins only by coming
 * later. `[hidden]` needs its own rule because `display: grid` would override the attribute. The
 * 48px are the button's 40 plus a gap of 8: with `--bottom` at 8px the button reaches from 8 to 48
 * and the panel starts at 56, which with 8px left at the far edge makes the 64px taken off its
 * height. Browsers without `dvh` keep the `vh` line before it. `--least` holds the height during a
 * sign-out. Left and bottom are the defaults, so only `data-x=right` and `data-y=top` have rules.
 */
const panel = `
  ${untouched('.velmora-panel, .velmora-button')}
  .velmora-panel {
    display: grid; align-content: start; gap: 8px; min-height: var(--least, 0); padding: 14px; border-radius: 16px;
    visibility: inherit; pointer-events: inherit;
    background: color-mix(in srgb, currentColor 8%, transparent); color: inherit; font-family: inherit; text-align: left;
  }
  .velmora-panel[hidden] { display: none; }
  .velmora-floating {
    position: fixed; inset: auto auto calc(48px + var(--bottom)) var(--left); z-index: 2147483000;
    width: min(290px, 100vw - 16px); min-height: min(var(--least, 0px), 100vh - 64px); max-height: calc(100vh - 64px); max-height: calc(100dvh - 64px); overflow: hidden auto; overscroll-behavior: contain;
    background: #1a1e27; color: #fff; color-scheme: dark; font-family: system-ui, sans-serif; pointer-events: auto;
    box-shadow: 0 12px 40px rgb(0 0 0 / .45), 0 0 0 1px rgb(255 255 255 / .1);
  }
  .velmora-panel b { font-size: 15px; font-weight: 600; }
  .velmora-panel p { margin: 0 0 4px; font-size: 13px; text-wrap: pretty; }
  .velmora-panel .velmora-good { color: color-mix(in srgb, #22b45e 70%, currentColor); }
  .velmora-panel .velmora-bad { color: color-mix(in srgb, #ff4d42 70%, currentColor); }

  .velmora-good span { white-space: nowrap; }

  .velmora-head { display: flex; align-items: center; gap: 12px; }
  .velmora-head div { min-width: 0; }
  .velmora-head :is(b, small) { display: block; overflow: hidden; text-overflow: ellipsis; white-space: nowrap; }
  .velmora-head small { font-size: 12px; opacity: .7; }
  .velmora-head .velmora-face { flex: none; width: 40px; height: 40px; }
  .velmora-face { border-radius: 50%; object-fit: cover; }

  .velmora-panel :is(button, .velmora-link) {
    display: flex; align-items: center; gap: 10px; width: 100%; min-height: 40px; padding: 8px 12px;
    border: 1px solid rgb(20 30 50 / .14); border-radius: 10px; background: #fff; color: #1f2430;
    font-weight: 500; line-height: 1.25; text-align: left;
  }
  .velmora-panel button[aria-disabled=true] { opacity: .6; cursor: default; }
  .velmora-panel button > :only-child { flex: 1; text-align: center; }
  .velmora-panel button:hover { background: #eef2f9; }
  .velmora-panel .velmora-link { justify-content: center; border-color: transparent; background: #1f6fe5; color: #fff; }
  .velmora-panel .velmora-link:hover { background: #1a62cd; }
  .velmora-icon { flex: none; width: 20px; font-size: 17px; line-height: 1; text-align: center; }
  .velmora-panel .velmora-logo { display: block; width: 20px; height: 20px; }
  .velmora-panel :is(button, .velmora-link):focus-visible, .velmora-button:focus-visible {
    outline: 3px solid #6aa5ff; outline-offset: 2px;
  }

  .velmora-button {
    position: fixed; inset: auto auto var(--bottom) var(--left); z-index: 2147483000; display: grid; place-items: center;
    width: 40px; height: 40px; padding: 0; overflow: hidden; border: 2px solid #b9bec8; border-radius: 50%;
    background: #fff; opacity: .85; cursor: pointer; touch-action: manipulation; -webkit-tap-highlight-color: transparent;
  }
  .velmora-button:hover, .velmora-button:focus-visible { opacity: 1; }
  .velmora-button.velmora-on { border-color: #22a558; }
  .velmora-button .velmora-logo { width: 20px; height: 20px; }
  .velmora-button .velmora-face { width: 100%; height: 100%; }
  :is(.velmora-floating, .velmora-button) {
    --left: max(8px, env(safe-area-inset-left)); --right: max(8px, env(safe-area-inset-right));
    --top: max(8px, env(safe-area-inset-top)); --bottom: max(8px, env(safe-area-inset-bottom));
  }
  :is(.velmora-floating, .velmora-button)[data-x=right] { right: var(--right); left: auto; }
  .velmora-button[data-y=top] { top: var(--top); bottom: auto; }
  .velmora-floating[data-y=top] { top: calc(48px + var(--top)); bottom: auto; }

  .velmora-gbtn .velmora-logo {
    display: inline-block; width: 1.15em; height: 1.15em; margin: 0 .5em 0 0; vertical-align: -.2em;
  }
  .velmora-gbtn-h {
    display: block; margin-top: 4px; color: inherit; font-size: 12px; font-weight: 400; opacity: .75;
  }

  @media (prefers-reduced-motion: no-preference) {
    .velmora-panel :is(button, .velmora-link) { transition: background-color .12s; }
    .velmora-button { transition: opacity .12s; }
    .velmora-floating { transition: opacity .14s, translate .18s cubic-bezier(.2, .8, .3, 1); }
    @starting-style { .velmora-floating { opacity: 0; translate: 0 8px; } }
  }
`

/**
 * Needed before the panel or the floating button enters the page, so `boot` calls it first, and
 * not at all where no interface is wanted. The copies of a game's save buttons take their looks
 * from here too. The dialogs' rules are added under a name of their own, because a dialog can be
 * shown where no panel was ever built.
 */
export const stylePanel = (): void => addStyles('velmora-css', panel)

/**
 * `display: grid` on `.velmora-pair` also overrides the browser's hiding of a closed dialog, so
 * whoever closes one must remove it from the page. The dialog fills the window and is its own dark
 * backdrop; the visible box is the `div` or `form` directly inside. The later `.velmora-pair
 * button` weighs the same as the shared button rule and raises 40px to 44px only by its place. The
 * code's width follows the smallest limit: a window of 1000 by 400 gives min(240, 600, 180) =
 * 180px, so that it still fits a low screen.
 */
const dialogs = `
  ${untouched('.velmora-notice, .velmora-pair')}
  .velmora-notice {
    position: fixed; inset: auto 0 max(12px, env(safe-area-inset-bottom)) 0; z-index: 2147483647; margin: 0 auto;
    display: flex; flex-wrap: wrap; align-items: center; justify-content: center; gap: 8px 12px;
    width: fit-content; max-width: calc(100vw - 24px); padding: 8px 12px; border-radius: 16px;
    background: #1a1e27; color: #fff; color-scheme: dark; font-weight: 500;
    box-shadow: 0 12px 40px rgb(0 0 0 / .45), 0 0 0 1px rgb(255 255 255 / .1);
  }
  :is(.velmora-notice, .velmora-pair) button {
    min-height: 40px; padding: 8px 14px; border: 0; border-radius: 10px; background: #fff; color: #1f2430; font-weight: 500;
  }
  :is(.velmora-notice, .velmora-pair) button:hover { background: #e6ecf7; }
  :is(.velmora-notice, .velmora-pair) button.velmora-plain { background: rgb(255 255 255 / .1); color: #fff; }
  :is(.velmora-notice, .velmora-pair) button.velmora-plain:hover { background: rgb(255 255 255 / .18); }
  :is(.velmora-notice, .velmora-pair) button:focus-visible { outline: 3px solid #6aa5ff; outline-offset: 2px; }

  .velmora-pair {
    position: fixed; inset: 0; z-index: 2147483647; display: grid; place-items: center;
    width: 100%; height: 100%; max-width: none; max-height: none; padding: 16px; overflow: auto;
    background: rgb(9 11 16 / .88); color: #fff; color-scheme: dark;
  }
  .velmora-pair > :is(div, form) {
    display: grid; gap: 12px; width: min(360px, 100%); padding: 24px; border-radius: 20px; background: #1a1e27; text-align: center;
    box-shadow: 0 16px 60px rgb(0 0 0 / .5), 0 0 0 1px rgb(255 255 255 / .1);
  }
  .velmora-pair b { font-size: 19px; font-weight: 600; }
  .velmora-pair p { min-height: 2.8em; margin: 0; color: #ccd3e0; text-wrap: balance; }
  .velmora-pair .velmora-whose { color: #fff; font-weight: 600; overflow-wrap: anywhere; }
  .velmora-pair button { display: flex; align-items: center; justify-content: center; gap: 10px; min-height: 44px; }
  .velmora-pair button:disabled { opacity: .6; cursor: default; }
  .velmora-pair .velmora-code {
    justify-self: center; width: min(240px, 60vw, 45vh); padding: 12px; border-radius: 12px; background: #fff; color: #1f2430; overflow-wrap: anywhere;
  }
  .velmora-pair .velmora-code img { display: block; width: 100%; height: auto; }
  .velmora-pair .velmora-logo { width: 20px; height: 20px; }

  @media (prefers-reduced-motion: no-preference) {
    .velmora-notice, .velmora-pair { transition: opacity .2s, translate .25s cubic-bezier(.2, .8, .3, 1); }
    @starting-style {
      .velmora-notice { opacity: 0; translate: 0 16px; }
      .velmora-pair { opacity: 0; }
    }
  }
`

/**
 * Whatever shows a dialog calls this itself as its first step, and so doesn't depend on the panel
 * having been started. The z-index in these rules is higher than that of the floating panel and
 * its button, so a notice also lies above them. A modal dialog is in the browser's top layer
 * anyway.
 */
export const styleDialogs = (): void => addStyles('velmora-dialog-css', dialogs)
