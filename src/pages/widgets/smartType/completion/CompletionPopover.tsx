import { useLexicalComposerContext } from '@lexical/react/LexicalComposerContext';
import { Plus } from 'lucide-react';
import { type ReactNode, useEffect, useId, useLayoutEffect, useRef } from 'react';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { isEditingKey } from '../../../kit/focus/watchTyping';
import { LetterSearch } from '../../../kit/menus/dropdown/LetterSearch';
import { Tooltip2 } from '../../../kit/tooltips/Tooltip2';
import { preventDefault } from '../../../kit/utils/preventDefault';
import type { Candidate, Completion, CompletionPluginProps } from './useCompletion';
import './CompletionPopover.css';

interface CompletionPopoverProps<Item extends Candidate> extends Omit<CompletionPluginProps, 'onOpenChange'> {
  label: string;
  completion: Completion<Item>;
  renderItem: (item: Item) => ReactNode;
  /** Renders an additional control at the end of a row. A listbox can't contain it, so there only the mouse reaches it. */
  renderAccessory?: (item: Item, isInListbox: boolean) => ReactNode;
  /** Offered when nothing matches; null if the typed name is invalid. `run` returns the new record's ID. */
  create: { text: string; run: () => string } | null;
}

function moveFocus(list: HTMLElement, event: KeyboardEvent, letters: LetterSearch | null): void {
  const rows = [...list.children];
  const current = rows.findIndex((row) => row.contains(document.activeElement));
  const next =
    event.key === 'ArrowDown'
      ? (rows[current + 1] ?? rows[0])
      : event.key === 'ArrowUp'
        ? rows.at(Math.max(current, 0) - 1)
        : letters?.find(rows, current, event);
  // A letter that finds nothing must not change the text behind the open list either.
  if (next || (letters && current === -1 && isEditingKey(event))) event.preventDefault();
  next?.querySelector('button')?.focus();
}

/** Lets screen readers read out the selected option while the focus stays in the editor. */
function useActiveOption(listId: string, optionId: string | undefined): void {
  const [editor] = useLexicalComposerContext();
  useLayoutEffect(() => {
    const field = editor.getRootElement();
    if (!field || !optionId) return;
    field.setAttribute('aria-controls', listId);
    field.setAttribute('aria-activedescendant', optionId);
    return () => {
      field.removeAttribute('aria-controls');
      field.removeAttribute('aria-activedescendant');
    };
  }, [editor, listId, optionId]);
}

/**
 * Lists the names that match the typed text, or offers to create a record with that name. While the user types, it is
 * a listbox of the editor. If the owner has opened it, it is a list of buttons.
 */
export function CompletionPopover<Item extends Candidate>({
  isOpen,
  taskId,
  fromRef,
  label,
  completion: { query, candidates, selected, accept },
  renderItem,
  renderAccessory,
  create,
}: CompletionPopoverProps<Item>) {
  const analytics = useAnalytics();
  const list = useRef<HTMLUListElement>(null);
  const listId = useId();
  const getOptionId = (item: Item) => `${listId}-${item.id}`;
  const isListbox = selected !== undefined;
  useActiveOption(listId, isOpen && selected ? getOptionId(selected) : undefined);
  useLayoutEffect(() => {
    if (selected) list.current?.querySelector('[aria-selected="true"]')?.scrollIntoView({ block: 'nearest' });
  }, [selected]);

  // When the editor has no selected candidate, the arrow keys move the focus through the rows instead, and so do letters
  // unless they belong to a token.
  const hasToken = query !== null;
  useEffect(() => {
    if (!isOpen || isListbox) return;
    const letters = hasToken ? null : new LetterSearch();
    const handleKeyDown = (event: KeyboardEvent) => {
      if (list.current) moveFocus(list.current, event, letters);
    };
    document.addEventListener('keydown', handleKeyDown);
    return () => document.removeEventListener('keydown', handleKeyDown);
  }, [isOpen, isListbox, hasToken]);

  const createAndAccept = (run: () => string) => {
    const extras = { extra_str1: taskId, extra_str2: 'tag', extra_str3: 'quick_add_task' };
    analytics?.track('smart_type_component_created', extras);
    accept(run());
  };

  return (
    <Tooltip2
      from={fromRef}
      isVisible={isOpen && (candidates.length > 0 || create !== null)}
      position="top-start"
      offset={6}
      animationDelay={0}
    >
      {/* Preventing mousedown keeps the focus in the editor. */}
      <ul
        ref={list}
        id={listId}
        className="CompletionPopover"
        role={isListbox ? 'listbox' : undefined}
        aria-label={label}
        onMouseDown={preventDefault}
      >
        {candidates.map((item) => (
          <li key={item.id} className="CompletionPopover__row" role={isListbox ? 'presentation' : undefined}>
            <button
              type="button"
              id={getOptionId(item)}
              className="CompletionPopover__choice"
              {...(isListbox && { role: 'option', 'aria-selected': item === selected, tabIndex: -1 })}
              onClick={() => accept(item.id)}
            >
              {renderItem(item)}
            </button>
            {renderAccessory?.(item, isListbox)}
          </li>
        ))}
        {candidates.length === 0 && create && (
          <li className="CompletionPopover__row">
            <button
              type="button"
              className="CompletionPopover__choice"
              onClick={() => createAndAccept(create.run)}
            >
              <Plus aria-hidden />
              <span className="u-cut" data-private="lipsum">
                {create.text}
              </span>
            </button>
          </li>
        )}
      </ul>
    </Tooltip2>
  );
}
