/*
 * Keeps a working copy of the labels, the selection and the form's draft in component state, so
 * nothing leaves the picker until `save` passes the whole result to `onSaveClick`. The list tab
 * toggles rows or opens the form on a draft. `saveEdited` and `deleteEdited` put the outcome back
 * into `labels` and return to the list by setting the draft to null. Deleted labels stay in the
 * array with a flag, so they are still part of what is handed over. In the form-only layout there
 * is no list, and saving the form saves everything at once.
 */
import { Plus } from 'lucide-react';
import { useState } from 'react';
import { isBlankString } from '../../../base/isBlankString';
import { useI18n } from '../../../i18n/useI18n';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useKeptState } from '../../data/settings/useKeptState';
import { ConfirmDialogButton } from '../../kit/buttons/ConfirmDialogButton';
import { IconButton } from '../../kit/buttons/IconButton';
import { CardMenu } from '../../kit/menus/cardMenu/CardMenu';
import { CardMenuHeaderAccessoryButton } from '../../kit/menus/cardMenu/CardMenuHeaderAccessoryButton';
import {
  CardMenuBodyTab,
  CardMenuButtonsBarFooterTab,
  CardMenuHeaderTab,
  CardMenuTab,
} from '../../kit/menus/cardMenu/CardMenuTab';
import { CardModalContent } from '../../kit/modals/CardModalContent';
import { CardModalContentHeader } from '../../kit/modals/CardModalContentHeader';
import { useClickBeside } from '../../kit/overlays/ClickBesideContext';
import { classNames } from '../../kit/utils/classNames';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import { searchByName } from '../../kit/utils/searchByName';
import {
  createEmptyNewLabelModelView,
  isDuplicateLabel,
  type LabelModelView,
  type LabelUpdate,
  mapLabelModelView,
  toLabelUpdate,
} from './LabelModelView';
import { LabelUpdateErrorModal } from './LabelUpdateErrorModal';
import { TaskLabelsTooltipEditBody } from './TaskLabelsTooltipEditBody';
import { TaskLabelsTooltipLabelsBody } from './TaskLabelsTooltipLabelsBody';
import './TaskLabelsTooltipContent.css';

export interface TaskLabelsResult {
  /** All labels, including unchanged ones. `getChangedLabels` selects those that must be saved. */
  labelsUpdates: LabelUpdate[];
  /**
   * IDs of the selected labels, in the order of the label array and not in the order of the
   * clicks. A mixed label that is still selected is listed here as well, so check
   * `mixedSelectionLabels` before adding an ID to every task.
   */
  taskLabels: string[];
  /** Selected labels that only some of the tasks have; each task keeps its current state for these. */
  mixedSelectionLabels: ReadonlySet<string>;
}

/**
 * The `initial…` props are read on the first render only. Later values don't reach the picker
 * unless it is mounted again.
 */
export interface TaskLabelsTooltipContentProps {
  initialLabels: readonly LabelUpdate[];
  initialTaskLabelsIds: Iterable<string>;
  /** When editing several tasks, the labels that only some of them have. */
  initialMixedSelectionLabels?: Iterable<string> | undefined;
  /** "LABEL_EDIT_OR_CREATION" shows only the form for creating a label, for use in a card dialog. */
  initialTab?: 'LIST' | 'LABEL_EDIT_OR_CREATION' | undefined;
  /**
   * If false, the buttons for creating and editing are left out, but labels can still be selected.
   */
  isEditable?: boolean | undefined;
  shouldDisallowSelection?: boolean | undefined;
  /** Makes the picker fill its window instead of using a fixed size. */
  isSeparateWindow?: boolean | undefined;
  /**
   * Also called for a click beside the picker if there are changes, not just for the save button.
   */
  onSaveClick: (result: TaskLabelsResult) => void;
  onCancelClick: () => void;
}

/**
 * IDs, not texts: `renderButton` translates them. The click handler treats every ID but "save" as
 * cancelling, so another button needs its own branch there.
 */
const LIST_BUTTONS = ['cancel', 'save'];
/**
 * Serves as the list of buttons and as the list of disabled ones, which turns off the whole
 * footer.
 */
const EDIT_BUTTONS = ['delete'];

