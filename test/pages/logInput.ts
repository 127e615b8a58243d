import { afterEach } from 'vitest';

const TYPES = [
  'pointerdown',
  'pointerup',
  'pointercancel',
  'lostpointercapture',
  'click',
  'keydown',
  'focusin',
];
const MAX_EVENTS = 20;

const events: string[] = [];

function describe({ target }: Event): string {
  if (!(target instanceof Element)) return '';
  return `${target.localName}.${target.className} "${target.textContent.slice(0, 20)}"`;
}

for (const type of TYPES) {
  const listener = (event: Event) => {
    events.push(`${Math.round(event.timeStamp)} ms ${type} ${describe(event)}`);
    if (events.length > MAX_EVENTS) events.shift();
  };
  window.addEventListener(type, listener, { capture: true });
}

// Shows whether a click or key of a failed test was lost on the way, or had no effect.
afterEach(({ task }) => {
  if (task.result?.state === 'fail') console.log(`The last input events:\n${events.join('\n')}`);
  events.length = 0;
});
