import { BoardView } from '../kinds/enums';
import type { BuiltInTemplate } from './builtInTemplates';

const PALETTES = {
  light: {
    sky: '#dcebfd',
    deep: '#9cc8f8',
    grid: '#cfdae6',
    line: '#8fa1b5',
    paper: '#ffffff',
    sun: '#ffa23a',
  },
  dark: {
    sky: '#10243c',
    deep: '#28527f',
    grid: '#333f4c',
    line: '#5d6c7e',
    paper: '#1b222b',
    sun: '#f09c42',
  },
};

type Theme = keyof typeof PALETTES;
type Palette = (typeof PALETTES)[Theme];

const CARD_HEIGHTS = [34, 26, 40, 28];

/** Returns an SVG thumbnail that suggests the template's default view. */
export function renderTemplatePreview(template: BuiltInTemplate, theme: Theme): string {
  const palette = PALETTES[theme];
  const shapes = [rect(0, 0, 328, 184, 0, palette.sky), ...drawView(template, palette)];
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 328 184">${shapes.join('')}</svg>`;
}

function drawView(template: BuiltInTemplate, palette: Palette): string[] {
  switch (template.webDefaultView) {
    case BoardView.TABLE:
      return drawTable(palette);
    case BoardView.CALENDAR:
      return drawCalendar(palette);
    case BoardView.TIMELINE:
      return drawTimeline(palette);
    default:
      return drawKanban(template, palette);
  }
}

function drawKanban({ content }: BuiltInTemplate, { deep, line, paper, sun }: Palette): string[] {
  const columns = content.sections.flatMap(({ cards = [] }, column) => {
    const x = 21 + column * 82;
    const shapes = [rect(x, 38, 76, 200, 8, deep, 0.45), rect(x + 7, 46, 34, 5, 2.5, line)];
    for (let row = 0, y = 58; row <= cards.length; row++) {
      const height = CARD_HEIGHTS[(row + column) % CARD_HEIGHTS.length] ?? 0;
      shapes.push(rect(x + 5, y, 66, height, 4, paper));
      y += height + 6;
    }
    return shapes;
  });
  return [...columns, rect(74, 74, 14, 14, 7, sun)];
}

function drawTable({ deep, grid, line, paper, sun }: Palette): string[] {
  const rows = [90, 70, 104, 60].flatMap((width, row) => {
    const y = 82 + row * 30;
    return [
      rect(24, y, 304, 1, 0, grid),
      rect(40, y + 12, width, 6, 3, line),
      rect(180, y + 10, 44, 10, 5, row === 1 ? sun : deep),
      rect(255, y + 8, 14, 14, 7, grid),
    ];
  });
  return [rect(24, 48, 320, 190, 8, paper), ...rows];
}

function drawCalendar({ deep, grid, paper, sun }: Palette): string[] {
  return [
    rect(24, 48, 320, 190, 8, paper),
    ...[1, 2, 3, 4].map((column) => rect(24 + column * 62, 48, 1, 190, 0, grid)),
    ...[70, 116, 162].map((y) => rect(24, y, 304, 1, 0, grid)),
    rect(30, 80, 50, 10, 4, deep),
    rect(154, 80, 112, 10, 4, deep),
    rect(154, 94, 50, 10, 4, deep),
    rect(92, 126, 50, 10, 4, sun),
    rect(216, 126, 50, 10, 4, deep),
  ];
}

function drawTimeline({ deep, line, sun }: Palette): string[] {
  return [
    ...[0, 1, 2, 3, 4, 5].map((column) => rect(44 + column * 52, 44, 1, 140, 0, deep, 0.6)),
    rect(30, 58, 90, 18, 5, line),
    rect(70, 88, 120, 18, 5, deep),
    rect(150, 118, 70, 18, 5, sun),
    rect(180, 148, 130, 18, 5, deep),
  ];
}

function rect(
  x: number,
  y: number,
  width: number,
  height: number,
  radius: number,
  fill: string,
  opacity = 1,
) {
  return `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${fill}" opacity="${opacity}"/>`;
}
