import { type ReactNode, useEffect, useMemo, useRef } from 'react';
import { AnimatedInOut } from '../../kit/animation/AnimatedInOut';
import { CURRENT_ROW } from '../../kit/focus/currentRow';
import { CLOSING_ATTRIBUTE, useReturnFocus } from '../../kit/focus/useReturnFocus';
import { useTabOrder } from '../../kit/focus/useTabOrder';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../../kit/keys/closeModalShortcut';
import { KeyboardShortcutsGlobal } from '../../kit/keys/KeyboardShortcutsGlobal';
import { useKeyboardShortcut } from '../../kit/keys/useKeyboardShortcut';
import { classNames } from '../../kit/utils/classNames';
import './BatchToolbarLayer.css';

interface BatchToolbarLayerProps {
  isBatchMode: boolean;
  /** Ends batch mode. Also called on Escape, unless an open menu, a dialog or a text field uses the key. */
  onDismiss: () => void;
  /** The batch toolbar, or null while its code is loading. */
  children: ReactNode;
}

const findCurrentRow = () => document.querySelector<HTMLElement>(CURRENT_ROW);

/** Floats a toolbar over the bottom of the view during batch mode, and keeps the focus in the view's rows. */
export function BatchToolbarLayer({ isBatchMode, onDismiss, children }: BatchToolbarLayerProps) {
  const layer = useRef<HTMLDivElement>(null);
  useReturnFocus(layer, isBatchMode, findCurrentRow, true);
  const lastRow = useRef<Element>(null);
  // Tab leads from a selected row to the toolbar, which would otherwise come after all that the view shows beside it.
  useTabOrder(layer, isBatchMode, () => {
    if (document.activeElement?.matches(CURRENT_ROW)) lastRow.current = document.activeElement;
    return lastRow.current?.isConnected ? lastRow.current : findCurrentRow();
  });
  // The menu that starts batch mode can't return the focus to its button, because batch mode disables it.
  useEffect(() => {
    const isFocusLost = document.activeElement?.matches(
      `body, :disabled, [data-disabled], [${CLOSING_ATTRIBUTE}] *`,
    );
    if (isBatchMode && isFocusLost) findCurrentRow()?.focus({ preventScroll: true });
  }, [isBatchMode]);
  const closeShortcut = useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, useStableCallback(onDismiss));
  const shortcuts = useMemo(() => (isBatchMode ? [closeShortcut] : []), [isBatchMode, closeShortcut]);
  return (
    <KeyboardShortcutsGlobal shortcuts={shortcuts}>
      <AnimatedInOut
        isVisible={isBatchMode && children !== null}
        hasPreEntering
        render={({ props, isPreEntering, isEntering, isLeaving }) => (
          <div
            {...props}
            ref={layer}
            className={classNames(
              'TasksRoute__batchToolbar',
              isPreEntering && 'TasksRoute__batchToolbar--isPreEntering',
              isEntering && 'TasksRoute__batchToolbar--isEntering',
              isLeaving && 'TasksRoute__batchToolbar--isLeaving',
            )}
            inert={isLeaving}
          >
            {children}
          </div>
        )}
      />
    </KeyboardShortcutsGlobal>
  );
}
