import { TYPEFACE_STYLE } from './TYPEFACE_STYLE';

/** The style of all pages that the service shows in a browser. */
export const PAGE_STYLE = `
${TYPEFACE_STYLE}
:root {
  color-scheme: light dark;
  scrollbar-width: thin;
  /* A transparent track would show white beside the page. */
  scrollbar-color: var(--line) var(--page);
  --page: light-dark(#eaeff5, #000000);
  --text: light-dark(#152030, #e8edf3);
  --soft: light-dark(#4a5768, #adb8c5);
  --line: light-dark(#7a8899, #6b7788);
  --panel: light-dark(#ffffff, #12161b);
  --field: light-dark(#f1f4f8, #21272d);
  --act: light-dark(#0a66d0, #1f69c8);
  --link: light-dark(#0759b8, #7cbaff);
  --danger: light-dark(#b32232, #ff8d97);
}
* { box-sizing: border-box; }
[hidden] { display: none !important; }
body {
  margin: 0;
  padding: 32px 16px;
  background: var(--page);
  color: var(--text);
  font: 400 15px/22px Onest, "Segoe UI", system-ui, -apple-system, "Helvetica Neue", sans-serif;
}
main {
  position: relative;
  max-width: 640px;
  margin: auto;
  padding: 32px;
  border-radius: 16px;
  background: var(--panel);
  overflow: hidden;
  overflow-wrap: anywhere;
}
.cover { display: block; width: calc(100% + 64px); margin: -32px -32px 24px; }
.logo { display: block; width: 82px; height: 82px; margin-bottom: 16px; border-radius: 50%; object-fit: cover; }
.cover + .logo { position: relative; margin-top: -64px; border: 4px solid var(--panel); }
h1 { margin: 0 0 4px; font-size: 24px; line-height: 32px; }
h2 { margin: 24px 0 8px; font-size: 18px; line-height: 24px; }
h1 ~ p, .done p { margin: 0; color: var(--soft); white-space: pre-line; }
h1 ~ p + p { margin-top: 8px; }
form { display: grid; gap: 24px; margin-top: 24px; }
.field, [data-question] { display: grid; gap: 6px; min-width: 0; margin: 0; padding: 0; border: 0; }
legend { padding: 0; margin-bottom: 6px; }
label, legend { font-weight: 600; }
i { color: var(--danger); font-style: normal; }
small { color: var(--soft); font-size: 13px; line-height: 18px; white-space: pre-line; }
small:empty { display: none; }
input, select, textarea {
  width: 100%;
  min-height: 40px;
  padding: 8px 12px;
  border: 1px solid transparent;
  border-radius: 8px;
  background: var(--field);
  color: inherit;
  font: inherit;
}
::placeholder { color: var(--soft); opacity: 1; }
textarea { resize: vertical; }
[aria-invalid] { border-color: var(--danger); }
[type=file] { border: 1px dashed var(--line); background: none; }
::file-selector-button {
  margin-inline-end: 12px;
  padding: 4px 12px;
  border: 0;
  border-radius: 6px;
  background: var(--field);
  color: inherit;
  font: inherit;
}
[type=checkbox] { width: 18px; min-height: 18px; margin: 0; accent-color: var(--act); }
[type=range] { flex: 1; min-width: 0; padding: 0; background: none; accent-color: var(--act); }
.choice { display: flex; align-items: center; gap: 8px; padding-block: 4px; font-weight: 400; }
.pair { display: flex; align-items: center; gap: 8px; }
.pair select { width: auto; }
output { min-width: 4ch; text-align: end; }
.problem { margin: 0; color: var(--danger); font-size: 13px; line-height: 18px; }
button {
  justify-self: start;
  min-height: 40px;
  padding: 8px 20px;
  border: 0;
  border-radius: 8px;
  background: var(--act);
  color: #ffffff;
  font: inherit;
  font-weight: 600;
  cursor: pointer;
}
button:disabled { opacity: 0.5; cursor: default; }
:focus-visible { outline: 2px solid var(--link); outline-offset: 2px; }
.done { margin-top: 24px; outline: none; }
.done p { margin-bottom: 16px; color: var(--text); }
a { color: var(--link); }
/* On a phone and in a side panel there is no room for a page around the text. */
@media (max-width: 480px) {
  body { padding: 0; background: var(--panel); }
  main { padding: 24px; border-radius: 0; }
  .cover { width: calc(100% + 48px); margin: -24px -24px 24px; }
}
`;
