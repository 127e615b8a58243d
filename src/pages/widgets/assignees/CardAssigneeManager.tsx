/*
 * Lets the user edit a draft of the assignees and reports it only on saving. The draft starts from
 * the owners at opening, and each click replaces it with a new object. Saving combines it with the
 * owners stored by then, calls `onChange` and closes; cancelling just closes. During a search,
 * people of the space who aren't on the board are listed after the members, and must join the
 * board before they can be assigned.
 */
import { Check, Minus } from 'lucide-react';
import { useRef, useState } from 'react';
import { EMPTY } from '../../../base/EMPTY';
import { useI18n } from '../../../i18n/useI18n';
import { type IdSelection, mergeSelection } from '../../data/updates/IdSelection';
import { BareButton } from '../../kit/buttons/BareButton';
import { ButtonsBar } from '../../kit/buttons/ButtonsBar';
import { useClickBeside } from '../../kit/overlays/ClickBesideContext';
import { AddMemberButton } from '../members/AddMemberButton';
import { MEMBER_ROW_HEIGHT, MEMBER_SEARCH_HEIGHT, MemberPicker } from '../members/MemberPicker';
import { filterMembers, normalizeMemberQuery, type Person } from '../members/memberSearch';
import { TeamMemberBox } from '../members/TeamMemberBox';
import { useAddBoardMember } from '../members/useAddBoardMember';
import { useValueAtSearch } from '../members/useValueAtSearch';
import './CardAssigneeManager.css';

/** The cut-off row shows that the list scrolls. */
const MAX_ROWS = 5.5;
/** Leaves room for the message that nobody was found. */
const MIN_ROWS = 3;

export interface CardAssigneeManagerProps {
  /** Public user IDs. Changes don't reach a picker that is already open. */
  owners: readonly string[] | null | undefined;
  /** When editing several cards, the members who are assigned to only some of them. */
  partialOwners?: readonly string[] | undefined;
  sortedBoardMembers: readonly Person[];
  multiple?: boolean | undefined;
  /** Called by the save button, followed by `onClose`. Includes what others have changed in the meantime. */
  onChange: (owners: readonly string[], partialOwners: readonly string[]) => void;
  onClose: () => void;
}

