/*
 * Lists the boards of each space, and lets the user tick whole boards or, if shouldSelectSections
 * is set, single sections. The selection belongs to the parent: clicks build new ID lists, which
 * `change` sends up together with the space they belong to. In section mode `changeSections` comes
 * first and derives the boards from the chosen sections, so both lists stay in step. Once a space
 * has a choice, the other spaces are inert until that choice is emptied.
 */
import { difference, union } from 'es-toolkit';
import { useAtomValue } from 'jotai';
import { Check, ChevronRight, Users } from 'lucide-react';
import { useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { sectionSelectors } from '../../../data/sections/sectionSelectors';
import { ButtonInlineText } from '../../../kit/buttons/ButtonInlineText';
import { DropdownMenuItem } from '../../../kit/menus/dropdown/DropdownMenuItem';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import { BoardEmoji } from '../../../widgets/boardIcon/BoardName';
import './SourcePicker.css';

/** What a view covers. All boards are of one workspace. */
export interface CustomViewSources {
  /**
   * Undefined while no board is chosen, which keeps all spaces usable.
   */
  readonly spaceId: string | undefined;
  readonly boardsIds: readonly string[];
  /**
   * Emptied by each change made in board mode.
   */
  readonly sectionsIds: readonly string[];
}

export interface SourceSpace {
  readonly space: SpaceRecord;
  /** In display order. */
  readonly boards: readonly BoardRecord[];
}

interface SourcePickerProps {
  spaces: readonly SourceSpace[];
  /** Whether the view takes single sections instead of whole boards. */
  shouldSelectSections: boolean;
  value: CustomViewSources;
  onChange: (value: CustomViewSources) => void;
}

/** Adds the IDs that are missing or, if none is, removes them all. */
function toggleAll(chosen: readonly string[], ids: readonly string[]): readonly string[] {
  // `union` drops duplicates, so the length grows exactly when some ID was missing. This relies on
  // `chosen` having no duplicates itself.
  const added = union([...chosen], [...ids]);
  // With ids [a, b], chosen [a] becomes [a, b] because 2 > 1. A second call finds 2 > 2 false and
  // removes both, giving []. IDs outside `ids` stay in either case.
  return added.length > chosen.length ? added : difference([...chosen], [...ids]);
}

function toggle(chosen: readonly string[], id: string): readonly string[] {
  // Returns a new array and leaves `chosen` untouched, as it comes from the parent's value. An
  // added ID goes to the end.
  return chosen.includes(id) ? chosen.filter((other) => other !== id) : [...chosen, id];
}

/**
 * Purely visual and hidden from assistive technology. In the rows for whole boards and for
 * sections, aria-pressed carries the state instead.
 */
function ChosenIcon({ isPartial = false }: { isPartial?: boolean }) {
  return (
    <Check className="SourcePicker__chosen u-small-icon" data-partial={isPartial || undefined} aria-hidden />
  );
}

/** Chooses the boards, or the sections, that a view covers. */
export function SourcePicker(props: SourcePickerProps) {
  // The spread of `source` supplies `space` and `boards`, while the shared value and onChange go
  // to each space unchanged.
  return props.spaces.map((source) => <SpaceSourcePicker key={source.space.id} {...props} {...source} />);
}

function SpaceSourcePicker({
  space,
  boards,
  shouldSelectSections,
  value,
  onChange,
}: SourcePickerProps & SourceSpace) {
  const { allMap: sections } = useAtomValue(sectionSelectors.groupedByBoardId);
  const hint = useI18n().formatMessage('_.sidebar.hint.spaces');
  // One ID rather than a set, so opening a board folds the one that was open in this space. Each
  // space has its own state.
  const [openBoardId, setOpenBoardId] = useState<string | null>(null);
  // Keeps the selection within one workspace. Deselecting the last board resets spaceId to
  // undefined in `change`, which enables the other spaces again.
  const isDisabled = value.spaceId !== undefined && value.spaceId !== space.id;
  // A board without an entry in the map gives an empty list, so it never counts as covered in
  // section mode.
  const getSectionIds = (boardId: string) => (sections.get(boardId) ?? []).map(({ id }) => id);

  const change = (boardsIds: readonly string[], sectionsIds: readonly string[]) =>
    onChange({ spaceId: boardsIds.length > 0 ? space.id : undefined, boardsIds, sectionsIds });
  /** A board is covered while any of its sections is. */
  const changeSections = (sectionsIds: readonly string[]) => {
    // Tests against the new section IDs, not those in `value`, which still holds the selection
    // from before the click.
    const isCovered = (id: string) => getSectionIds(id).some((sectionId) => sectionsIds.includes(sectionId));
    const covered = boards.map(({ id }) => id).filter(isCovered);
    // Boards that remain covered keep their earlier order, and newly covered ones follow. With
    // boardsIds [B], ticking a section of A makes `covered` [A, B] and the result [B, A].
    // Unticking B's last section then leaves [A].
    change(union(value.boardsIds.filter(isCovered), covered), sectionsIds);
  };

  const boardIds = boards.map(({ id }) => id);
  const toggleBoards = () =>
    shouldSelectSections
      ? changeSections(toggleAll(value.sectionsIds, boardIds.flatMap(getSectionIds)))
      : change(toggleAll(value.boardsIds, boardIds), []);
  // Decides the button's wording and matches what toggleAll will do: it removes the IDs just when
  // all of them are already chosen.
  const isAllChosen = shouldSelectSections
    ? boardIds.flatMap(getSectionIds).every((id) => value.sectionsIds.includes(id))
    : boardIds.every((id) => value.boardsIds.includes(id));

  return (
    <section className="SpaceSourcePicker" inert={isDisabled}>
      <header className="SpaceSourcePicker__head">
        <h3 className="u-cut" data-private="lipsum">
          {space.name}
        </h3>
        <TooltipSmallInfo text={hint} delay={150} className="SpaceSourcePicker__hint">
          <Users className="u-small-icon" role="img" aria-label={hint} />
        </TooltipSmallInfo>
        {boards.length > 0 && (
          <ButtonInlineText onClick={toggleBoards}>
            <FormattedMessage id={isAllChosen ? '_.buttons.deselect-all' : '_.buttons.select-all'} />
          </ButtonInlineText>
        )}
      </header>
      {boards.map((board) => {
        // Whole-board mode: the row itself is the toggle, and passing [] discards section IDs.
        if (!shouldSelectSections) {
          const isChosen = value.boardsIds.includes(board.id);
          return (
            <DropdownMenuItem
              key={board.id}
              icon={<BoardEmoji board={board} />}
              accessory={isChosen && <ChosenIcon />}
              aria-pressed={isChosen}
              onClick={() => change(toggle(value.boardsIds, board.id), [])}
            >
              <bdi data-private="lipsum">{board.name}</bdi>
            </DropdownMenuItem>
          );
        }
        // Section mode: a click on the board's row folds or unfolds it, and the choice is made in
        // the rows below it.
        return (
          <SpaceSourcePickerBoard
            key={board.id}
            board={board}
            sections={sections.get(board.id) ?? []}
            chosenIds={value.sectionsIds}
            isOpen={openBoardId === board.id}
            onToggleOpen={() => setOpenBoardId(openBoardId === board.id ? null : board.id)}
            onChange={changeSections}
          />
        );
      })}
    </section>
  );
}

interface SpaceSourcePickerBoardProps {
  board: BoardRecord;
  sections: readonly { readonly id: string; readonly name: string }[];
  /** The chosen sections of all boards. */
  chosenIds: readonly string[];
  /**
   * Held by the parent, which lets it keep at most one board of the space open.
   */
  isOpen: boolean;
  onToggleOpen: () => void;
  onChange: (chosenIds: readonly string[]) => void;
}

/** A board that unfolds to show its sections. */
function SpaceSourcePickerBoard({
  board,
  sections,
  chosenIds,
  isOpen,
  onToggleOpen,
  onChange,
}: SpaceSourcePickerBoardProps) {
  // Limits the count and the select-all button to this board, as chosenIds also contains sections
  // of other boards.
  const ids = sections.map(({ id }) => id);
  const chosenCount = ids.filter((id) => chosenIds.includes(id)).length;
  // Also true for a board without sections (0 equals 0), but the check mark needs a count above 0
  // and the button needs a section, so neither appears then. With 2 of 3 sections chosen it is
  // false and the mark is partial.
  const isAllChosen = chosenCount === ids.length;
  return (
    <>
      <DropdownMenuItem
        icon={<BoardEmoji board={board} />}
        aria-expanded={isOpen}
        onClick={onToggleOpen}
        accessory={
          <span className="SpaceSourcePicker__state" data-open={isOpen || undefined}>
            {chosenCount > 0 && <ChosenIcon isPartial={!isAllChosen} />}
            <ChevronRight className="rtl-mirror-icon u-small-icon" aria-hidden />
          </span>
        }
      >
        <bdi data-private="lipsum">{board.name}</bdi>
      </DropdownMenuItem>
      {isOpen && (
        <div className="SpaceSourcePicker__sections">
          {sections.length > 0 && (
            <ButtonInlineText onClick={() => onChange(toggleAll(chosenIds, ids))}>
              <FormattedMessage id={isAllChosen ? '_.buttons.deselect-all' : '_.buttons.select-all'} />
            </ButtonInlineText>
          )}
          {sections.map(({ id, name }) => (
            <DropdownMenuItem
              key={id}
              accessory={chosenIds.includes(id) && <ChosenIcon />}
              aria-pressed={chosenIds.includes(id)}
              onClick={() => onChange(toggle(chosenIds, id))}
            >
              <bdi data-private="lipsum">{name}</bdi>
            </DropdownMenuItem>
          ))}
        </div>
      )}
    </>
  );
}
