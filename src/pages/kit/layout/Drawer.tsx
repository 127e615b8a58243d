import {
  type AnimationEvent,
  memo,
  type ReactNode,
  useEffect,
  useId,
  useMemo,
  useRef,
  useState,
} from 'react';
import { useEndWhileHidden } from '../animation/useEndWhileHidden';
import { CloseButton } from '../buttons/CloseButton';
import { FOCUS_LOCK_ALWAYS_IGNORE_CLASSNAME } from '../focus/focusLock';
import { CLOSING_ATTRIBUTE, useReturnFocus } from '../focus/useReturnFocus';
import { useTabOrder } from '../focus/useTabOrder';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../keys/closeModalShortcut';
import { KeyboardShortcutsGlobal } from '../keys/KeyboardShortcutsGlobal';
import { useKeyboardShortcut } from '../keys/useKeyboardShortcut';
import { Portal } from '../overlays/Portal';
import { useOutSideClick } from '../overlays/useOutSideClick';
import { classNames } from '../utils/classNames';
import { DrawerBody, type DrawerBodyProps } from './DrawerBody';
import './Drawer.css';

/** NONE: not rendered; PRE_ENTER: sliding in; ENTER: open; LEAVE: sliding out. */
type DrawerState = 'NONE' | 'PRE_ENTER' | 'ENTER' | 'LEAVE';

interface DrawerProps extends Omit<DrawerBodyProps, 'isOpen'> {
  isVisible: boolean;
  close: () => void;
  title?: ReactNode;
  /** Rendered before the close button. */
  accessory?: ReactNode;
  hasCloseButton?: boolean | undefined;
  /** Stays under the title while the body scrolls. */
  stickyHeader?: ReactNode;
  footer?: ReactNode;
  closeOnOutsideClick?: boolean | undefined;
  /** Defaults to `closeOnOutsideClick`. */
  closeOnEscape?: boolean | undefined;
  /** If true, the drawer slides in over the page. Otherwise it renders in place without animation. */
  asPortal?: boolean | undefined;
  /** Set this if a backdrop, which must be rendered first, covers the page. The drawer then takes the focus. */
  isAboveBackdrop?: boolean | undefined;
  className?: string | undefined;
}

/** A side panel at the inline-end edge of the window. */
export const Drawer = memo(function Drawer({
  isVisible,
  close,
  title,
  accessory,
  hasCloseButton = true,
  stickyHeader,
  footer,
  closeOnOutsideClick = true,
  closeOnEscape = closeOnOutsideClick,
  asPortal = true,
  isAboveBackdrop = false,
  className,
  ...bodyProps
}: DrawerProps) {
  const ref = useRef<HTMLElement>(null);
  const titleId = useId();
  const { state, endAnimation } = useDrawerState(isVisible);
  const isAnimating = asPortal && (state === 'PRE_ENTER' || state === 'LEAVE');
  useEndWhileHidden(isAnimating, endAnimation);
  const isOverPage = isVisible && asPortal;
  const opener = useMemo(() => (isOverPage ? document.activeElement : null), [isOverPage]);
  useReturnFocus(ref, isVisible, () => null);
  useTabOrder(ref, isOverPage && opener !== document.body, () => opener);
  useEffect(() => {
    // After a click, nothing has the focus. When Escape closes the drawer, it would then not return anywhere.
    const takesFocus = isAboveBackdrop || (isOverPage && document.activeElement === document.body);
    if (isVisible && takesFocus) ref.current?.focus({ preventScroll: true });
  }, [isVisible, isOverPage, isAboveBackdrop]);
  const closeShortcut = useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, () => close());
  useOutSideClick(ref, state === 'ENTER' && closeOnOutsideClick ? close : undefined);

  if (state === 'NONE' || (!asPortal && !isVisible)) return null;
  const handleAnimationEnd = (event: AnimationEvent) => {
    if (event.target === event.currentTarget) endAnimation();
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
      aria-labelledby={title ? titleId : undefined}
      inert={!isVisible}
      {...{ [CLOSING_ATTRIBUTE]: isVisible ? undefined : '' }}
      tabIndex={asPortal || isAboveBackdrop ? -1 : undefined}
      onAnimationEnd={handleAnimationEnd}
    >
      {(title || accessory || hasCloseButton || stickyHeader) && (
        <header className="Drawer__header">
          <div className="Drawer__titleRow">
            <h2 id={titleId} className="u-cut">
              {title}
            </h2>
            {accessory}
            {hasCloseButton && <CloseButton onClick={close} />}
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
      <KeyboardShortcutsGlobal shortcuts={isVisible && closeOnEscape ? [closeShortcut] : []}>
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
    // A drawer that is still sliding in closes immediately, without a leave animation.
    const closingState = state === 'ENTER' ? 'LEAVE' : 'NONE';
    setState(isVisible ? 'PRE_ENTER' : closingState);
  }
  const endAnimation = () => setState(state === 'PRE_ENTER' ? 'ENTER' : 'NONE');
  return { state, endAnimation };
}
