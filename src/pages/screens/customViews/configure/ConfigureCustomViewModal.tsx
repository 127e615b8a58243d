/*
 * Lets the user choose a kind of view, its sources and the setting that belongs to the kind. All
 * choices are in one form state, which starts from the initial metadata and is changed by merging
 * partial updates from the pickers. Each render turns that state into parameters, or null while
 * something is missing, and passes them to the caller's footer, which decides what to do with
 * them. The form itself stores nothing.
 */
import { pickBy } from 'es-toolkit';
import { type ReactNode, useRef, useState } from 'react';
import { EMPTY } from '../../../../base/EMPTY';
import { type I18nFormats, useI18n } from '../../../../i18n/useI18n';
import { CustomViewType } from '../../../../model/enums/CustomViewType';
import { WorkspaceTypeT } from '../../../../model/enums/WorkspaceTypeT';
import { Positioning2 } from '../../../../model/positions/Positioning2';
import { filterActiveBoards } from '../../../data/boards/activeBoards';
import type { CustomViewMetadata, TaskGrouping } from '../../../data/customViews/CustomViewMetadata';
import { useSyncQueryAll } from '../../../data/store/useSyncQueryAll';
import { useSyncSpaces } from '../../../data/workspaces/useSyncSpaces';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { CardModalContent } from '../../../kit/modals/CardModalContent';
import { CardModalContentBody } from '../../../kit/modals/CardModalContentBody';
import { CardModalContentHeader } from '../../../kit/modals/CardModalContentHeader';
import { CUSTOM_VIEW_KINDS } from '../customViewKinds';
import { getCustomViewDurationIntlKey } from './customViewLabels';
import { DropDown } from './DropDown';
import { DurationPicker } from './DurationPicker';
import { type CustomViewSources, SourcePicker, type SourceSpace } from './SourcePicker';
import { TaskGroupingPicker } from './TaskGroupingPicker';
import { TimeTrackerPicker } from './TimeTrackerPicker';
import './ConfigureCustomViewModal.css';

/** What a new view consists of. */
export interface CustomViewParams {
  /**
   * Derived from the kind, or from the duration for a view by due date; the form has no field for
   * it.
   */
  readonly name: string;
  readonly spaceId: string;
  readonly metadata: CustomViewMetadata & Readonly<Record<string, unknown>>;
}

interface ConfigureCustomViewProps {
  /** If set, only this workspace is offered. */
  initialSpaceId?: string | undefined;
  /**
   * The settings that the form starts with. Without them no kind is selected.
   */
  initialMetadata?: CustomViewMetadata | null | undefined;
  /** Renders the dialog's button. `params` is null while the form is incomplete. */
  renderFooter: (params: CustomViewParams | null) => ReactNode;
}

interface ConfigureCustomViewModalProps extends ConfigureCustomViewProps {
  isVisible: boolean;
  onClose: () => void;
}

/** The form that creates and edits custom views. */
export function ConfigureCustomViewModal({ isVisible, onClose, ...props }: ConfigureCustomViewModalProps) {
  // The form is passed as a function, so its element is not created until the modal calls it.
  return (
    <BackdropCardModal isVisible={isVisible} onClose={onClose}>
      {() => <ConfigureCustomViewForm {...props} />}
    </BackdropCardModal>
  );
}

/**
 * The sources are top-level fields, so the whole form can serve as the value of SourcePicker, and
 * what the picker reports can be merged like any other change.
 */
interface Form extends CustomViewSources, Pick<CustomViewMetadata, 'duration' | 'timeTracker'> {
  readonly type: CustomViewType | undefined;
  readonly taskGrouping?: TaskGrouping | undefined;
}

const EMPTY_FORM: Form = { type: undefined, spaceId: undefined, boardsIds: EMPTY, sectionsIds: EMPTY };

/**
 * Without metadata, no kind is selected and both lists are empty, but a given workspace is already
 * filled in.
 */
function createForm(spaceId: string | undefined, metadata: CustomViewMetadata | null | undefined): Form {
  const {
    type,
    boardsIds = EMPTY,
    sectionsIds = EMPTY,
    duration,
    taskGrouping,
    timeTracker,
  } = metadata ?? {};
  // A grouping or time tracker is taken over only for the kind that uses it. Otherwise a leftover
  // would end up in the metadata again, as createParams copies every setting that is defined.
  return {
    type,
    spaceId,
    boardsIds,
    // For the other types, these are the IDs of the columns.
    sectionsIds: type === CustomViewType.BOARDS_AND_SECTIONS ? sectionsIds : EMPTY,
    duration,
    taskGrouping: type === CustomViewType.COMPLETED_TASKS ? taskGrouping : undefined,
    timeTracker: type === CustomViewType.TIME_TRACKING ? timeTracker : undefined,
  };
}

