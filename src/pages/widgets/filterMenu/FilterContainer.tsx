/*
 * Owns the state of the filter menu, namely whether it is open and which entry's panel is, and
 * shares the latter with the entries through `FilterContext`. The trigger is drawn by a function
 * and has to attach the `ref` it is given, since the menu is placed by that button and outside
 * clicks are judged from it. A click outside, the shortcut, an entry and a parent holding `ref`
 * all close the menu through the same `close`, while the trigger toggles it.
 */
import { type ReactNode, type Ref, useCallback, useImperativeHandle, useMemo, useRef, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../../kit/keys/closeModalShortcut';
import { KeyboardShortcutsGlobalOverride } from '../../kit/keys/KeyboardShortcutsGlobalOverride';
import { useKeyboardShortcut } from '../../kit/keys/useKeyboardShortcut';
import { DropdownMenu } from '../../kit/menus/dropdown/DropdownMenu';
import { Backdrop } from '../../kit/overlays/Backdrop';
import { useOutSideClick } from '../../kit/overlays/useOutSideClick';
import { FilterContext } from './FilterContext';
import { defaultTrigger, type FilterTriggerProps } from './FilterTrigger';

interface FilterContainerProps {
  ref?: Ref<{ close(): void }> | undefined;
  children: ReactNode;
  trigger?: ((props: FilterTriggerProps) => ReactNode) | undefined;
  triggerTooltip?: string | undefined;
  analytics?: { onOpen?: () => void } | undefined;
  activeFiltersCount?: number | undefined;
  /** Keeps the outside click that closes the menu from reaching the page. */
  withBackdrop?: boolean | undefined;
  theme?: FilterTriggerProps['theme'];
}

/** The filter button and its menu. */
export function FilterContainer({
  ref,
  children,
  trigger = defaultTrigger,
  triggerTooltip,
  analytics,
  activeFiltersCount = 0,
  withBackdrop = false,
  theme,
}: FilterContainerProps) {
  const { formatMessage } = useI18n();
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  const [selectedId, setSelectedId] = useState<string | null>(null);
  // Resets the panel in one place for every way of closing, so that a reopened menu starts without
  // one. React restarts the render at once when state is set here, and the check for null keeps
  // that from repeating endlessly.
  if (!isOpen && selectedId !== null) setSelectedId(null);

  const close = useCallback(() => setIsOpen(false), []);
  const toggle = () => {
    if (!isOpen) analytics?.onOpen?.();
    setIsOpen(!isOpen);
  };
  useImperativeHandle(ref, () => ({ close }), [close]);
  // Clicks in the menu and its panels don't count as outside, because the button opened them.
  useOutSideClick(button, isOpen ? close : undefined);
  const closeShortcut = useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, close);
  // Memoized so that a render of the container doesn't by itself give the entries a new context
  // value. This depends on `close` being stable.
  const context = useMemo(() => ({ selectedId, setSelectedId, close }), [selectedId, close]);
  const tooltip = triggerTooltip ?? formatMessage('_.filters.tooltip');

  // Clicks in the menu stop at the wrapper around `children`, so click handlers of the components
  // around the filter don't run for them.
  return (
    <FilterContext value={context}>
      {trigger({ ref: button, isOpen, onClick: toggle, tooltip, activeFiltersCount, theme })}
      {withBackdrop && <Backdrop isVisible={isOpen} transparent />}
      <DropdownMenu from={button} isVisible={isOpen} position="bottom-start" offset={4} animationDelay={0}>
        <KeyboardShortcutsGlobalOverride shortcuts={[closeShortcut]}>
          {/* biome-ignore lint/a11y/noStaticElementInteractions: the handler only stops propagation. */}
          {/* biome-ignore lint/a11y/useKeyWithClickEvents: the handler only stops propagation. */}
          <div onClick={(event) => event.stopPropagation()}>{children}</div>
        </KeyboardShortcutsGlobalOverride>
      </DropdownMenu>
    </FilterContext>
  );
}
