import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { preventDefault } from '../../utils/preventDefault';
import type { MentionItem } from './MentionNode';
import './MentionList.css';

interface MentionListProps<Item extends MentionItem> {
  label: string | undefined;
  items: readonly Item[];
  renderItem: (item: Item) => ReactNode;
  selectedIndex: number | null;
  onHighlight: (index: number) => void;
  onSelect: (index: number) => void;
}

export function MentionList<Item extends MentionItem>({
  label,
  items,
  renderItem,
  selectedIndex,
  onHighlight,
  onSelect,
}: MentionListProps<Item>) {
  const list = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    list.current?.children[selectedIndex ?? 0]?.scrollIntoView({ block: 'nearest' });
  }, [selectedIndex]);

  return (
    // Preventing the mousedown default keeps the focus in the editor.
    <div
      ref={list}
      // The editor's `aria-controls` refers to this ID.
      id="typeahead-menu"
      className="MentionList"
      role="listbox"
      aria-label={label}
      onMouseDown={preventDefault}
    >
      {items.map((item, index) => (
        // biome-ignore lint/a11y/useKeyWithClickEvents: the editor handles the keyboard
        // biome-ignore lint/a11y/useFocusableInteractive: the editor uses aria-activedescendant
        <div
          key={item.id}
          // The typeahead plugin expects this ID format for `aria-activedescendant`.
          id={`typeahead-item-${index}`}
          className="MentionList__option"
          role="option"
          aria-selected={index === selectedIndex}
          // The list can open under a resting pointer, which has chosen nothing.
          onMouseMove={({ movementX, movementY }) => (movementX || movementY) && onHighlight(index)}
          onClick={() => onSelect(index)}
        >
          {renderItem(item)}
        </div>
      ))}
    </div>
  );
}
