import { once } from 'es-toolkit';

const PROBE_STYLE = `
  .js-ScrollBarProbe { position: fixed; inline-size: 40px; block-size: 40px; overflow: scroll; visibility: hidden; }
  .js-ScrollBarProbe::-webkit-scrollbar { inline-size: 10px; }
`;

/** Returns whether CSS can style scroll bars. The first call forces a layout. */
export const isCssScrollBarSupported = once((): boolean => {
  const style = document.createElement('style');
  style.textContent = PROBE_STYLE;
  const probe = document.createElement('div');
  probe.className = 'js-ScrollBarProbe';
  document.body.append(style, probe);
  const width = probe.scrollWidth;
  style.remove();
  probe.remove();
  return width === 30;
});
