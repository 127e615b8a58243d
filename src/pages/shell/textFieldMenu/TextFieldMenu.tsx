/*
 * Shows the clipboard commands that suit a field and passes the chosen one to `edit`. The list is
 * made once on mount, and the menu is then placed near the pointer within the window. Capturing
 * listeners on the window handle the pointer and the keyboard: what operates the menu is stopped
 * there, while a press elsewhere or an unrelated key closes it and still reaches the page.
 */
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { MessageId } from '../../../i18n/MessageId';
import { useI18n } from '../../../i18n/useI18n';
import type { TextFieldCommand } from '../../../model/ipc/TextFieldCommand';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import type { OpenTextFieldMenu } from './AppTextFieldMenu';
import './TextFieldMenu.css';

const LABELS: Readonly<Record<TextFieldCommand, MessageId>> = {
  cut: '_.buttons.cut',
  copy: '_.buttons.copy',
  paste: '_.buttons.paste',
  selectAll: '_.buttons.select-all',
};

/** In pixels. */
const WINDOW_MARGIN = 8;

const POINTER_EVENTS = ['pointerdown', 'mousedown', 'pointerup', 'mouseup', 'click', 'auxclick'] as const;

/**
 * A writable field without a selection gives paste and selectAll, and a read-only one with a
 * selection gives copy and selectAll. Password fields get neither cut nor copy.
 */
function listCommands(field: HTMLElement): TextFieldCommand[] {
  const isInput = field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement;
  // The selection of some inputs, such as those for e-mail addresses, can't be read.
  const hasSelection = isInput
    ? field.selectionStart === null || field.selectionStart !== field.selectionEnd
    : getSelection()?.isCollapsed === false;
  const isWritable = !isInput || !field.readOnly;
  const mayCopy = hasSelection && !(isInput && field.type === 'password');
  return [
    ...(mayCopy && isWritable ? (['cut'] as const) : []),
    ...(mayCopy ? (['copy'] as const) : []),
    ...(isWritable ? (['paste'] as const) : []),
    'selectAll',
  ];
}

interface TextFieldMenuProps extends OpenTextFieldMenu {
  edit: (command: TextFieldCommand) => void;
  onClose: () => void;
}

/**
 * The focus stays in the field, which would otherwise be saved or closed. For the same reason the page doesn't see the
 * clicks and keys that operate this menu.
 */
export function TextFieldMenu({ field, x, y, edit, onClose }: TextFieldMenuProps) {
  const { formatMessage } = useI18n();
  const menu = useRef<HTMLDivElement>(null);
  // Kept from the first render, so that `activeIndex` goes on pointing to the same command while
  // the menu is open.
  const [commands] = useState(() => listCommands(field));
  const [activeIndex, setActiveIndex] = useState(-1);

  // The size is known only once the menu is in the DOM, and a layout effect still moves it before
  // the browser paints.
  useLayoutEffect(() => {
    const { style, offsetWidth, offsetHeight } = menu.current as HTMLElement;
    // In a window 800 px wide, a menu of 150 px opened at x = 700 starts at 800 - 150 - 8 = 642.
    // If the window is narrower than the menu, the outer `max` gives 0.
    style.left = `${Math.max(0, Math.min(x, innerWidth - offsetWidth - WINDOW_MARGIN))}px`;
    style.top = `${Math.max(0, Math.min(y, innerHeight - offsetHeight - WINDOW_MARGIN))}px`;
  }, [x, y]);

  const choose = (command: TextFieldCommand | undefined) => {
    onClose();
    if (command) edit(command);
  };
  const handlePointer = useStableCallback((event: Event) => {
    const target = event.target as Element;
    if (!menu.current?.contains(target)) {
      if (event.type === 'pointerdown') onClose();
      return;
    }
    // Preventing the default of `mousedown` is what leaves the focus in the field. The other
    // events of a press are stopped as well, but only `click` chooses, so one press runs one
    // command.
    event.preventDefault();
    event.stopImmediatePropagation();
    const item = target.closest('[role=menuitem]');
    // The items are the menu's direct children in the order of `commands`, so the position in the
    // DOM is also the index of the command.
    if (event.type === 'click' && item) choose(commands[[...menu.current.children].indexOf(item)]);
  });
  const handleKey = useStableCallback((event: KeyboardEvent) => {
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
    if (step) {
      // With four commands and none active, arrow down gives (-1 + 1 + 4) % 4 = 0. Arrow up starts
      // from 0 instead of -1, because (0 - 1 + 4) % 4 = 3 is the last item and -1 would lead to 2.
      const start = activeIndex < 0 && step < 0 ? 0 : activeIndex;
      setActiveIndex((start + step + commands.length) % commands.length);
    } else if (event.key === 'Enter' && activeIndex >= 0) choose(commands[activeIndex]);
    else onClose();
    // Other keys go on to the field, so typing closes the menu without losing the character.
    if (!step && event.key !== 'Enter' && event.key !== 'Escape') return;
    event.preventDefault();
    event.stopImmediatePropagation();
  });
  useEffect(() => {
    const controller = new AbortController();
    const options = { capture: true, signal: controller.signal };
    for (const type of POINTER_EVENTS) addEventListener(type, handlePointer, options);
    addEventListener('keydown', handleKey, options);
    // `blur` doesn't bubble, so without capturing it arrives here only when the window itself
    // loses the focus.
    for (const type of ['blur', 'resize', 'wheel'])
      addEventListener(type, onClose, { signal: options.signal });
    return () => controller.abort();
  }, [handlePointer, handleKey, onClose]);

  return (
    <div ref={menu} className="TextFieldMenu" role="menu">
      {commands.map((command, index) => (
        <div
          key={command}
          role="menuitem"
          tabIndex={-1}
          className="TextFieldMenu__item"
          data-active={index === activeIndex || undefined}
        >
          {formatMessage(LABELS[command])}
        </div>
      ))}
    </div>
  );
}