/** Selects, creates, edits and deletes labels in local state, and passes all changes to `onSaveClick`. */
export function TaskLabelsTooltipContent({
  initialLabels,
  initialTaskLabelsIds,
  initialMixedSelectionLabels = [],
  initialTab = 'LIST',
  isEditable = true,
  shouldDisallowSelection = false,
  isSeparateWindow = false,
  onSaveClick,
  onCancelClick,
}: TaskLabelsTooltipContentProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  // Fixed at the first render, because the draft below is set up to match it. Switching later
  // could leave the form without a draft.
  const [isFormOnly] = useState(initialTab === 'LABEL_EDIT_OR_CREATION');
  // Copied into a set once, since an iterable may be readable only once and the IDs are needed
  // twice: for the initial views and for the counts in `save`.
  const [initialIds] = useState(() => new Set(initialTaskLabelsIds));
  const [initialViews] = useState(() => initialLabels.map((label) => mapLabelModelView(label, initialIds)));
  // Must start as the very same array as `initialViews`, because `isChanged` compares the two by
  // identity.
  const [labels, setLabels] = useState(initialViews);
  // IDs only leave this set. Clicking a selected mixed label once deselects it for all tasks, and
  // clicking it again selects it for all; the mixed state doesn't come back.
  const [mixedIds, setMixedIds] = useState<ReadonlySet<string>>(() => new Set(initialMixedSelectionLabels));
  // Null while the list is shown, otherwise the draft in the form. Typing replaces the draft and
  // leaves `labels` alone, so going back discards it by setting null.
  const [edited, setEdited] = useKeptState(isFormOnly ? 'new tag' : undefined, () =>
    isFormOnly ? createEmptyNewLabelModelView() : null,
  );
  // Held here and not in the list, because the form for a new label takes over the text and the
  // footer's save button checks it.
  const [query, setQuery] = useState('');
  const [isDuplicateShown, setIsDuplicateShown] = useState(false);

  // Takes the views as an argument because the form-only layout saves an array that was never put
  // into state.
  const save = (views: readonly LabelModelView[]) => {
    const taskLabels = views.filter(({ isSelected }) => isSelected).map(({ id }) => id);
    // If the tasks began with a, b and c, and a, b, d and e are now selected, two are kept. The
    // event then reports 4 selected, 4 - 2 = 2 added and 3 - 2 = 1 removed.
    const keptCount = taskLabels.filter((id) => initialIds.has(id)).length;
    analytics?.track('tag_screen_save_tapped', {
      extra_double1: taskLabels.length,
      extra_double2: taskLabels.length - keptCount,
      extra_double3: initialIds.size - keptCount,
    });
    onSaveClick({ labelsUpdates: views.map(toLabelUpdate), taskLabels, mixedSelectionLabels: mixedIds });
  };
  // Every change sets a new array, so this turns true with the first one and stays so: selecting a
  // label and deselecting it again still counts as a change.
  const isChanged = labels !== initialViews;
  // A click beside the picker saves changes made in the list. With the form open, or with nothing
  // changed, it cancels.
  useClickBeside(isChanged && !edited ? () => save(labels) : onCancelClick);
  /** Selecting, deselecting or deleting a label applies to all tasks, so the label is no longer mixed. */
  const changeForAllTasks = (id: string, change: Partial<LabelModelView>) => {
    // Builds on the labels of the current render, so call this once per event; a second call would
    // overwrite the first.
    setLabels(labels.map((label) => (label.id === id ? { ...label, ...change } : label)));
    setMixedIds(new Set([...mixedIds].filter((mixedId) => mixedId !== id)));
  };
  const edit = (label: LabelModelView, eventName: string) => {
    analytics?.track(eventName);
    setEdited(label);
  };
  /** Takes over the name that was searched in vain. */
  const openNewForm = () => {
    // The form takes the place of the button that was clicked.
    ignoreDoubleClick();
    const searched = query.trim();
    // The query may have matches and still be a new name. With a label "Homework", the query
    // "Home" gives the form the name "Home"; if "Home" exists too, the form starts empty. Deleted
    // labels don't block their names.
    const isFound = labels.some(({ name, isDeleted }) => !isDeleted && name === searched);
    edit({ ...createEmptyNewLabelModelView(), name: isFound ? '' : searched }, 'tag_screen_add_tapped');
    setQuery('');
  };
  const existing = labels.filter(({ isDeleted }) => !isDeleted);
  // Stricter than the check in `openNewForm`: a single partial match is enough to make this false,
  // and the footer's button then saves.
  const isNewName = query.trim() !== '' && searchByName(existing, query.trim()).length === 0;
  const saveEdited = () => {
    // Enter in the form gets here even while the save buttons are disabled, so a blank name has to
    // be stopped here too.
    if (!edited || isBlankString(edited.name)) return;
    // Compares with the working copy, so labels created since the picker opened count as well. The
    // draft is kept, and the name can be corrected after the message.
    if (isDuplicateLabel(edited, labels)) return setIsDuplicateShown(true);
    // Searches by ID because a label created in this session is in the array after its first save.
    // Editing it again then replaces it and isn't tracked as another added label.
    const index = labels.findIndex(({ id }) => id === edited.id);
    if (index === -1) analytics?.track('tag_added', { extra_str2: edited.color ?? '' });
    // Both ways make a new array. Changing `labels` in place would also alter `initialViews` and
    // hide the change from `isChanged`.
    const next = index === -1 ? [...labels, edited] : labels.with(index, edited);
    if (isFormOnly) return save(next);
    setLabels(next);
    setEdited(null);
  };
  const deleteEdited = () => {
    if (!edited) return;
    analytics?.track('tag_delete_tapped');
    // Only the draft's ID is used. A name or colour changed in the form before deleting is
    // dropped, and the stored label just gets the flag.
    changeForAllTasks(edited.id, { isDeleted: true });
    setEdited(null);
  };

  // Shared by both layouts below, since `saveEdited` can find a duplicate in either.
  const duplicateModal = (
    <LabelUpdateErrorModal isVisible={isDuplicateShown} onClose={() => setIsDuplicateShown(false)} />
  );
  if (isFormOnly && edited) {
    return (
      <CardModalContent>
        <CardModalContentHeader>{formatMessage('TaskLabelsTooltipContent.newTag')}</CardModalContentHeader>
        <div className="TaskLabelsTooltipContent__form">
          <TaskLabelsTooltipEditBody label={edited} onChange={setEdited} onSubmit={saveEdited} />
          <div className="TaskLabelsTooltipContent__save">
            <ConfirmDialogButton theme="primary" disabled={isBlankString(edited.name)} onClick={saveEdited}>
              {formatMessage('_.buttons.save')}
            </ConfirmDialogButton>
          </div>
        </div>
        {duplicateModal}
      </CardModalContent>
    );
  }
  return (
    <div
      className={classNames(
        'TaskLabelsTooltipContent',
        isSeparateWindow && 'TaskLabelsTooltipContent--isSeparateWindow',
      )}
    >
      <CardMenu active={edited ? 'edit' : 'list'} isStandaloneWindow={isSeparateWindow}>
        <CardMenuTab label="list">
          <CardMenuHeaderTab
            title={formatMessage('TaskLabelsTooltipContent.header.title')}
            accessory={
              isEditable && (
                <IconButton aria-label={formatMessage('_.tags.newTag')} onClick={openNewForm}>
                  <Plus aria-hidden />
                </IconButton>
              )
            }
          />
          <CardMenuBodyTab
            render={() => (
              <TaskLabelsTooltipLabelsBody
                labels={labels}
                query={query}
                onQueryChange={setQuery}
                mixedIds={mixedIds}
                isChanged={isChanged}
                onToggle={
                  shouldDisallowSelection
                    ? undefined
                    : ({ id, isSelected }) => changeForAllTasks(id, { isSelected: !isSelected })
                }
                onEdit={isEditable ? (label) => edit(label, 'tag_screen_edit_tapped') : undefined}
                onCreate={isEditable ? openNewForm : undefined}
                onDone={() => save(labels)}
              />
            )}
          />
          <CardMenuButtonsBarFooterTab
            options={LIST_BUTTONS}
            renderButton={(id) => formatMessage(id === 'save' ? '_.buttons.save' : '_.buttons.cancel')}
            onClick={(id) => {
              // Cancelling here drops the changes made in the list, unlike a click beside the
              // picker.
              if (id !== 'save') return onCancelClick();
              // Like Enter, it leads on with a name that was searched in vain.
              if (isNewName && isEditable) openNewForm();
              else save(labels);
            }}
          />
        </CardMenuTab>
        {edited ? (
          <CardMenuTab label="edit">
            <CardMenuHeaderTab
              title={formatMessage(
                edited.isNew ? 'TaskLabelsTooltipContent.newTag' : 'TaskLabelsTooltipContent.title.edit',
              )}
              type="BACK"
              onClick={() => setEdited(null)}
              accessory={
                <CardMenuHeaderAccessoryButton disabled={isBlankString(edited.name)} onClick={saveEdited}>
                  {formatMessage('_.buttons.save')}
                </CardMenuHeaderAccessoryButton>
              }
            />
            <CardMenuBodyTab
              render={() => (
                <TaskLabelsTooltipEditBody label={edited} onChange={setEdited} onSubmit={saveEdited} />
              )}
            />
            {!edited.isNew && (
              <CardMenuButtonsBarFooterTab
                options={EDIT_BUTTONS}
                dangerId="delete"
                disabledOptions={labels.length <= 1 ? EDIT_BUTTONS : undefined}
                renderButton={() => formatMessage('TaskLabelsTooltipContent.deleteButton.text')}
                onClick={deleteEdited}
              />
            )}
          </CardMenuTab>
        ) : (
          // The tab must stay in the tree while it slides out.
          <CardMenuTab label="edit" />
        )}
      </CardMenu>
      {duplicateModal}
    </div>
  );
}
