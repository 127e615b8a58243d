import { ChevronRight } from 'lucide-react';
import { memo } from 'react';

/** A 14 px icon padded to a 22 px box. */
const STYLE = { inlineSize: 22, blockSize: 22, padding: 4, marginInlineEnd: -4 };

/** The chevron at the end of a row that opens another page. */
export const AccessoryNextIcon = memo(function AccessoryNextIcon() {
  return <ChevronRight className="rtl-mirror-icon u-small-icon" style={STYLE} />;
});
