/** The selector of buttons that open and close something. */
export const EXPANDING_BUTTON = ':is(button, [role="button"])[aria-expanded]';