function ConfigureCustomViewForm({
  initialSpaceId,
  initialMetadata,
  renderFooter,
}: ConfigureCustomViewProps) {
  const texts = useI18n();
  const { formatMessage } = texts;
  // The initial values are read on the first render only; changing those props later does not
  // reset the form.
  const [form, setForm] = useState(() => createForm(initialSpaceId, initialMetadata));
  // Merges into the current state instead of the rendered one, so two changes in a row don't undo
  // each other.
  const change = (changes: Partial<Form>) => setForm((current) => ({ ...current, ...changes }));
  const spaces = useSourceSpaces(initialSpaceId);
  const { type } = form;
  // Null until a kind is chosen, because the settings are not rendered before that. This is why
  // the scrolling below waits for a frame and tolerates a missing element.
  const settings = useRef<HTMLDivElement>(null);
  const chooseKind = (kind: CustomViewType) => {
    // Starts over from the empty form, so sources and settings of the previous kind are dropped,
    // also when the same kind is pressed again.
    setForm({ ...EMPTY_FORM, type: kind });
    // In a low window, the settings of a kind lie below the visible part of the dialog.
    requestAnimationFrame(() => settings.current?.scrollIntoView({ block: 'nearest' }));
  };
  return (
    <CardModalContent>
      <div className="ConfigureCustomViewModal">
        <CardModalContentHeader>
          {formatMessage('AppSidebarCreateCustomViewModal.title')}
        </CardModalContentHeader>
        <CardModalContentBody>
          <div className="ConfigureCustomViewModal__kinds">
            {CUSTOM_VIEW_KINDS.map(({ type: kind, Icon, title, description }) => (
              <button
                key={kind}
                type="button"
                className="ConfigureCustomViewModal__kind"
                aria-pressed={kind === type}
                onClick={() => chooseKind(kind)}
              >
                <Icon aria-hidden />
                <span>
                  <strong>{formatMessage(title)}</strong>
                  <span>{formatMessage(description)}</span>
                </span>
              </button>
            ))}
          </div>
          {type && (
            <div ref={settings} className="ConfigureCustomViewModal__settings">
              <DropDown
                label={formatMessage('AppSidebarCreateCustomViewModal.dropDown.sources.label')}
                text={describeSources(form, spaces, formatMessage)}
              >
                {() => (
                  <SourcePicker
                    spaces={spaces}
                    shouldSelectSections={type === CustomViewType.BOARDS_AND_SECTIONS}
                    value={form}
                    onChange={change}
                  />
                )}
              </DropDown>
              <KindSettings form={form} onChange={change} />
            </div>
          )}
        </CardModalContentBody>
        <footer className="ConfigureCustomViewModal__foot u-sticky-buttons">
          {renderFooter(createParams(form, texts))}
        </footer>
      </div>
    </CardModalContent>
  );
}

/** The field that only some kinds of view have. */
function KindSettings({ form, onChange }: { form: Form; onChange: (changes: Partial<Form>) => void }) {
  const { type, duration, taskGrouping, timeTracker } = form;
  // Used by two of the cases, but fetched before the switch because a hook has to be called on
  // every render.
  const timeframeLabel = useI18n().formatMessage(
    'AppSidebarCreateCustomViewModal.dropDown.taskGrouping.label',
  );
  switch (type) {
    case CustomViewType.DUE_DATE:
      return (
        <DurationPicker selectedDuration={duration} onChange={(value) => onChange({ duration: value })} />
      );
    // Choosing another period keeps the predicate of an existing grouping; a new one gets 'time'.
    case CustomViewType.COMPLETED_TASKS:
      return (
        <TaskGroupingPicker
          label={timeframeLabel}
          period={taskGrouping?.period}
          onChange={(period) =>
            onChange({ taskGrouping: { period, predicate: taskGrouping?.predicate ?? 'time' } })
          }
        />
      );
    // The picker's fields are spread last, so they win over the predicate set before them.
    case CustomViewType.TIME_TRACKING:
      return (
        <TimeTrackerPicker
          label={timeframeLabel}
          config={timeTracker}
          onChange={(period) =>
            onChange({ timeTracker: { predicate: timeTracker?.predicate ?? 'PEOPLE', ...period } })
          }
        />
      );
    default:
      return null;
  }
}

