/** The sizes that the list of rows assumes until it has measured them, in pixels. They match the stylesheets. */
export const HEADER_HEIGHT = 36;
export const ROW_HEIGHT = 44;
/** The space below each section, which is part of the section's last row. */
export const SECTION_GAP = 12;
