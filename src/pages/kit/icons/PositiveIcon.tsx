import { Check } from 'lucide-react';
import { memo } from 'react';

/** A check mark for a selected or completed item. It is hidden from screen readers. */
export const PositiveIcon = memo(function PositiveIcon({ className }: { className?: string }) {
  return <Check aria-hidden {...(className !== undefined && { className })} />;
});
