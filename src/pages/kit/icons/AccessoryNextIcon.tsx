import { ChevronRight } from 'lucide-react';
import { memo } from 'react';

/** A small mark in a box of 22 px. */
const STYLE = { inlineSize: 22, blockSize: 22, padding: 4, marginInlineEnd: -4 };

/** Stands at the end of a row that leads further. */
export const AccessoryNextIcon = memo(function AccessoryNextIcon() {
  return <ChevronRight className="rtl-mirror-icon u-small-icon" style={STYLE} />;
});
