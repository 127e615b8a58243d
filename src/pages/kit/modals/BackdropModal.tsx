import {
  type CSSProperties,
  type MouseEvent,
  type PointerEvent,
  type ReactNode,
  type RefObject,
  useContext,
  useEffect,
  useId,
  useLayoutEffect,
  useMemo,
  useRef,
} from 'react';
import { AnimationContextProviderWrapper } from '../animation/AnimationContext';
import { useAnimationStart } from '../animation/useAnimationStart';
import { useEndIfNotAnimated } from '../animation/useEndIfNotAnimated';
import { FocusLockCombination } from '../focus/FocusLockCombination';
import { CLOSING_ATTRIBUTE, useReturnFocus } from '../focus/useReturnFocus';
import { ShouldUpdate } from '../hooks/ShouldUpdate';
import { useStableCallback } from '../hooks/useStableCallback';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../keys/closeModalShortcut';
import { KeyboardShortcutsPausedContext } from '../keys/KeyboardShortcutsContext';
import { KeyboardShortcutsGlobalOverride } from '../keys/KeyboardShortcutsGlobalOverride';
import { useKeyboardShortcut } from '../keys/useKeyboardShortcut';
import { ClickBesideContext } from '../overlays/ClickBesideContext';
import { OutsideEvents } from '../overlays/OutsideEvents';
import { Portal, PortalTypes } from '../overlays/Portal';
import { useOutsideWatcher } from '../overlays/useOutSideEvent';
import { classNames } from '../utils/classNames';
import { rafBatch } from '../utils/rafBatch';
import { BackdropModalContext } from './BackdropModalContext';
import { getElementOffsetFromViewportCenter, type Offset } from './getElementOffsetFromViewportCenter';
import { ModalHostContext } from './ModalHostContext';
import { BackdropModalPhase, useBackdropModalPhase } from './useBackdropModalPhase';
import { useIgnoreRepeatedInput } from './useIgnoreRepeatedInput';
import './BackdropModal.css';

const LAYER_CLASSNAME = 'BackdropModal';
const BODY_CLASSNAME = 'BackdropModal__body--withBackdrop';
/** The flexible space between the top of the window and a centred dialog. */
const SPACE_ABOVE = '--BackdropModal-above';
const POINTER_DOWN_EVENTS = ['pointerdown'] as const;

export interface BackdropModalProps {
  isVisible: boolean;
  /**
   * Called on a backdrop click, on Escape and through `useBackdropModalClose`. If omitted, the user can't
   * dismiss the dialog.
   */
  onClose?: (() => void) | undefined;
  /** The element that the dialog animates from when it opens, and back to when it closes. */
  fromRef?: RefObject<Element | Text | null> | undefined;
  /** "top" places the dialog at a fixed distance from the top of the window, for content that can become tall. */
  position?: 'center' | 'top' | undefined;
  isTransparent?: boolean | undefined;
  /** Blurs the page behind the dialog, except for the sidebar. */
  blurred?: boolean | undefined;
  className?: string | undefined;
  backdropClassName?: string | undefined;
  contentClassName?: string | undefined;
  /** Called after the enter animation and after the leave animation. */
  onAnimationEnd?: ((phase: BackdropModalPhase) => void) | undefined;
  /** Keeps pointer-down events on the backdrop from closing popups outside this dialog. */
  preventPointerDown?: boolean | undefined;
  preventBackdropClickPropagation?: boolean | undefined;
  children?: ReactNode | (() => ReactNode);
}

const PHASE_CLASSNAMES = {
  [BackdropModalPhase.NONE]: undefined,
  [BackdropModalPhase.PRE_ENTER]: 'BackdropModal--preEnter',
  [BackdropModalPhase.ENTER]: 'BackdropModal--enter',
  [BackdropModalPhase.LEAVE]: 'BackdropModal--leave',
};

function getPositionStyle(offset: Offset | null): CSSProperties | undefined {
  if (!offset) return undefined;
  return {
    '--BackdropModal__modal-x': `${offset.x}px`,
    '--BackdropModal__modal-y': `${offset.y}px`,
  } as CSSProperties;
}

function ModalContent({ children }: Pick<BackdropModalProps, 'children'>) {
  return typeof children === 'function' ? children() : children;
}

/** Prevents the page from scrolling while any dialog is open. */
function useBodyClass(isRendered: boolean): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: re-check whenever the dialog mounts or unmounts
  useEffect(() => {
    const update = () => {
      rafBatch(() => {
        const isAnyOpen = document.querySelector(`.${LAYER_CLASSNAME}`) !== null;
        document.body.classList.toggle(BODY_CLASSNAME, isAnyOpen);
      });
    };
    update();
    return update;
  }, [isRendered]);
}

/**
 * A modal dialog without a background of its own; most callers want `BackdropCardModal`. To show a dialog
 * from an event handler and await its result, use `openModal`.
 */
