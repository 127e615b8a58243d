import { type ReactNode, useRef } from 'react';
import { BackdropModal } from '../modals/BackdropModal';
import { Portal } from '../overlays/Portal';
import { classNames } from '../utils/classNames';
import { StickyDialogLabel } from './StickyDialogLabel';
import { StickyThumbnail } from './StickyThumbnail';
import { type StickyEvents, useStickyDialog } from './useStickyDialog';
import './Sticky2.css';

interface Sticky2Props extends StickyEvents {
  label: string;
  /** Opens the dialog at once. Closing that then closes the sticky too. */
  initialMaximized?: boolean | undefined;
  /** Lets the dialog's content draw outside its rounded frame. */
  noHiddenOverflow?: boolean | undefined;
  children: { readonly thumbnail: ReactNode; readonly maximized?: ReactNode };
}

/** A thumbnail in the bottom corner at the end of the reading direction, which can open a dialog. */
export function Sticky2({
  label,
  initialMaximized = false,
  noHiddenOverflow = false,
  children: { thumbnail, maximized },
  ...events
}: Sticky2Props) {
  const isInitiallyOpen = initialMaximized && !!maximized;
  const sticky = useStickyDialog(events, { isFinal: isInitiallyOpen, isInitiallyOpen });
  const thumbnailRef = useRef<HTMLDivElement>(null);
  if (sticky.isClosed) return null;
  return (
    <>
      <Portal>
        <StickyThumbnail
          ref={thumbnailRef}
          className="Sticky2"
          label={label}
          isInvisible={sticky.isThumbnailInvisible}
          openButtonProps={maximized ? { onClick: sticky.open } : undefined}
          onClose={sticky.closeThumbnail}
        >
          {thumbnail}
        </StickyThumbnail>
      </Portal>
      <BackdropModal {...sticky.dialogProps} fromRef={thumbnailRef}>
        <div className={classNames('Sticky2__maximized', noHiddenOverflow && 'Sticky2__maximized--open')}>
          <StickyDialogLabel label={label} />
          {maximized}
        </div>
      </BackdropModal>
    </>
  );
}
