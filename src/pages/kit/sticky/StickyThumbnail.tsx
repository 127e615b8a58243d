import type { ComponentProps, ReactNode } from 'react';
import { BareButton, type BareButtonProps } from '../buttons/BareButton';
import { CloseButton } from '../buttons/CloseButton';
import { classNames } from '../utils/classNames';
import './StickyThumbnail.css';

interface StickyThumbnailProps extends ComponentProps<'aside'> {
  /** What the thumbnail opens. */
  label: string;
  /** Without it, only the buttons in the content can be clicked. */
  openButtonProps?: BareButtonProps | undefined;
  /** While its dialog is open. The thumbnail keeps its place, to which the dialog returns. */
  isInvisible: boolean;
  onClose: () => void;
  children: ReactNode;
}

/** The small form of a sticky, with its close button. */
export function StickyThumbnail({
  label,
  openButtonProps,
  isInvisible,
  onClose,
  children,
  className,
  ...rest
}: StickyThumbnailProps) {
  return (
    <aside
      {...rest}
      className={classNames('StickyThumbnail', isInvisible && 'StickyThumbnail--invisible', className)}
      aria-label={label}
    >
      {openButtonProps && (
        <BareButton {...openButtonProps} className="StickyThumbnail__open" aria-label={label} />
      )}
      <div className="StickyThumbnail__content">{children}</div>
      <CloseButton size="small" className="StickyThumbnail__close" onClick={() => onClose()} />
    </aside>
  );
}
