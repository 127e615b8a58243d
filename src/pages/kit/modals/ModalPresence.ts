/** Loaded with the first modal, because the window starts without one. */
export { AnimatePresence } from 'motion/react';
