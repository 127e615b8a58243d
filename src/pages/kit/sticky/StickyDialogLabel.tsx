import { useBackdropModalHeaderId } from '../modals/BackdropModalContext';

/** Names the dialog of a sticky. Its content may have a heading with other words. */
export function StickyDialogLabel({ label }: { label: string }) {
  return (
    <span id={useBackdropModalHeaderId()} hidden>
      {label}
    </span>
  );
}
