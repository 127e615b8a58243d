/** Selects the open dialogs, in the order in which they lie above each other. One that is fading out is inert. */
export const OPEN_DIALOG = '[aria-modal="true"]:not([inert] *)';
