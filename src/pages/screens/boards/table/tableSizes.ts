/** The sizes that the list of rows assumes until it has measured them, in pixels. They match the stylesheets. */
export const HEADER_HEIGHT = 36;
export const ROW_HEIGHT = 44;
/** The space below each section, which is part of the section's last row. */
export const SECTION_GAP = 12;
/** The space between the last card and the end of its section, where no card can be added. */
export const CORNER_HEIGHT = 12;
