import type { BoardContent } from '../boards/fillBoard';

const COLOURS = {
  light: { board: '#f1f4f9', section: '#e2e8f1', card: '#ffffff', line: '#b9c4d4' },
  dark: { board: '#20262f', section: '#2b333f', card: '#3a4453', line: '#6b788c' },
};

/** Returns an SVG thumbnail of the board, with a column for each section and placeholder cards. */
export function renderTemplatePreview({ sections }: BoardContent, theme: keyof typeof COLOURS): string {
  const { board, section, card, line } = COLOURS[theme];
  const columns = sections.map(({ cards = [] }, column) => {
    const x = 16 + column * 96;
    const cardShapes = Array.from({ length: Math.max(cards.length, 1) + 1 }, (_, row) => {
      const y = 44 + row * 40;
      return `<rect x="${x + 8}" y="${y}" width="72" height="32" rx="5" fill="${card}"/>
        <rect x="${x + 16}" y="${y + 10}" width="${48 - row * 10}" height="4" rx="2" fill="${line}"/>`;
    });
    return `<rect x="${x}" y="16" width="88" height="168" rx="8" fill="${section}"/>
      <rect x="${x + 10}" y="28" width="40" height="5" rx="2.5" fill="${line}"/>${cardShapes.join('')}`;
  });
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 312 200">
    <rect width="312" height="200" fill="${board}"/>${columns.join('')}</svg>`;
}
