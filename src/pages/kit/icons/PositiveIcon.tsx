import { Check } from 'lucide-react';
import { memo } from 'react';

/** Says that something is chosen or done; the text beside it says what. */
export const PositiveIcon = memo(function PositiveIcon({ className }: { className?: string }) {
  return <Check aria-hidden {...(className !== undefined && { className })} />;
});
