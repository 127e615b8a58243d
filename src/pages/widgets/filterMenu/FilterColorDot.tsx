import type { CSSProperties } from 'react';
import './FilterColorDot.css';

/** The mark of a label or tag among the options. Without a colour, the dot is only an outline. */
export function FilterColorDot({ color }: { color: string | null }) {
  const style = color ? ({ '--tasks-toolbar-tag-bg': color } as CSSProperties) : undefined;
  return <span className="FilterColorDot" style={style} />;
}
