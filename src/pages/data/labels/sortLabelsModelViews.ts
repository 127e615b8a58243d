import { LABEL_COLORS } from '../../../model/config/LABEL_COLORS';

interface Label {
  readonly isPredefined: boolean;
  readonly color: string | null;
}

function getColorIndex({ color }: Label): number {
  return (LABEL_COLORS as readonly (string | null)[]).indexOf(color);
}

/** Sorts in place: predefined labels first, then by the colour's index in the palette. */
export function sortLabelsModelViews<Item extends Label>(labels: Item[]): Item[] {
  return labels.sort(
    (a, b) => Number(b.isPredefined) - Number(a.isPredefined) || getColorIndex(a) - getColorIndex(b),
  );
}
