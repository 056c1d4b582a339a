/** The pretend phone's dialogs are dark, so that nobody mistakes them for the application's own. */
export const STYLES = `
  :host { all: initial; }
  * { box-sizing: border-box; font: inherit; color: inherit; margin: 0; }
  dialog {
    inset: auto 0 0; width: 100%; max-width: 480px; max-height: 92%; margin: 0 auto; padding: 0; border: 0;
    border-radius: 20px 20px 0 0; background: #1d2128; color: #f3f5f8; font: 15px/1.4 system-ui, sans-serif;
  }
  dialog::backdrop { background: rgba(0, 0, 0, .45); }
  form { display: flex; flex-direction: column; max-height: 92vh; padding: 16px; }
  small, h3 { color: #a9b2c0; font-size: 12px; letter-spacing: .05em; text-transform: uppercase; }
  h2 { margin-bottom: 12px; font-size: 20px; font-weight: 600; }
  p { overflow-wrap: anywhere; }
  .contents, .list, .shared { display: grid; grid-template-columns: minmax(0, 1fr); gap: 8px; }
  .contents { overflow-y: auto; }
  .contents h3:not(:first-child), .list h3 { margin-top: 8px; }
  footer { display: flex; flex-direction: row-reverse; gap: 8px; margin-top: 16px; }
  footer button { flex: 1; }
  button, input, select { min-height: 44px; padding: 0 12px; border: 0; border-radius: 12px; background: #343b47; }
  button { cursor: pointer; }
  :focus-visible { outline: 2px solid #9cc3ff; outline-offset: -2px; }
  ::placeholder { color: #b4bcc9; }
  .main { background: #9cc3ff; color: #10141a; font-weight: 600; }
  .list button { overflow: hidden; text-align: left; text-overflow: ellipsis; white-space: nowrap; }
  .shared { padding: 12px; border-radius: 12px; background: #343b47; user-select: text; }
  label { display: flex; align-items: center; justify-content: space-between; gap: 12px; min-height: 44px; }
  input[type=checkbox] { width: 24px; min-height: 24px; accent-color: #9cc3ff; }
  .cards { display: grid; grid-template-columns: 1fr 1fr; gap: 8px; }
  .cards button { height: 64px; background: linear-gradient(135deg, #2f5fa8, #23406f); font-weight: 600; }
  .cards .blank { background: #e9ecf1; color: #1d2128; }
  .cards .foreign { background: linear-gradient(135deg, #8f5316, #66390f); }
  .paper {
    justify-self: center; box-sizing: content-box; width: 32.3ch; padding: 8px 14px; background: #fffdf7; color: #222;
    font: 13px/1.3 'DejaVu Sans Mono', Menlo, Consolas, monospace; white-space: pre-wrap;
    border-bottom: 4px dotted #1d2128;
  }
  .paper div { min-height: 1.3em; }
  .paper span { display: inline-block; word-break: break-all; }
  .handle {
    position: fixed; z-index: 2147483647; top: 42%; right: 0; width: 14px; height: 56px; padding: 0;
    border-radius: 10px 0 0 10px; background: #1d2128; color: #fff; opacity: .7; font: 600 12px system-ui, sans-serif;
    transition: width .2s;
  }
  .handle::after { content: '⋮'; }
  .listening { width: 44px; opacity: .9; }
  .listening::after { content: 'Card'; }
`;
