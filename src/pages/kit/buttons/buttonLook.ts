import './buttonLook.css';

/**
 * "main" is the filled primary button, "quiet" is outlined, "danger" is filled red, "plain" has no background
 * and "soft" has a tinted background.
 */
export type ButtonLook = 'main' | 'quiet' | 'danger' | 'plain' | 'soft';

/** Returns the shared button classes. A component sets its sizes with the `--button-…` CSS variables. */
export function getButtonLook(look: ButtonLook): string {
  return `u-button u-button--${look}`;
}
