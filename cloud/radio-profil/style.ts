/** How the radio profile looks. */

export const STYLES = `
  .sdp { max-width: 1000px; margin: 0 auto; padding: clamp(12px, 3vw, 32px); color: var(--text, #f2f0fb); }
  .sdp-k { margin: 0; color: var(--primary, #8ecbff); font-size: .8rem; font-weight: 700; letter-spacing: .16em; }
  .sdp h1 { margin: 4px 0 16px; font-size: clamp(1.7rem, 1.2rem + 2.4vw, 2.6rem); line-height: 1.15; }
  .sdp h2 { margin: 0 0 8px; font-size: 1.15rem; }
  .sdp small { display: block; margin-top: 6px; }
  .sdp .mut, .sdp small { opacity: .8; }
  .sdp .l { color: inherit; }
  .sdp-tabs, .sdp-row, .sdp-soc { display: flex; flex-wrap: wrap; align-items: center; gap: 10px; }
  .sdp-tabs { margin-bottom: 16px; }
  .sdp-row { margin: 16px 0; }
  .sdp .sdp-btn { min-height: 46px; padding: 8px 18px; border: 1px solid rgb(255 255 255 / .28); border-radius: 23px;
    background: none; box-shadow: none; color: inherit; font-weight: 600; cursor: pointer; }
  .sdp .sdp-btn:disabled { opacity: .5; cursor: default; }
  .sdp .sdp-btn.on, .sdp .sdp-btn.pri { border-color: transparent; background: linear-gradient(90deg, #7a49e6, #157f9c); color: #fff; }
  .sdp .sdp-btn.danger { border-color: #ff8d7e; color: #ff8d7e; }
  .sdp-card { margin-bottom: 14px; padding: 16px 18px; border: 1px solid rgb(255 255 255 / .12); border-radius: 18px; background: rgb(255 255 255 / .06); }
  .sdp-card.bad { border-color: #ff8d7e; }
  .sdp-card ol, .sdp-card ul { margin: 0; padding-left: 1.3em; }
  .sdp-grid { display: grid; grid-template-columns: repeat(auto-fill, minmax(min(260px, 100%), 1fr)); gap: 12px; margin: 14px 0; }
  .sdp-grid .sdp-card { margin: 0; }
  .sdp-grid .wide { grid-column: 1 / -1; }
  .sdp-two { display: grid; grid-template-columns: repeat(auto-fit, minmax(min(220px, 100%), 1fr)); gap: 10px 16px; margin: 10px 0; }
  .sdp-hero { display: flex; flex-wrap: wrap; align-items: center; gap: 18px; padding: 18px; border-radius: 20px;
    background: linear-gradient(120deg, rgb(124 92 246 / .28), rgb(34 190 220 / .2)); }
  .sdp-hero > div { flex: 1; min-width: 200px; }
  .sdp-hero .name { font-size: 1.5rem; overflow-wrap: anywhere; }
  .sdp-hero p { margin: 6px 0; }
  .sdp-av { display: grid; flex: none; place-items: center; width: 84px; height: 84px; border-radius: 22px; background: rgb(255 255 255 / .12); font-size: 2.6rem; }
  .sdp-pill { display: inline-block; padding: 2px 10px; border-radius: 12px; background: #ffc93c; color: #2d1f05; font-size: .8rem; font-weight: 700; }
  .sdp-soc a { padding: 8px 14px; border-radius: 20px; background: rgb(255 255 255 / .12); color: inherit; text-decoration: none; }
  .sdp-bar { height: 8px; margin-top: 10px; border-radius: 4px; background: rgb(255 255 255 / .14); overflow: hidden; }
  .sdp-bar i { display: block; height: 100%; background: linear-gradient(90deg, #9a6bff, #38cfe6); }
  .sdp label { display: block; font-size: .95rem; }
  .sdp .chk { display: flex; align-items: flex-start; gap: 10px; padding: 6px 0; font-size: 1rem; }
  .sdp .chk input { flex: none; width: 20px; height: 20px; margin: 2px 0 0; accent-color: #9a6bff; }
  .sdp-msg { min-height: 1.5em; margin: 10px 0; font-weight: 600; }
  .sdp-msg.ok { color: #7fd486; }
  .sdp-msg.err { color: #ff8d7e; }
  .sdp .sdp-item { display: flex; align-items: center; justify-content: flex-start; gap: 12px; width: 100%; min-width: 0; padding: 12px 14px;
    border: 1px solid rgb(255 255 255 / .12); border-radius: 18px; background: rgb(255 255 255 / .06); box-shadow: none;
    color: inherit; font: inherit; text-align: left; cursor: pointer; }
  .sdp-item .sdp-av { width: 44px; height: 44px; border-radius: 12px; font-size: 1.5rem; }
  .sdp-item > span:last-child { flex: 1; min-width: 0; }
  .sdp-item b { display: block; overflow: hidden; text-overflow: ellipsis; white-space: nowrap; }
`
