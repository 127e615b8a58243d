import { type AnimationEvent, memo, type ReactNode, useMemo, useRef, useState } from 'react';
import { useEndWhileHidden } from '../animation/useEndWhileHidden';
import { CloseButton } from '../buttons/CloseButton';
import { FOCUS_LOCK_ALWAYS_IGNORE_CLASSNAME } from '../focus/focusLock';
import { useReturnFocus } from '../focus/useReturnFocus';
import { useTabOrder } from '../focus/useTabOrder';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../keys/closeModalShortcut';
import { KeyboardShortcutsGlobal } from '../keys/KeyboardShortcutsGlobal';
import { useKeyboardShortcut } from '../keys/useKeyboardShortcut';
import { Portal } from '../overlays/Portal';
import { useOutSideClick } from '../overlays/useOutSideClick';
import { classNames } from '../utils/classNames';
import { DrawerBody, type DrawerBodyProps } from './DrawerBody';
import './Drawer.css';

/** NONE: not drawn; PRE_ENTER: sliding in; ENTER: open; LEAVE: sliding out. */
type DrawerState = 'NONE' | 'PRE_ENTER' | 'ENTER' | 'LEAVE';

interface DrawerProps extends Omit<DrawerBodyProps, 'isOpen'> {
  isVisible: boolean;
  close: () => void;
  title?: ReactNode;
  /** Stands before the close button. */
  accessory?: ReactNode;
  hasCloseButton?: boolean | undefined;
  /** Stays under the title while the body scrolls. */
  stickyHeader?: ReactNode;
  footer?: ReactNode;
  /** Also on the closing key. */
  closeOnOutsideClick?: boolean | undefined;
  /** Slides in over the page; else it is drawn in place, without a way of its own. */
  asPortal?: boolean | undefined;
  isAboveBackdrop?: boolean | undefined;
  className?: string | undefined;
}

/** The panel at the end edge of the window. */
export const Drawer = memo(function Drawer({
  isVisible,
  close,
  title,
  accessory,
  hasCloseButton = true,
  stickyHeader,
  footer,
  closeOnOutsideClick = true,
  asPortal = true,
  isAboveBackdrop = false,
  className,
  ...bodyProps
}: DrawerProps) {
  const ref = useRef<HTMLElement>(null);
  const { state, endMovement } = useDrawerState(isVisible);
  const isMoving = asPortal && (state === 'PRE_ENTER' || state === 'LEAVE');
  useEndWhileHidden(isMoving, endMovement);
  const isOverPage = isVisible && asPortal;
  const opener = useMemo(() => (isOverPage ? document.activeElement : null), [isOverPage]);
  useReturnFocus(ref, isVisible, () => null);
  useTabOrder(ref, isOverPage && opener !== document.body, () => opener);
  const closeShortcut = useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, () => close());
  useOutSideClick(ref, state === 'ENTER' && closeOnOutsideClick ? close : undefined);

  if (state === 'NONE' || (!asPortal && !isVisible)) return null;
  const handleAnimationEnd = (event: AnimationEvent) => {
    if (event.target === event.currentTarget) endMovement();
  };
  const drawer = (
    <aside
      ref={ref}
      className={classNames(
        'Drawer',
        FOCUS_LOCK_ALWAYS_IGNORE_CLASSNAME,
        asPortal && 'Drawer--asPortal',
        isAboveBackdrop && 'Drawer--isAboveBackdrop',
        state === 'LEAVE' ? 'Drawer--leave' : 'Drawer--enter',
        className,
      )}
      onAnimationEnd={handleAnimationEnd}
    >
      {(title || accessory || hasCloseButton || stickyHeader) && (
        <header className="Drawer__header">
          <div className="Drawer__titleRow">
            <h2 className="u-cut">{title}</h2>
            {accessory}
            {hasCloseButton && <CloseButton size="small" onClick={close} />}
          </div>
          {stickyHeader && <div className="Drawer__stickyHeader">{stickyHeader}</div>}
        </header>
      )}
      <DrawerBody {...bodyProps} isOpen={isVisible} />
      {footer && <footer className="Drawer__footer">{footer}</footer>}
    </aside>
  );
  if (!asPortal) return drawer;
  return (
    <Portal>
      <KeyboardShortcutsGlobal shortcuts={isVisible && closeOnOutsideClick ? [closeShortcut] : []}>
        {drawer}
      </KeyboardShortcutsGlobal>
    </Portal>
  );
});

function useDrawerState(isVisible: boolean) {
  const [state, setState] = useState<DrawerState>(isVisible ? 'PRE_ENTER' : 'NONE');
  const [wasVisible, setWasVisible] = useState(isVisible);
  if (isVisible !== wasVisible) {
    setWasVisible(isVisible);
    // One that has not arrived yet has no way back to show.
    const closingState = state === 'ENTER' ? 'LEAVE' : 'NONE';
    setState(isVisible ? 'PRE_ENTER' : closingState);
  }
  const endMovement = () => setState(state === 'PRE_ENTER' ? 'ENTER' : 'NONE');
  return { state, endMovement };
}