export function BackdropModal({
  isVisible: isRequested,
  onClose,
  fromRef,
  position = 'center',
  isTransparent = false,
  blurred = false,
  className,
  backdropClassName,
  contentClassName,
  onAnimationEnd,
  preventPointerDown = false,
  preventBackdropClickPropagation = false,
  children,
}: BackdropModalProps) {
  const layer = useRef<HTMLDivElement>(null);
  const dialog = useRef<HTMLDivElement>(null);
  const clickBeside = useRef<() => void>(null);
  const host = useContext(ModalHostContext);
  const isVisible = isRequested && host?.isOpen !== false;
  const animation = useBackdropModalPhase(
    isVisible,
    fromRef && (() => getElementOffsetFromViewportCenter(fromRef.current)),
    onAnimationEnd,
  );
  const { phase, isRendered, enterTime, enterPosition, openCount, handleAnimationEnd } = animation;
  const animationStart = phase === BackdropModalPhase.ENTER ? enterTime : null;
  useAnimationStart(layer, animationStart);
  useAnimationStart(dialog, animationStart);
  useEndIfNotAnimated(layer, animation);
  useBodyClass(isRendered);
  const hold = host?.hold;
  useLayoutEffect(() => (isRendered ? hold?.() : undefined), [isRendered, hold]);

  const getOpener = () => {
    const opener = fromRef?.current;
    return opener instanceof Text ? opener.parentElement : (opener ?? null);
  };
  useReturnFocus(layer, isVisible, getOpener);
  const handleKeyDownCapture = useIgnoreRepeatedInput(isVisible, phase === BackdropModalPhase.LEAVE);
  const isOuterPaused = useContext(KeyboardShortcutsPausedContext);
  const keepTopEdge = () => {
    const { current: element } = layer;
    if (!element || !dialog.current || element.style.getPropertyValue(SPACE_ABOVE)) return;
    // It still shrinks for content that would otherwise reach beyond the window.
    const share = dialog.current.offsetTop / element.offsetHeight;
    element.style.setProperty(SPACE_ABOVE, `0 1 ${share * 100}%`);
  };

  const close = useStableCallback(() => {
    if (isVisible) onClose?.();
  });
  const isOpen = useStableCallback(() => isVisible);
  const closeShortcut = useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, close);
  const shortcuts = useMemo(() => [closeShortcut], [closeShortcut]);
  const headerId = useId();
  const isClosable = !!onClose;
  const context = useMemo(
    () => ({ getHeaderId: () => headerId, close: isClosable ? close : undefined, isOpen }),
    [headerId, isClosable, close, isOpen],
  );

  // If a pointer-down on the backdrop closes a menu inside the dialog, the click that follows must not also
  // close the dialog. The watcher records whether that happened.
  const watcher = useOutsideWatcher(POINTER_DOWN_EVENTS, dialog, () => {});
  const handlePointerDown = (event: PointerEvent) => {
    if (!preventPointerDown || !layer.current) return;
    event.stopPropagation();
    OutsideEvents.of(document.documentElement).handleWithin(layer.current, event.nativeEvent);
  };
  const handleClick = (event: MouseEvent) => {
    if (preventBackdropClickPropagation) event.stopPropagation();
    const wasSkipped = OutsideEvents.of(document.documentElement).wasSkipped(watcher);
    if (event.target === event.currentTarget && !wasSkipped && isVisible) (clickBeside.current ?? close)();
  };

  if (!isRendered) return null;
  return (
    <Portal type={blurred ? PortalTypes.VIEW_LAYER : PortalTypes.PAGE_LAYER} getOpener={getOpener}>
      <div
        ref={layer}
        className={classNames(
          LAYER_CLASSNAME,
          PHASE_CLASSNAMES[phase],
          `BackdropModal--${position}Position`,
          className,
        )}
        inert={!isVisible}
        onPointerDownCapture={keepTopEdge}
        onKeyDownCapture={(event) => {
          keepTopEdge();
          handleKeyDownCapture(event);
        }}
        onAnimationEnd={handleAnimationEnd}
        {...{ [CLOSING_ATTRIBUTE]: isVisible ? undefined : '' }}
      >
        {/* biome-ignore lint/a11y/noStaticElementInteractions: keyboard users close it with Escape */}
        {/* biome-ignore lint/a11y/useKeyWithClickEvents: keyboard users close it with Escape */}
        <div
          className={classNames(
            'BackdropModal__backdrop',
            isTransparent && 'BackdropModal__backdrop--transparent',
            blurred && 'BackdropModal__backdrop--blurred',
            backdropClassName,
          )}
          onPointerDown={handlePointerDown}
          // A click that can't close the dialog must leave the focus in the field where the user types.
          onMouseDown={(event) => !isClosable && event.preventDefault()}
          onClick={handleClick}
        />
        <div
          ref={dialog}
          role="dialog"
          aria-modal="true"
          aria-labelledby={headerId}
          className={classNames(
            'BackdropModal__dialog',
            enterPosition && 'BackdropModal__dialog--fromOpener',
            contentClassName,
          )}
          style={getPositionStyle(enterPosition)}
        >
          <AnimationContextProviderWrapper isAnimating={phase !== BackdropModalPhase.NONE}>
            <ModalHostContext value={null}>
              <BackdropModalContext value={context}>
                <ClickBesideContext value={clickBeside}>
                  <KeyboardShortcutsPausedContext value={isOuterPaused || !isVisible}>
                    <KeyboardShortcutsGlobalOverride shortcuts={shortcuts}>
                      <FocusLockCombination className="BackdropModal__content">
                        <ShouldUpdate shouldUpdate={phase !== BackdropModalPhase.LEAVE}>
                          <ModalContent key={openCount}>{children}</ModalContent>
                        </ShouldUpdate>
                      </FocusLockCombination>
                    </KeyboardShortcutsGlobalOverride>
                  </KeyboardShortcutsPausedContext>
                </ClickBesideContext>
              </BackdropModalContext>
            </ModalHostContext>
          </AnimationContextProviderWrapper>
        </div>
      </div>
    </Portal>
  );
}
