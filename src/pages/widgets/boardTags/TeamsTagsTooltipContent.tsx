import { Plus } from 'lucide-react';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { LABEL_COLORS } from '../../../model/config/LABEL_COLORS';
import { TAG_NAME_MAX_LENGTH } from '../../../model/config/limits';
import { captureException } from '../../../model/utils/captureException';
import { isConnectionError, RequestErrorMessage } from '../../data/rest/RequestErrorMessage';
import { useSubmitOnLeave } from '../../data/store/useSubmitOnLeave';
import { useSyncSaveText } from '../../data/store/useSyncSaveText';
import { type IdSelection, mergeSelection } from '../../data/updates/IdSelection';
import { isTagNameValid } from '../../data/updates/nameRules';
import { IconButton } from '../../kit/buttons/IconButton';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { CardMenu } from '../../kit/menus/cardMenu/CardMenu';
import {
  CardMenuBodyTab,
  CardMenuButtonsBarFooterTab,
  CardMenuHeaderTab,
  CardMenuTab,
} from '../../kit/menus/cardMenu/CardMenuTab';
import { useIsBackdropModalOpen } from '../../kit/modals/BackdropModalContext';
import { ConfirmModal } from '../../kit/modals/ConfirmModal';
import { useClickBeside } from '../../kit/overlays/ClickBesideContext';
import { preventParentDrag } from '../../kit/overlays/preventParentDrag';
import { SideSpinner } from '../../kit/placeholders/SideSpinner';
import { errorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import { searchByName } from '../../kit/utils/searchByName';
import { TaskLabelsTooltipEditBody } from '../labels/TaskLabelsTooltipEditBody';
import { TeamsTagsTooltipList } from './TeamsTagsTooltipList';
import { type BoardTag, deselectTag, toggleTag } from './tagSelection';
import './TeamsTagsTooltipContent.css';

type TagValues = Pick<BoardTag, 'name' | 'color'>;

interface TagForm extends TagValues {
  /** Undefined for a new tag. */
  id?: string;
  /** When the service had stored the name that the user began to edit. */
  updateTime?: number;
}

/** These change the board's tags immediately, whether or not the selection is saved afterwards. */
export interface TagOperations {
  /** Returns the ID of the new tag. */
  createTag: (values: TagValues) => string;
  setTagColor: (id: string, color: string) => void;
  deleteTag: (id: string) => unknown;
}

export interface TeamsTagsTooltipContentProps extends TagOperations {
  possibleTags: readonly BoardTag[];
  selectedTagsIds?: Iterable<string> | undefined;
  /** When editing several cards, the tags that only some of them have. */
  partiallySelectedTagsIds?: Iterable<string> | undefined;
  shouldDisallowSelection?: boolean | undefined;
  readonly?: boolean | undefined;
  alternateListTitle?: ReactNode;
  /** Called by the save button, which doesn't call `onClose`. */
  onSelectedTagsIdsChange?:
    | ((selected: ReadonlySet<string>, partial: ReadonlySet<string>) => void)
    | undefined;
  onClose: () => void;
}

const BUTTON_TEXTS = {
  cancel: '_.buttons.cancel',
  close: '_.buttons.close',
  delete: '_.buttons.delete',
  save: '_.buttons.save',
} as const;

/** Selects a card's tags, and creates, edits and deletes the tags of its board. `TagsDialog` shows it. */
export function TeamsTagsTooltipContent({
  possibleTags,
  selectedTagsIds,
  partiallySelectedTagsIds,
  shouldDisallowSelection = false,
  readonly = false,
  alternateListTitle,
  createTag,
  setTagColor,
  deleteTag,
  onSelectedTagsIdsChange,
  onClose,
}: TeamsTagsTooltipContentProps) {
  const { formatMessage } = useI18n();
  const toasts = useMiniToastNotifications();
  const stored = { selected: new Set(selectedTagsIds), partial: new Set(partiallySelectedTagsIds) };
  // Each tag follows the props until the user changes it.
  const [edit, setEdit] = useState<{ initial: IdSelection; chosen: IdSelection } | null>(null);
  const selection = edit ? mergeSelection(edit.chosen, edit.initial, stored) : stored;
  const select = (chosen: IdSelection) => setEdit({ initial: stored, chosen });
  const save = () => onSelectedTagsIdsChange?.(selection.selected, selection.partial);
  const [form, setForm] = useState<TagForm | null>(null);
  useClickBeside(edit && !form ? save : onClose);
  const [query, setQuery] = useState('');
  const editedTag = possibleTags.find(({ id }) => id === form?.id);
  const saveText = useSyncSaveText('tag', form?.id ?? '');
  const deletedId = useRef<string>(undefined);
  const [isConfirming, setIsConfirming] = useState(false);
  const [isDeleting, setIsDeleting] = useState(false);
  const isSelectable = !readonly && !shouldDisallowSelection;
  const isFormValid = !!form && isTagNameValid(form.name.trim());

  /** Saves the name also after the tag has left the store. */
  const saveName = ({ id, name, updateTime = 0 }: TagForm) => {
    if (id === deletedId.current || !isTagNameValid(name.trim())) return;
    const isOutdated = editedTag && (editedTag.nameUpdateTime ?? 0) !== updateTime;
    saveText('name', name.trim(), isOutdated ? updateTime : undefined);
  };
  const saveForm = () => {
    if (!form || !isFormValid) return;
    const values = { name: form.name.trim(), color: form.color };
    if (form.id) {
      saveName(form);
      setTagColor(form.id, form.color);
    } else select(toggleTag(selection, createTag(values)));
    setForm(null);
  };
  const isDialogOpen = useIsBackdropModalOpen();
  useSubmitOnLeave(() => {
    if (!form || !isDialogOpen()) return;
    const name = form.name.trim();
    if (form.id) saveName(form);
    else if (isTagNameValid(name)) {
      createTag({ name, color: form.color });
      setForm(null);
    }
  });
  const leaveDeletedTag = useStableCallback(() => {
    if (form) saveName(form);
    setForm(null);
    setIsConfirming(false);
  });
  const isTagGone = form?.id !== undefined && !editedTag;
  useEffect(() => {
    if (isTagGone) leaveDeletedTag();
  }, [isTagGone, leaveDeletedTag]);
  const deleteEdited = async () => {
    setIsConfirming(false);
    if (!form?.id) return;
    deletedId.current = form.id;
    select(deselectTag(selection, form.id));
    setIsDeleting(true);
    try {
      await deleteTag(form.id);
    } catch (error) {
      captureException(error);
      // Offline, the tag is gone too: the next sync deletes it on the service.
      if (!isConnectionError(error)) toasts.set(errorNotification(<RequestErrorMessage error={error} />));
    }
    setIsDeleting(false);
  };
  const openForm = ({ id, name, color }: BoardTag) => {
    const updateTime = possibleTags.find((tag) => tag.id === id)?.nameUpdateTime ?? 0;
    setForm({ id, name, color, updateTime });
  };
  /** Takes over what was searched in vain, and a colour that no other tag has. */
  const openNewForm = () => {
    // The form takes the place of the button that was clicked.
    ignoreDoubleClick();
    const colors = new Set(possibleTags.map((tag) => tag.color));
    const name = possibleTags.some((tag) => tag.name === query.trim()) ? '' : query.trim();
    setForm({ name, color: LABEL_COLORS.find((color) => !colors.has(color)) ?? LABEL_COLORS[0] });
    setQuery('');
  };
  const isNewName = query.trim() !== '' && searchByName(possibleTags, query.trim()).length === 0;
  const renderButton = (id: string) => {
    const text = formatMessage(BUTTON_TEXTS[id as keyof typeof BUTTON_TEXTS]);
    return id === 'delete' ? <SideSpinner isVisible={isDeleting}>{text}</SideSpinner> : text;
  };

  return (
    <div className="TeamsTagsTooltipContent" onPointerDown={preventParentDrag}>
      <CardMenu active={form ? 'form' : 'list'}>
        <CardMenuTab label="list">
          <CardMenuHeaderTab
            title={alternateListTitle ?? formatMessage('_.tags.title')}
            accessory={
              <IconButton
                aria-label={formatMessage('_.tags.newTag')}
                disabled={readonly}
                onClick={openNewForm}
              >
                <Plus aria-hidden />
              </IconButton>
            }
          />
          <CardMenuBodyTab
            render={() => (
              <TeamsTagsTooltipList
                tags={possibleTags}
                query={query}
                onQueryChange={setQuery}
                selection={selection}
                isChanged={edit !== null}
                onToggle={isSelectable ? ({ id }) => select(toggleTag(selection, id)) : undefined}
                onEdit={readonly ? undefined : openForm}
                onCreate={readonly ? undefined : openNewForm}
                onDone={save}
              />
            )}
          />
          <CardMenuButtonsBarFooterTab
            options={isSelectable ? ['cancel', 'save'] : ['close']}
            renderButton={renderButton}
            onClick={(id) => {
              // Like Enter, it leads on with a name that was searched in vain.
              if (id === 'save') return isNewName ? openNewForm() : save();
              setEdit(null);
              onClose();
            }}
          />
        </CardMenuTab>
        {form ? (
          <CardMenuTab label="form">
            <CardMenuHeaderTab
              type="BACK"
              title={formatMessage(form.id ? '_.tags.editTag' : '_.tags.newTag')}
              onClick={() => setForm(null)}
            />
            <CardMenuBodyTab
              render={() => (
                <TaskLabelsTooltipEditBody
                  label={form}
                  maxLength={TAG_NAME_MAX_LENGTH}
                  onChange={setForm}
                  onSubmit={saveForm}
                />
              )}
            />
            <CardMenuButtonsBarFooterTab
              options={form.id ? ['delete', 'save'] : ['save']}
              dangerId="delete"
              disabledOptions={isDeleting ? ['delete', 'save'] : isFormValid ? [] : ['save']}
              renderButton={renderButton}
              onClick={(id) => (id === 'save' ? saveForm() : setIsConfirming(true))}
            />
          </CardMenuTab>
        ) : (
          // The tab must stay in the tree while it slides out.
          <CardMenuTab label="form" />
        )}
      </CardMenu>
      {/* The tag disappears from all cards of the board, and can't be restored. */}
      <ConfirmModal
        isVisible={isConfirming}
        headerElement={formatMessage('_.confirm-dialog.are-you-sure')}
        mainElement={<bdi data-private="lipsum">{editedTag?.name}</bdi>}
        declineElement={formatMessage('_.buttons.cancel')}
        acceptElement={formatMessage('_.buttons.delete')}
        onDecline={() => setIsConfirming(false)}
        onAccept={() => void deleteEdited()}
      />
    </div>
  );
}
