/* These functions are copied into the page, so each must be self-contained. Times are in milliseconds. */

export interface StartTimes {
  firstRow: number;
  typing: number;
}

export interface ProbedWindow extends Window {
  startTimes?: Promise<StartTimes>;
}

/**
 * Measures the time from navigation until the first row is painted, and until a letter typed in the quick-add
 * bar is painted.
 */
export function probeStart(): void {
  const afterPaint = () =>
    new Promise<number>((resolve) => {
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = () => resolve(performance.now());
      requestAnimationFrame(() => port2.postMessage(null));
    });
  const find = (selector: string) =>
    new Promise<HTMLElement>((resolve) => {
      const check = () => {
        const element = document.querySelector<HTMLElement>(selector);
        if (!element) return;
        observer.disconnect();
        resolve(element);
      };
      const observer = new MutationObserver(check);
      observer.observe(document, { childList: true, subtree: true });
      check();
    });
  (window as ProbedWindow).startTimes = (async () => {
    await find('.TaskItem, .MyDayEntry');
    const firstRow = await afterPaint();
    (await find('.SmartTypeMulticolumn button')).click();
    // A plain textarea accepts the first key presses while the editor is loading.
    const field = (await find('.SmartTypeMulticolumn textarea')) as HTMLTextAreaElement;
    document.execCommand('insertText', false, 'x');
    if (field.value !== 'x') throw new Error('The field did not accept the typed letter');
    const typing = await afterPaint();
    const editor = await find('.SmartTypeMulticolumn [contenteditable]');
    while (editor.textContent !== 'x') await afterPaint();
    return { firstRow, typing };
  })();
}

/** Returns the times between frames while the longest list is scrolled by `step` pixels per frame. */
export async function probeScrolling({ frames, step }: { frames: number; step: number }): Promise<number[]> {
  const [scroller] = [...document.querySelectorAll('main *')]
    .filter((element) => getComputedStyle(element).overflowY === 'auto')
    .sort((a, b) => b.scrollHeight - a.scrollHeight);
  if (!scroller || scroller.scrollHeight < 2 * frames * step) throw new Error('No list is long enough');
  const nextFrame = () => new Promise<number>(requestAnimationFrame);
  const times: number[] = [];
  for (let last = await nextFrame(); times.length < frames; ) {
    scroller.scrollTop += step;
    const now = await nextFrame();
    times.push(now - last);
    last = now;
  }
  scroller.scrollTop = 0;
  return times;
}
