/** The colours that a label may have, in palette order. */
export const LABEL_COLORS = [
  '#ff3d56',
  '#fd7a4c',
  '#ffb900',
  '#f9d21f',
  '#2fc14a',
  '#5ddb6a',
  '#2dc2a8',
  '#0da5f3',
  '#0080ff',
  '#1e36d3',
  '#9940de',
  '#c7172f',
  '#e140e1',
  '#ff90ad',
  '#9197a3',
] as const;
