/** In milliseconds. The focus often moves with a change, and reading out its new place would cut the message off. */
const DELAY = 150;
const LIFETIME = 10_000;
const CLASS_NAME = 'Announcements';

let waiting: ReturnType<typeof setTimeout> | undefined;

function getRegion(): Element {
  const region = document.querySelector(`body > .${CLASS_NAME}`);
  if (region) return region;
  const newRegion = document.createElement('div');
  newRegion.className = `${CLASS_NAME} u-visually-hidden`;
  newRegion.ariaLive = 'polite';
  newRegion.dataset.private = 'lipsum';
  return document.body.appendChild(newRegion);
}

/**
 * Lets a screen reader read out what has changed, if neither the focused element nor a toast says so. Of several
 * messages in quick succession, such as each place that a task passes while an arrow key is held, only the last is read.
 */
export function announce(message: string): void {
  const region = getRegion();
  clearTimeout(waiting);
  // A screen reader only notices what is added to a region that it already knows.
  waiting = setTimeout(() => {
    const line = document.createElement('p');
    line.textContent = message;
    region.append(line);
    setTimeout(() => line.remove(), LIFETIME);
  }, DELAY);
}
