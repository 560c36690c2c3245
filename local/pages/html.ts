/** The frame of the services' own pages. */
import { Html, html } from '../../cloud/shared/html.ts'

export { Html, html }

/** A value for a script inside the page. */
export const scriptValue = (value: unknown) => new Html(JSON.stringify(value).replaceAll('<', '\\u003c'))

/**
 * Shared by the pages, so a change here shows in several: .list shapes both the links of the start
 * page and the players to choose from, .face stands in for a missing picture, and .typed is the
 * form for a name of one's own. The page's own emoji font comes last in the font list, so the
 * system's fonts go first.
 */
const style = new Html(`
  :root { color-scheme: dark; background: #0b1020; color: #eef2ff;
    font: 17px/1.5 system-ui, sans-serif, "Apple Color Emoji", "Segoe UI Emoji", "Noto Color Emoji", "Ludovista Emoji" }
  body { max-width: 34rem; margin: 0 auto; padding: 2rem 1.2rem }
  h1 { font-size: 1.6rem; line-height: 1.2 }
  a { color: #8ecbff }
  :focus-visible { outline: 3px solid #8ecbff; outline-offset: 2px }
  .list { display: grid; gap: .6rem; padding: 0; list-style: none }
  .list > *, .list a, input, button { font: inherit; color: inherit }
  .list button, .list a { display: flex; gap: .8rem; align-items: center; width: 100%; box-sizing: border-box;
    padding: .7rem 1rem; border: 1px solid #33406b; border-radius: .8rem; background: #151d38;
    text-align: left; text-decoration: none; cursor: pointer }
  .list button:hover, .list a:hover { border-color: #8ecbff }
  .list img, .list .face { width: 2.4rem; height: 2.4rem; border-radius: 50%; flex: none }
  .face { display: grid; place-items: center; background: #33406b; font-weight: 700 }
  small { display: block; color: #a9b4d6 }
  form.typed { display: flex; gap: .6rem; margin-top: 1.2rem }
  input { flex: 1; min-width: 0; padding: .7rem 1rem; border: 1px solid #33406b; border-radius: .8rem; background: #0b1020 }
  form.typed button { padding: .7rem 1.2rem; border: 0; border-radius: .8rem; background: #2f6fed; cursor: pointer }
`)

/**
 * Returns finished text and not Html, so the result is a whole page and no piece for another one.
 * The title also becomes the heading. Whatever is passed as head follows gamepad.js, and since
 * deferred scripts run in document order, a deferred script given there runs after it.
 */
export const document = (title: string, body: Html, head = new Html('')) =>
  html`<!doctype html>
<html lang="de">
<meta charset="utf-8">
<link rel="preload" href="/lib/emoji.woff2" as="font" type="font/woff2" crossorigin>
<meta name="viewport" content="width=device-width, initial-scale=1, viewport-fit=cover">
<meta name="theme-color" content="#0b1020">
<link rel="icon" href="data:,">
<title>${title}</title>
<link rel="stylesheet" href="/lib/emoji.css">
<style>${style}</style>
<script defer src="/runtime/gamepad.js"></script>
${head}
<body>
<h1>${title}</h1>
${body}
`.markup