/** Returns the workspaces whose boards a view can cover. */
function useSourceSpaces(onlySpaceId: string | undefined): SourceSpace[] {
  const spaces = useSyncSpaces();
  const boards = [...filterActiveBoards(spaces, useSyncQueryAll('board')).values()];
  // An ID that is not among the workspaces gives undefined, and then the full list is offered, as
  // without an ID.
  const only = onlySpaceId === undefined ? undefined : spaces.get(onlySpaceId);
  // Family workspaces are left out of the full list only; one that is asked for by ID is offered
  // whatever its type.
  const offered = only
    ? [only]
    : [...spaces.values()].filter(({ spaceType }) => spaceType !== WorkspaceTypeT.Family);
  // sort() works in place, but on the new array from filter(), so the shared list of boards keeps
  // its order.
  return offered.map((space) => ({
    space,
    boards: boards.filter(({ spaceId }) => spaceId === space.id).sort(Positioning2.comparePositionProperty),
  }));
}

/**
 * Sums up the chosen sources for the closed drop-down. The checks go from the special to the
 * general: nothing chosen, sections, one board, all boards, several boards.
 */
function describeSources(
  { spaceId, boardsIds, sectionsIds }: Form,
  spaces: readonly SourceSpace[],
  formatMessage: I18nFormats['formatMessage'],
): string {
  const source = spaces.find(({ space }) => space.id === spaceId);
  const PREFIX = 'AppSidebarCreateCustomViewModal.dropDown.sources.option';
  if (!source || boardsIds.length === 0) return formatMessage(`${PREFIX}.none`);
  const spaceName = source.space.name;
  // Chosen sections come before the boards, so the text names the workspace but none of the
  // boards.
  if (sectionsIds.length > 0) return formatMessage(`${PREFIX}.sections`, { spaceName });
  // Only boards that are still offered count. If a and b are chosen but b is no longer active, the
  // text is that of the single board a; if neither is left, it is that of an empty choice.
  const [board, ...others] = source.boards.filter(({ id }) => boardsIds.includes(id));
  if (!board) return formatMessage(`${PREFIX}.none`);
  if (others.length === 0) {
    const boardName = board.emoji ? `${board.emoji} ${board.name}` : board.name;
    return formatMessage(`${PREFIX}.singleBoard`, { boardName, spaceName });
  }
  // `others` lacks the first board, hence the 1: with three boards in the workspace, choosing
  // three gives 2 + 1 = 3 and the text for all, choosing two the text for several. A workspace's
  // only board was handled above as a single one.
  const isAll = others.length + 1 === source.boards.length;
  return formatMessage(isAll ? `${PREFIX}.allBoards` : `${PREFIX}.multipleBoards`, { spaceName });
}

/** Returns null while the form is incomplete. */
function createParams(form: Form, { formatMessage }: I18nFormats): CustomViewParams | null {
  // The type and workspace are taken out, so `settings` holds just what goes into the metadata
  // beside the type.
  const { type, spaceId, ...settings } = form;
  const kind = CUSTOM_VIEW_KINDS.find((candidate) => candidate.type === type);
  // Every kind needs a workspace and at least one board. Before a kind is chosen, the type is
  // undefined and matches no entry.
  if (!kind || spaceId === undefined || form.boardsIds.length === 0) return null;
  if (type === CustomViewType.DUE_DATE && !form.duration) return null;
  // A grouping alone is not enough, since its period may still be missing.
  if (type === CustomViewType.COMPLETED_TASKS && !form.taskGrouping?.period) return null;
  if (type === CustomViewType.TIME_TRACKING && !form.timeTracker) return null;
  // Worked out for every kind, but only a view by due date takes its name from it.
  const duration = getCustomViewDurationIntlKey(form.duration);
  const name =
    type === CustomViewType.DUE_DATE
      ? formatMessage(duration.id, duration.values ?? {})
      : formatMessage(kind.title);
  // Settings that are undefined are left out instead of being stored as empty keys, while empty
  // lists stay: boardsIds ['a'], sectionsIds [] and an undefined duration give metadata with the
  // type and the two lists.
  return { name, spaceId, metadata: { type, ...pickBy(settings, (value) => value !== undefined) } };
}