/** Selects assignees. Inside a `BoardMembershipProvider`, the search also finds and adds people to the board. */
export function CardAssigneeManager({
  owners,
  partialOwners = EMPTY,
  sortedBoardMembers,
  multiple = true,
  onChange,
  onClose,
}: CardAssigneeManagerProps) {
  const { formatMessage } = useI18n();
  const { space, canAddMemberToBoard, addBoardMember } = useAddBoardMember();
  const root = useRef<HTMLDivElement>(null);
  // Rebuilt on each render, so it follows the props, whereas `initial` keeps the state at opening.
  // `save` needs both to tell the user's changes from those of others.
  const stored: IdSelection = { selected: new Set(owners), partial: new Set(partialOwners) };
  const [initial] = useState(stored);
  const [selection, setSelection] = useState(initial);
  const [query, setQuery] = useState('');
  // Fixed at opening, so the height stays put while the list is filtered or grows. Two members
  // give 3 rows, four give 4, and twenty give 5.5.
  const [rowCount] = useState(Math.min(MAX_ROWS, Math.max(MIN_ROWS, sortedBoardMembers.length)));

  const boardIds = new Set(sortedBoardMembers.map(({ publicUserId }) => publicUserId));
  // Order and grouping use this value instead of the live selection, so that a row needn't move
  // when it is clicked.
  const sortedBy = useValueAtSearch(query, { ...selection, boardIds });
  // Assigned people come first, then partly assigned ones, then the rest. The sort is stable, so
  // within a rank the order of `sortedBoardMembers` remains.
  const getRank = ({ publicUserId: id }: Person) =>
    sortedBy.selected.has(id) ? 0 : sortedBy.partial.has(id) ? 1 : 2;
  // Includes those who have been added to the board since the search.
  const outsiders =
    canAddMemberToBoard && normalizeMemberQuery(query) !== ''
      ? Object.values(space?.members ?? {}).filter(({ publicUserId }) => !sortedBy.boardIds.has(publicUserId))
      : EMPTY;
  // Someone added since the search is both in `sortedBoardMembers` and among the outsiders. Taking
  // them out of the insiders avoids a second row and keeps them where the user clicked.
  const outsiderIds = new Set(outsiders.map(({ publicUserId }) => publicUserId));
  const insiders = sortedBoardMembers.filter(({ publicUserId }) => !outsiderIds.has(publicUserId));
  // Sorting in place is fine here, because `filter` has made a new array and the prop stays
  // untouched.
  const people = [...insiders.sort((a, b) => getRank(a) - getRank(b)), ...outsiders];

  const setAssigned = (id: string, isAssigned: boolean) =>
    setSelection((last) => {
      // For a single choice the set starts out empty, so the new person replaces the previous one.
      // The sets are copied because `last` may be `initial`, which must not change.
      const selected = new Set(multiple ? last.selected : EMPTY);
      const partial = new Set(last.partial);
      selected.delete(id);
      partial.delete(id);
      if (isAssigned) selected.add(id);
      return { selected, partial };
    });
  // Also runs when the picker reports that it is done, and on a click beside it after a change.
  // `onChange` comes before `onClose`, as the props promise.
  const save = () => {
    // A single choice is passed on as it stands, since merging in stored owners could add people
    // to it.
    const { selected, partial } = multiple ? mergeSelection(selection, initial, stored) : selection;
    onChange([...selected], [...partial]);
    onClose();
  };
  // Compares by reference: a click beside an untouched picker just closes it. Checking and
  // unchecking the same person yields a new object, so that still saves.
  useClickBeside(selection === initial ? onClose : save);
  const addAndAssign = async (person: Person) => {
    // The assignment waits for the board membership. If adding rejects, the person is not
    // selected.
    await addBoardMember(person);
    setAssigned(person.publicUserId, true);
    // The button that had the focus is replaced by a checkbox.
    root.current?.querySelector('input')?.focus({ preventScroll: true });
  };

  function renderMember(person: Person) {
    const id = person.publicUserId;
    // Checks the current members, not those at the search, so the add button turns into a checkbox
    // as soon as the person has joined.
    if (!boardIds.has(id)) {
      return (
        <div className="CardAssigneeManager__row">
          <TeamMemberBox member={person} />
          <AddMemberButton addMember={() => addAndAssign(person)}>
            {formatMessage('_.buttons.add')}
          </AddMemberButton>
        </div>
      );
    }
    // Is true, `'mixed'` or false. A click on a mixed row assigns the person to all cards, and a
    // second click to none; a radio row can only be turned on.
    const state = selection.selected.has(id) || (selection.partial.has(id) && 'mixed');
    return (
      <BareButton
        className="CardAssigneeManager__row"
        role={multiple ? 'checkbox' : 'radio'}
        aria-checked={state}
        onClick={() => setAssigned(id, !multiple || state !== true)}
      >
        <TeamMemberBox member={person} />
        {state && (state === 'mixed' ? <Minus aria-hidden /> : <Check aria-hidden />)}
      </BareButton>
    );
  }

  return (
    <div ref={root} className="CardAssigneeManager">
      <div
        className="CardAssigneeManager__people"
        style={{ blockSize: MEMBER_SEARCH_HEIGHT + rowCount * MEMBER_ROW_HEIGHT }}
      >
        <MemberPicker
          query={query}
          onQueryChange={setQuery}
          placeholder={formatMessage('_.tasks.assignees.search.placeholder')}
          members={filterMembers(people, query)}
          renderMember={renderMember}
          onDone={save}
          onInvited={({ publicUserId }) => setAssigned(publicUserId, true)}
        />
      </div>
      <div className="CardAssigneeManager__footer">
        <ButtonsBar
          ids={['cancel', 'save']}
          renderButton={(id) => formatMessage(id === 'save' ? '_.buttons.save' : '_.buttons.cancel')}
          onClick={(id) => (id === 'save' ? save() : onClose())}
        />
      </div>
    </div>
  );
}
