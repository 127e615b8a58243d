/*
 * Wraps its children in a styled container and puts the close button after them, but only if the
 * parent passes a way to close.
 */
import type { ReactNode } from 'react';
import { CloseButton } from '../../kit/buttons/CloseButton';
import { classNames } from '../../kit/utils/classNames';
import './BrowseTemplatesModalContent.css';

interface BrowseTemplatesModalContentProps {
  /** Adds a close button. */
  onClose?: (() => void) | undefined;
  /**
   * Only adds a modifier class to the container; the imported style sheet decides what it looks
   * like.
   */
  slimPadding?: boolean | undefined;
  children?: ReactNode;
}

/** Gives the template browser its size inside a frameless dialog. */
export function BrowseTemplatesModalContent({
  onClose,
  slimPadding,
  children,
}: BrowseTemplatesModalContentProps) {
  return (
    <div
      className={classNames(
        'BrowseTemplatesModalContent',
        slimPadding && 'BrowseTemplatesModalContent--slim',
      )}
    >
      {children}
      {onClose && <CloseButton className="BrowseTemplatesModalContent__close" onClick={() => onClose()} />}
    </div>
  );
}
