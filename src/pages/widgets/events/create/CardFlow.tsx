/*
 * Collects the values of a new card and creates it once it has both a section and a title that is
 * not blank. Two events can complete that pair: leaving the title field and picking a board. Both
 * end in `create`, which lets a single card through. Until then the fields live in local state,
 * while title and notes belong to the caller. Afterwards `cardId` replaces the form with the edit
 * pane, which shows the card from the store.
 */
import { isEqual } from 'es-toolkit';
import { useStore } from 'jotai';
import { Users } from 'lucide-react';
import { useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { type CardDateValue, cardRecordDueDateToString } from '../../../../model/cards/cardDueDate';
import { CARD_TITLE_MAX_LENGTH } from '../../../../model/config/limits';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { useAuthUserDetailsSelector } from '../../../auth/useAuthUserDetailsSelector';
import { useSyncCreateCard } from '../../../data/cards/useSyncCreateCard';
import type { CardDates } from '../../../data/cards/useSyncUpdateCardDates';
import { sectionSelectors } from '../../../data/sections/sectionSelectors';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { DiscardConfirmation } from '../../../kit/modals/DiscardConfirmation';
import { PickerPopover } from '../../../kit/tooltips/PickerPopover';
import { ignoreDoubleClick } from '../../../kit/utils/ignoreDoubleClick';
import { CardEditPane } from '../../cardPane/CardEditPane';
import { CardEditPaneCardRecordConnector } from '../../cardPane/CardEditPaneCardRecordConnector';
import { CardAssigneesButton } from '../../cardPane/fields/CardAssigneesButton';
import { CardButtonDueDate } from '../../cardPane/fields/CardButtonDueDate';
import { CardEditPaneTags } from '../../cardPane/fields/CardEditPaneTags';
import { MoveSectionButton } from '../../cardPane/fields/MoveSectionButton';
import { useDeselectRemovedCard } from '../../cardPane/useDeselectRemovedCard';
import { PickerRows } from '../../moveToList/PickerFrame';
import { SpaceBoards } from '../../moveToList/SpaceBoards';
import { CreateFormNotes } from './CreateFormNotes';
import { CreateFormPath } from './CreateFormPath';
import type { CreateFormProps } from './CreateFormProps';
import { CreateFormTitle } from './CreateFormTitle';
import './CreateForm.css';

/**
 * Presets from the caller. What is left out gets its default in `createValues`.
 */
export interface CardCreateValues {
  readonly dueDate?: CardDateValue | undefined;
  readonly sectionId?: string | undefined;
  readonly tagIds?: readonly string[] | undefined;
  readonly assigneeIds?: readonly string[] | undefined;
}

interface CardFlowProps extends CreateFormProps {
  initialValues: CardCreateValues;
  /**
   * Not called when the date is cleared, so the caller keeps the last date it was given.
   */
  onDueDateChange?: ((dueDate: CardDateValue) => void) | undefined;
  /** Called once, when the card has been created and the form has turned into its pane. */
  onCardCreated?: ((card: CardRecord) => void) | undefined;
}

/**
 * The state of the form before the card exists. A null `sectionId` means that no place has been
 * chosen yet, and the form then offers the boards.
 */
interface CardValues extends CardDates {
  readonly sectionId: string | null;
  readonly owners: readonly string[];
  readonly tags: readonly string[];
}

const USER_FIELDS = ['id'] as const;

/**
 * Fills in the defaults. Without `assigneeIds` the card goes to the current user, or to nobody if
 * the user is unknown. An empty list is kept as it is, because `??` replaces only null and
 * undefined.
 */
function createValues(
  { dueDate, sectionId, tagIds, assigneeIds }: CardCreateValues,
  userId: string | undefined,
): CardValues {
  return {
    sectionId: sectionId ?? null,
    owners: assigneeIds ?? (userId ? [userId] : []),
    tags: tagIds ?? [],
    // A day without a time becomes a range of one day.
    startDate: dueDate && !dueDate.hasTime ? dueDate : null,
    dueDate: dueDate ?? null,
    recurrence: null,
    userReminders: [],
  };
}

/**
 * Creates a card as soon as its name and place are known. From then on it shows the pane of that card, so every
 * later edit is saved at once.
 */
export function CardFlow({
  ref,
  summary,
  onSummaryChange,
  description,
  onDescriptionChange,
  renderContent,
  onClose,
  disabled = false,
  initialValues,
  onDueDateChange,
  onCardCreated,
}: CardFlowProps) {
  const { formatMessage } = useI18n();
  const userId = useAuthUserDetailsSelector(USER_FIELDS)?.id;
  // Gives `pickBoard` access to the sections of a board that is known only at the click, so no
  // hook can subscribe to them beforehand.
  const atoms = useStore();
  const createCard = useSyncCreateCard();
  // Frozen at the first render as the baseline for `isChanged`. The create dialog passes new
  // initial values after each date change, and comparing with those would make a changed date look
  // untouched.
  const [startValues] = useState(() => createValues(initialValues, userId));
  const [values, setValues] = useState(startValues);
  // Merges into the latest state, so two changes in one event do not overwrite each other.
  const change = (changes: Partial<CardValues>) => {
    setValues((last) => ({ ...last, ...changes }));
    if (changes.dueDate) onDueDateChange?.(changes.dueDate);
  };
  const [cardId, setCardId] = useState<string | null>(null);
  // Guards against a second card. `cardId` cannot do that alone, because two calls before the next
  // render would both still see null.
  const isCreated = useRef(false);
  const path = useRef<HTMLButtonElement>(null);
  const [isPickingBoard, setIsPickingBoard] = useState(false);

  // Each lookup feeds the next one, so without a section there is no board and no space either.
  const section = useSyncQueryModelById('section', values.sectionId);
  const board = useSyncQueryModelById('board', section?.boardId ?? null);
  const space = useSyncQueryModelById('space', board?.spaceId ?? null);
  // Gets null until a card has been created. Once that card is removed elsewhere, the hook closes
  // the form through `onClose`.
  const card = useDeselectRemovedCard(useSyncQueryModelById('card', cardId) ?? null, board?.id, onClose);
  // Tells whether closing would lose input. Once the card exists there is nothing left to discard.
  // Titles and notes made of spaces do not count, and the values are compared by content, so a tag
  // that was added and removed again is no change.
  const isChanged =
    cardId === null && (summary.trim() !== '' || description.trim() !== '' || !isEqual(values, startValues));

  // Takes the values as an argument because `pickBoard` calls it right after `setValues`, when
  // `values` still holds the old ones. It does nothing while the section or the title is missing,
  // so it can be called on each blur.
  const create = ({ sectionId, startDate, dueDate, ...fields }: CardValues) => {
    // Only the title is trimmed: ' Mix slip ' is saved as 'Mix slip', while the notes are saved as
    // typed.
    const name = summary.trim();
    if (!sectionId || !name || isCreated.current) return;
    const record = createCard({
      ...fields,
      sectionId,
      name,
      note: description,
      startDate: startDate && cardRecordDueDateToString(startDate),
      dueDate: dueDate && cardRecordDueDateToString(dueDate),
    });
    // Set after `createCard` has returned. If that throws, the form stays usable and a later blur
    // can try again.
    isCreated.current = true;
    setCardId(record.id);
    onCardCreated?.(record);
  };
  const pickBoard = (boardId: string) => {
    ignoreDoubleClick();
    setIsPickingBoard(false);
    // A board stands for its first section. If it has none, the picker closes and the values stay
    // as they were.
    const sectionId = atoms.get(sectionSelectors.byBoardId(boardId))[0]?.id;
    if (!sectionId) return;
    // The chosen tags belong to the previous board.
    const next = { ...values, sectionId, tags: boardId === board?.id ? values.tags : [] };
    // The state is updated even if `create` then returns early for want of a title. The chosen
    // place is kept, and leaving the title later creates the card there.
    setValues(next);
    create(next);
  };

  // Renders nothing while the created card is missing from the store, rather than falling back to
  // the form.
  if (cardId !== null) {
    return (
      card && (
        <CardEditPaneCardRecordConnector
          card={card}
          analyticsSource="my_calendar"
          selectedTaskActivityId={false}
          toggleCardActivityDrawer={() => {}}
          deselectCard={onClose}
        >
          {(pane) => (
            <CardEditPane
              {...pane}
              headerButtons={null}
              rightPane={null}
              allowFullScreen={false}
              isEmbedded
            />
          )}
        </CardEditPaneCardRecordConnector>
      )
    );
  }

  // Used in one of two places: in the popover of the path when the board is known, or directly
  // below the title when it is not.
  const boards = (
    <PickerRows>
      <SpaceBoards explainsEmpty onSelect={pickBoard} />
    </PickerRows>
  );
  // Raises only the first letter, so 'design team' becomes 'Design team'.
  const spaceName = space && `${space.name.charAt(0).toLocaleUpperCase()}${space.name.slice(1)}`;
  return (
    <div className="CreateForm">
      {board && space && (
        <>
          <CreateFormPath
            ref={path}
            icon={<Users className="u-small-icon" aria-hidden />}
            text={[spaceName, board.name]}
            disabled={disabled}
            onClick={() => setIsPickingBoard(true)}
          />
          <PickerPopover
            from={path}
            isVisible={isPickingBoard && !disabled}
            label={formatMessage('_.boardAndSectionPicker.title.board')}
            onClose={() => setIsPickingBoard(false)}
          >
            {boards}
          </PickerPopover>
        </>
      )}
      <CreateFormTitle
        value={summary}
        maxLength={CARD_TITLE_MAX_LENGTH}
        disabled={disabled}
        onChange={onSummaryChange}
        onBlur={() => section && create(values)}
      />
      {renderContent(
        section && board ? (
          <FullContent
            boardId={board.id}
            sectionId={section.id}
            values={values}
            description={description}
            disabled={disabled}
            onChange={change}
            onDescriptionChange={onDescriptionChange}
          />
        ) : (
          summary.trim() !== '' && <div className="CreateForm__boards">{boards}</div>
        ),
      )}
      <DiscardConfirmation ref={ref} isModified={isChanged} onClose={onClose} />
    </div>
  );
}

interface FullContentProps {
  boardId: string;
  sectionId: string;
  values: CardValues;
  description: string;
  disabled: boolean;
  /**
   * Each field reports just the values it changes, and the parent merges them into the rest.
   */
  onChange: (changes: Partial<CardValues>) => void;
  onDescriptionChange: (description: string) => void;
}

/** The fields of a new card whose board is known. */
function FullContent({
  boardId,
  sectionId,
  values,
  description,
  disabled,
  onChange,
  onDescriptionChange,
}: FullContentProps) {
  // Edits here change only the form's state and do not create the card. With a title filled in,
  // moving from it to one of these fields creates the card through the title's blur.
  return (
    <>
      <div className="CreateForm__fields">
        <CardAssigneesButton
          boardId={boardId}
          owners={values.owners}
          disabled={disabled}
          onChange={(owners) => onChange({ owners })}
        />
        <CardButtonDueDate
          startDate={values.startDate}
          dueDate={values.dueDate}
          recurrence={values.recurrence}
          userReminders={values.userReminders}
          sectionId={sectionId}
          disabled={disabled}
          onChange={onChange}
        />
        <MoveSectionButton
          theme="board"
          sectionId={sectionId}
          disabled={disabled}
          onChange={(next) => onChange({ sectionId: next })}
        />
        <CardEditPaneTags
          boardId={boardId}
          selectedTags={values.tags}
          readonly={disabled}
          onChange={(tags) => onChange({ tags })}
        />
      </div>
      <CreateFormNotes value={description} disabled={disabled} onChange={onDescriptionChange} />
    </>
  );
}
