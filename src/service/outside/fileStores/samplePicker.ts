import { z } from 'zod';
import type { Service } from '../../Service';

/** The only file that each simulated store offers. */
export const SAMPLE_FILE = { id: 'sample', size: 1024 } as const;

export const getSampleName = (store: string) => `Sample file from ${store}.txt`;

/**
 * Browser code that defines `drawPicker(parent, onChoose, onCancel)`, and `showPicker(onChoose, onCancel)` for
 * a picker that covers the page.
 */
export function getSamplePickerCode(store: string): string {
  return `
    function drawPicker(parent, onChoose, onCancel) {
      const panel = document.createElement('div');
      panel.dir = 'ltr';
      panel.lang = 'en';
      panel.style = 'display:grid;gap:12px;place-content:center;box-sizing:border-box;height:100%;padding:24px;' +
        'border-radius:12px;background:light-dark(#f1f4f8,#21272d);color:light-dark(#152030,#e8edf3);font:14px/20px system-ui;text-align:center';
      const button = 'padding:6px 16px;border:1px solid #0a66d0;border-radius:8px;font:inherit;cursor:pointer;';
      panel.innerHTML = \`
        <strong>Sample ${store} picker</strong>
        <span>This is a sample from the local service. It isn't connected to ${store}.</span>
        <span style="padding:12px;border-radius:8px;background:light-dark(#fff,#12161b)">${getSampleName(store)}</span>
        <span>
          <button type="button" style="\${button}background:none;color:light-dark(#0759b8,#7cbaff)">Cancel</button>
          <button type="button" style="\${button}background:#0a66d0;color:#fff">Choose</button>
        </span>\`;
      const [cancel, choose] = panel.querySelectorAll('button');
      cancel.onclick = onCancel;
      choose.onclick = onChoose;
      parent.append(panel);
      return panel;
    }

    function showPicker(onChoose, onCancel) {
      const dialog = document.createElement('dialog');
      dialog.ariaLabel = 'Sample ${store} picker';
      dialog.style = 'margin:auto;padding:0;border:0;border-radius:12px;box-shadow:0 8px 48px #0006';
      // The real picker is a frame or a window, whose input never reaches the page.
      for (const type of ['keydown', 'pointerdown', 'click']) {
        dialog.addEventListener(type, (event) => event.stopPropagation());
      }
      dialog.onclose = () => {
        dialog.remove();
        (dialog.returnValue ? onChoose : onCancel)();
      };
      drawPicker(dialog, () => dialog.close('chosen'), () => dialog.close());
      document.body.append(dialog);
      dialog.showModal();
      return dialog;
    }`;
}

/** Serves a script that can use the functions of `getSamplePickerCode` without making them global. */
export function addPickerScript(service: Service, path: string, store: string, getCode: () => string): void {
  service.routes.open('GET', path, z.object({}), (_, context) =>
    context.body(`(() => {${getSamplePickerCode(store)}\n${getCode()}})();`, 200, {
      'Content-Type': 'text/javascript; charset=utf-8',
    }),
  );
}

/** Serves the page that a link to the sample file opens. Returns a function that returns the page's URL. */
export function addSampleFilePage(service: Service, path: string, store: string): () => string {
  const page = `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<title>${getSampleName(store)}</title>
<body style="margin:32px;background:#fff;color:#152030;font:14px/20px system-ui">
<h1>${getSampleName(store)}</h1>
<p>This is a sample from the local service. The file isn't stored at ${store}.</p>
</html>
`;
  service.routes.open('GET', path, z.object({}), (_, context) => context.html(page));
  return () => service.origin + path;
}
