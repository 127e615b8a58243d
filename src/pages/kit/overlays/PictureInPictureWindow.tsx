import { type ReactNode, useEffect, useLayoutEffect } from 'react';
import { createPortal } from 'react-dom';
import { useStableCallback } from '../hooks/useStableCallback';

/** The part of the Document Picture-in-Picture API that is used here. TypeScript has no types for it. */
interface PictureInPictureGlobals {
  documentPictureInPicture?: { readonly window: Window | null };
}

interface PictureInPictureWindowProps {
  children?: ReactNode;
  /** Classes for the root element of the window's document. */
  className?: string | undefined;
  bodyClassName?: string | undefined;
  onClose?: (() => void) | undefined;
}

export function isPictureInPictureSupported(): boolean {
  return 'documentPictureInPicture' in window;
}

const splitClasses = (text: string) => text.split(' ').filter(Boolean);

/**
 * Renders its children into the page's picture-in-picture window, if one is open. The caller opens that
 * window, copies its stylesheets into it and then renders this component again.
 */
export function PictureInPictureWindow({
  children,
  className = '',
  bodyClassName = '',
  onClose,
}: PictureInPictureWindowProps) {
  const target = (window as PictureInPictureGlobals).documentPictureInPicture?.window;
  const handleClose = useStableCallback(() => onClose?.());

  useEffect(() => {
    target?.addEventListener('pagehide', handleClose);
    return () => target?.removeEventListener('pagehide', handleClose);
  }, [target, handleClose]);

  useLayoutEffect(() => {
    target?.document.documentElement.classList.add(...splitClasses(className));
    target?.document.body.classList.add(...splitClasses(bodyClassName));
  }, [target, className, bodyClassName]);

  return target ? createPortal(children, target.document.body) : null;
}
