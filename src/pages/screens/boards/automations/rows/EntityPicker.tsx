/*
 * Lists the records that a trigger or action can refer to, each as an option to check.
 * EntityPicker chooses a component by kind; that component reads the board's records, reduces them
 * to an id, a name and perhaps a mark, and hands them to Options. Options merges them with the
 * checked references and reports each click through onToggle. The checked state is not kept here
 * but derived from `references` on each render.
 */
import { useAtomValue } from 'jotai';
import { UserRoundX } from 'lucide-react';
import type { ReactNode } from 'react';
import type { MessageId } from '../../../../../i18n/MessageId';
import { useI18n } from '../../../../../i18n/useI18n';
import { useSyncBoardSortedMembers } from '../../../../data/members/useSyncBoardSortedMembers';
import { useSyncSectionsByBoard } from '../../../../data/sections/useSyncSectionsByBoard';
import { tagSelectors } from '../../../../data/tags/tagSelectors';
import { SharingAvatar } from '../../../../kit/media/SharingAvatar';
import { SharingAvatarSize } from '../../../../kit/media/SharingAvatarSize';
import { FilterColorDot } from '../../../../widgets/filterMenu/FilterColorDot';
import { FilterMultiSelectionOption } from '../../../../widgets/filterMenu/FilterMultiSelectionOption';
import type { EntityKind } from '../texts/ReferenceList';
import type { ToggleList } from './createToggleList';

interface PickerProps extends ToggleList {
  boardId: string;
}

/** The board's sections, tags or members as check items. A choice keeps the menu open. */
export function EntityPicker({ kind, ...props }: PickerProps & { kind: EntityKind }) {
  // Each kind has its own component because each calls different hooks. A change of kind mounts
  // another component instead of changing the order of hooks in this one.
  const Picker = PICKERS[kind];
  return <Picker {...props} />;
}

const PICKERS = { section: BoardSections, tag: BoardTags, member: BoardMembers };

function BoardSections({ boardId, ...list }: PickerProps) {
  const options = useSyncSectionsByBoard(boardId).map(({ id, name }) => ({ id, name }));
  return <Options {...list} options={options} emptyText="_.boardAutomations.no-sections-found" />;
}

function BoardTags({ boardId, ...list }: PickerProps) {
  const options = useAtomValue(tagSelectors.byBoardId(boardId)).map(({ id, name, color }) => ({
    id,
    name,
    mark: <FilterColorDot color={color} />,
  }));
  // A reference made by Options holds an id and a fallback but no color, so a missing tag gets the
  // dot for null.
  return (
    <Options
      {...list}
      options={options}
      missingMark={<FilterColorDot color={null} />}
      emptyText="TeamsTagsTooltipList.tags-no-filter-results"
    />
  );
}

function BoardMembers({ boardId, ...list }: PickerProps) {
  const { sortedBoardMembers } = useSyncBoardSortedMembers(boardId);
  // References to members hold the publicUserId. Without a name the email stands in, and that text
  // also becomes the fallback of a new reference.
  const options = sortedBoardMembers.map(({ publicUserId, name, email, profilePicture }) => ({
    id: publicUserId,
    name: name || email,
    mark: (
      <span aria-hidden>
        <SharingAvatar
          name={name || email}
          imageUrl={profilePicture}
          size={SharingAvatarSize.TASK_INDICATOR}
        />
      </span>
    ),
  }));
  return <Options {...list} options={options} missingMark={<UserRoundX aria-hidden />} />;
}

interface OptionsProps extends ToggleList {
  options: readonly { readonly id: string; readonly name: string; readonly mark?: ReactNode }[];
  /** The mark of references whose record no longer exists. */
  missingMark?: ReactNode;
  /**
   * Shown as a disabled option when there is nothing to list. Without it, as for members, the list
   * is simply empty.
   */
  emptyText?: MessageId;
}

function Options({ options, references, onToggle, missingMark, emptyText }: OptionsProps) {
  const { formatMessage } = useI18n();
  // A checked record that no longer exists must stay in the list, or nobody could uncheck it.
  const missing = references
    .filter(({ id }) => !options.some((option) => option.id === id))
    .map(({ id, fallback }) => ({ id, name: fallback, mark: missingMark }));
  // Missing references follow the board's records. With sections A and B on the board and checked
  // references to B and a deleted C, the list is A, B, C, with B and C checked.
  const all = [...options, ...missing];
  if (all.length === 0 && emptyText)
    return (
      <FilterMultiSelectionOption
        text={formatMessage(emptyText)}
        isSelected={false}
        disabled
        onToggle={() => {}}
      />
    );
  return all.map(({ id, name, mark }) => {
    const isSelected = references.some((reference) => reference.id === id);
    // A click asks for the opposite of the current state. The name shown now is stored as the
    // fallback, so the reference stays readable once its record is gone.
    return (
      <FilterMultiSelectionOption
        key={id}
        text={name}
        startAdornment={mark}
        isSelected={isSelected}
        onToggle={() => onToggle({ id, fallback: name }, !isSelected)}
      />
    );
  });
}
