import { ChevronRight } from 'lucide-react';
import { memo } from 'react';

/** Stands at the end of a row that leads further. */
export const AccessoryNextIcon = memo(function AccessoryNextIcon() {
  return <ChevronRight className="rtl-mirror-icon" style={{ inlineSize: 22, blockSize: 22 }} />;
});
