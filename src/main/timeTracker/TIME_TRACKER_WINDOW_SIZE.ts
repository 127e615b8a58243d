/** In pixels. The distances from the edges of the display leave room for a taskbar or dock. */
export const TIME_TRACKER_WINDOW_SIZE = { width: 360, height: 260, fromRight: 64, fromBottom: 96 };
