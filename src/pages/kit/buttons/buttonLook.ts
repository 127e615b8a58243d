import './buttonLook.css';

/** "main": the one filled button of a surface; "quiet": the outlined one beside it; "soft": a tinted well. */
export type ButtonLook = 'main' | 'quiet' | 'danger' | 'plain' | 'soft';

/** The classes that draw a button; its own stylesheet sets the sizes through `--button-…`. */
export function getButtonLook(look: ButtonLook): string {
  return `u-button u-button--${look}`;
}
