import { useLexicalComposerContext } from '@lexical/react/LexicalComposerContext';
import { LexicalTypeaheadMenuPlugin, MenuOption } from '@lexical/react/LexicalTypeaheadMenuPlugin';
import {
  $createTextNode,
  $getRoot,
  $getSelection,
  $isRangeSelection,
  $isTextNode,
  COMMAND_PRIORITY_NORMAL,
  KEY_DOWN_COMMAND,
  KEY_SPACE_COMMAND,
  mergeRegister,
  type NodeKey,
  type RangeSelection,
  type TextNode,
} from 'lexical';
import { memo, type ReactNode, useEffect, useMemo, useState } from 'react';
import { Tooltip2 } from '../../tooltips/Tooltip2';
import type { TooltipAnchor } from '../../tooltips/tooltipAnchor';
import { classNames } from '../../utils/classNames';
import { searchByName } from '../../utils/searchByName';
import { FocusPlugin } from './FocusPlugin';
import { MentionList } from './MentionList';
import { $createMentionNode, type MentionItem, MentionNode } from './MentionNode';
import { checkForMentions, MENTION_TRIGGER } from './mentionPattern';

export class MentionOption<Item extends MentionItem> extends MenuOption {
  constructor(readonly item: Item) {
    super(item.id);
  }
}

export interface RichTextEditorMentionsProps<Item extends MentionItem> {
  /** The anchor above which the menu opens. */
  from: TooltipAnchor;
  /** The menu's accessible name. */
  label?: string | undefined;
  items?: readonly Item[] | undefined;
  renderItem: (item: Item) => ReactNode;
  /** Applied to the menu. */
  className?: string | undefined;
  /** Renders an additional control that starts a mention, usually a button. */
  children?: ((isOpen: boolean, insertTrigger: () => void) => ReactNode) | undefined;
}

/**
 * Selects the "@" and what has been typed after it. The menu has already split the text where it believes the "@" to be,
 * but it learns of each typed character with a delay.
 */
function $selectQuery({ anchor }: RangeSelection): void {
  const node = anchor.getNode();
  const previous = node.getPreviousSibling();
  const before = $isTextNode(previous) && previous.isSimpleText() ? previous : null;
  const textBefore = before?.getTextContent() ?? '';
  const query = checkForMentions(textBefore + node.getTextContent().slice(0, anchor.offset));
  if (!query) return;
  const offset = query.leadOffset - textBefore.length;
  if (before && offset < 0) anchor.set(before.getKey(), query.leadOffset, 'text');
  else anchor.set(node.getKey(), offset, 'text');
}

function $insertMention(item: MentionItem): void {
  const selection = $getSelection();
  if ($isRangeSelection(selection) && selection.anchor.type === 'text') $selectQuery(selection);
  const mention = $createMentionNode(item);
  selection?.insertNodes([mention]);
  const space = $createTextNode(' ');
  mention.insertAfter(space);
  space.selectEnd();
}

/** What follows a name without a space, such as the comma in "@Ada, have you seen this?". */
const PUNCTUATION = /^[,.:;!?)'’]$/;

/** Returns the text that begins with the space after a mention if the caret is directly behind that space. */
function $findTextAfterMention(): TextNode | null {
  const selection = $getSelection();
  if (!$isRangeSelection(selection) || !selection.isCollapsed() || selection.anchor.offset !== 1) return null;
  const node = selection.anchor.getNode();
  const isAfterMention = node.getPreviousSibling() instanceof MentionNode;
  return isAfterMention && $isTextNode(node) && node.getTextContent().startsWith(' ') ? node : null;
}

function $insertTrigger(): void {
  const selection = $getSelection() ?? $getRoot().selectEnd();
  if (!$isRangeSelection(selection)) return;
  const { anchor } = selection;
  const textBefore = anchor.type === 'text' ? anchor.getNode().getTextContent().slice(0, anchor.offset) : '';
  // Directly after a word, "@" would not start a mention, so a space is inserted first.
  const isSeparate = checkForMentions(textBefore + MENTION_TRIGGER) !== null;
  selection.insertText(isSeparate ? MENTION_TRIGGER : ` ${MENTION_TRIGGER}`);
}

function Mentions<Item extends MentionItem>({
  from,
  label,
  items = [],
  renderItem,
  className,
  children,
}: RichTextEditorMentionsProps<Item>) {
  const [editor] = useLexicalComposerContext();
  const [isOpen, setIsOpen] = useState(false);
  // The menu only opens while the user types, so the editor is assumed to be focused until it blurs.
  const [isBlurred, setIsBlurred] = useState(false);
  const [query, setQuery] = useState('');
  // The plugin always appends an empty listbox of its own to `parent`. The menu is rendered in a tooltip, so
  // a detached parent keeps that unused listbox away from screen readers.
  const [detachedParent] = useState(() => document.createElement('div'));
  useEffect(() => {
    /** The text whose space the user has typed as well, and therefore wants to keep. */
    let withTypedSpace: NodeKey | null = null;
    return mergeRegister(
      // Most people type a space after a name by habit.
      editor.registerCommand(
        KEY_SPACE_COMMAND,
        (event) => {
          const text = $findTextAfterMention();
          if (!text) return false;
          withTypedSpace = text.getKey();
          event.preventDefault();
          return true;
        },
        COMMAND_PRIORITY_NORMAL,
      ),
      editor.registerCommand(
        KEY_DOWN_COMMAND,
        ({ key, ctrlKey, metaKey }) => {
          const text = PUNCTUATION.test(key) && !ctrlKey && !metaKey ? $findTextAfterMention() : null;
          // What is typed replaces the selected space.
          if (text?.getTextContent() === ' ' && text.getKey() !== withTypedSpace) text.select(0, 1);
          return false;
        },
        COMMAND_PRIORITY_NORMAL,
      ),
    );
  }, [editor]);
  const options = useMemo(
    () => searchByName(items, query).map((item) => new MentionOption(item)),
    [items, query],
  );

  return (
    <>
      <FocusPlugin onFocus={() => setIsBlurred(false)} onBlur={() => setIsBlurred(true)} />
      <LexicalTypeaheadMenuPlugin<MentionOption<Item>>
        parent={detachedParent}
        options={options}
        triggerFn={(text) => checkForMentions(text)}
        commandPriority={COMMAND_PRIORITY_NORMAL}
        onQueryChange={(matchingString) => setQuery(matchingString ?? '')}
        onOpen={() => setIsOpen(true)}
        onClose={() => setIsOpen(false)}
        onSelectOption={({ item }, _, closeMenu) => {
          $insertMention(item);
          closeMenu();
        }}
        menuRenderFn={(_, { selectedIndex, selectOptionAndCleanUp, setHighlightedIndex }) => (
          <Tooltip2
            from={from}
            isVisible={!isBlurred && options.length > 0}
            position="top-start"
            offset={0}
            animationDelay={0}
            keepHeightInViewportBounds
            className={classNames('MentionMenu', className)}
          >
            <MentionList
              label={label}
              items={options.map(({ item }) => item)}
              renderItem={renderItem}
              selectedIndex={selectedIndex}
              onHighlight={setHighlightedIndex}
              onSelect={(index) => options[index] && selectOptionAndCleanUp(options[index])}
            />
          </Tooltip2>
        )}
      />
      {children?.(isOpen, () => {
        editor.update($insertTrigger);
        editor.focus();
      })}
    </>
  );
}

/** The menu of users to mention. It opens when the user types "@" and filters by the name that follows. */
export const RichTextEditorMentions = memo(Mentions) as typeof Mentions;
