import type { VirtualItem } from '@tanstack/react-virtual';
import { memo } from 'react';
import { getFootId, type TableRow } from '../tableRows';
import { SECTION_GAP } from '../tableSizes';
import './TableSectionPanels.css';

interface TableSectionPanelsProps {
  rows: readonly TableRow[];
  indexById: ReadonlyMap<string, number>;
  /** The rows that are rendered. */
  visible: readonly VirtualItem[];
  /** The position of every row. */
  measurements: readonly VirtualItem[];
}

/**
 * Draws the surface and the border of each section. They stay in place while the columns scroll sideways, which a
 * background of the rows wouldn't.
 */
export function TableSectionPanels({ rows, indexById, visible, measurements }: TableSectionPanelsProps) {
  const shownIds = new Set(visible.map(({ index }) => rows[index]?.sectionId));
  return [...shownIds].map((id = '') => {
    const start = measurements[indexById.get(id) ?? -1]?.start ?? 0;
    const end = measurements[indexById.get(getFootId(id)) ?? -1]?.end ?? start;
    return <Panel key={id} start={start} size={end - start - SECTION_GAP} />;
  });
}

const Panel = memo(function Panel({ start, size }: { start: number; size: number }) {
  return (
    <div className="TableSectionPanels" style={{ marginBlockStart: start, blockSize: size }} aria-hidden>
      <div className="TableSectionPanels__surface" />
      <div className="TableSectionPanels__border" />
    </div>
  );
});
