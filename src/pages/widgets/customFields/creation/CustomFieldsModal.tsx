/*
 * Offers the enabled field types as sample tiles, takes a name and creates the field on the board.
 * The modal owns the chosen type, the kept draft and a count of closings, while the gallery owns
 * the name and the request. Choosing a tile activates the footer. Submitting it calls create, or
 * for a dropdown first opens the options dialog, whose save calls create. The draft carries the id
 * of an unanswered request, so that a retry can address the same field instead of adding a second
 * one.
 */
import { type ComponentType, type FormEvent, type RefObject, useId, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { createGlobalModelId } from '../../../../base/createGlobalModelId';
import { useI18n } from '../../../../i18n/useI18n';
import { CustomFieldType } from '../../../../model/enums/CustomFieldType';
import { Positioning2 } from '../../../../model/positions/Positioning2';
import type { DropdownOption } from '../../../data/customFields/dropdownOptions';
import { useSyncCustomFields } from '../../../data/customFields/useSyncCustomFields';
import { useSyncShowNewCustomField } from '../../../data/customFields/useSyncShowNewCustomField';
import { isHttpError } from '../../../data/rest/createHttpError';
import { useHasSeenCustomFieldsTutorial } from '../../../data/settings/userSettingsKeys';
import { useUnsaved } from '../../../data/settings/useUnsaved';
import { useSyncContext } from '../../../data/store/SyncContext';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { TextField, type TextFieldHandle } from '../../../kit/fields/TextField';
import { usePageHide } from '../../../kit/hooks/usePageHide';
import { useUnmount } from '../../../kit/hooks/useUnmount';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { CardModalContent } from '../../../kit/modals/CardModalContent';
import { CardModalContentHeader } from '../../../kit/modals/CardModalContentHeader';
import { CARD_CLICK_IGNORE_CLASSNAME } from '../../../kit/utils/clickIgnore';
import { useTaskRouter } from '../../../navigation/routes/useTaskRouter';
import { customFieldsConfig } from '../customFieldsConfig';
import type { EditorValue, FieldEditorProps } from '../editors/FieldEditorProps';
import { useStartCustomFieldsTour } from '../tour/useStartCustomFieldsTour';
import { useReportFieldError } from '../useReportFieldError';
import { DropdownOptionsModal } from './DropdownOptionsModal';
import './CustomFieldsModal.css';

interface CustomFieldsModalProps {
  isVisible: boolean;
  boardId: string;
  onDismiss: () => void;
}

const OFFERED_TYPES = Object.values(customFieldsConfig.display).filter(({ enabled }) => enabled);

/** A field that couldn't be created yet, or that the user was describing when Velmo quit. */
interface UnsavedField {
  readonly type: CustomFieldType;
  readonly name: string;
  readonly options?: readonly DropdownOption[] | undefined;
  /** Set if the service may have created the field, although no response has arrived. */
  readonly sent?: { readonly id: string; readonly type: CustomFieldType } | undefined;
}

/** Adds a custom field to a board: the user chooses a type and names the field. */
export function CustomFieldsModal({ isVisible, boardId, onDismiss }: CustomFieldsModalProps) {
  // The key contains the board id, so a draft for one board isn't offered on another. The gallery
  // receives the draft and the function that replaces it as one tuple.
  const unsavedField = useUnsaved<UnsavedField>(`new ${boardId}`);
  // Stays chosen while the dialog is closed.
  const [type, setType] = useState<CustomFieldType | null>(unsavedField[0]?.type ?? null);
  /** How often the dialog has been closed. */
  const closings = useRef(0);
  const close = () => {
    closings.current += 1;
    onDismiss();
  };
  // An unmount can happen without a call to close. Counting it too tells a pending create that its
  // gallery is gone.
  useUnmount(() => {
    closings.current += 1;
  });
  return (
    <BackdropCardModal preventPointerDown isVisible={isVisible} onClose={close}>
      {() => (
        <CustomFieldsGallery
          boardId={boardId}
          type={type}
          setType={setType}
          unsavedField={unsavedField}
          closings={closings}
          onDismiss={close}
        />
      )}
    </BackdropCardModal>
  );
}

interface CustomFieldsGalleryProps extends Omit<CustomFieldsModalProps, 'isVisible'> {
  type: CustomFieldType | null;
  setType: (type: CustomFieldType) => void;
  unsavedField: ReturnType<typeof useUnsaved<UnsavedField>>;
  closings: RefObject<number>;
}

function CustomFieldsGallery({
  boardId,
  type,
  setType,
  unsavedField: [unsaved, keep],
  closings,
  onDismiss,
}: CustomFieldsGalleryProps) {
  const { formatMessage } = useI18n();
  const [name, setName] = useState(unsaved?.name ?? '');
  const [isCreating, setIsCreating] = useState(false);
  const [isEditingOptions, setIsEditingOptions] = useState(false);
  const nameField = useRef<TextFieldHandle>(null);
  const { createUpdateCustomField } = useSyncCustomFields();
  const { read } = useSyncContext();
  const showNewField = useSyncShowNewCustomField();
  const { selectedTaskId } = useTaskRouter();
  const [hasSeenTour, setHasSeenTour] = useHasSeenCustomFieldsTutorial();
  const startTour = useStartCustomFieldsTour();
  const reportError = useReportFieldError('cf/createCustomField');

  // Success clears the draft and shows the new field. Failure leaves a draft for another attempt
  // and reports the error. A failed request is handled in here, which is why the callers can
  // ignore the promise.
  const create = async (
    fieldType: CustomFieldType,
    fieldName: string,
    options?: readonly DropdownOption[],
  ) => {
    setIsCreating(true);
    const last = unsaved?.sent;
    const existing = last && read().customField.get(last.id);
    // If the last field has arrived and has another name, the user wants a second one.
    const isRepeated = last?.type === fieldType && (!existing || existing.name === fieldName);
    // Suppose a field named Cost was sent with id A and got no response. While A isn't in the
    // store, a retry with the same type reuses A, even under the name Price. Once A has arrived as
    // Cost, adding Price gets a new id, and adding Cost again still uses A.
    const id = isRepeated ? last.id : createGlobalModelId('uuid4');
    const field = { type: fieldType, name: fieldName, options };
    // Kept before the request starts. If the app quits while waiting, the draft still has the id
    // that a retry needs.
    keep({ ...field, sent: { id, type: fieldType } });
    // If the count is 0 here and the user closes and reopens the gallery during the request, it is
    // 1 afterwards. The comparison then fails, and the reopened gallery isn't dismissed.
    const closingsBefore = closings.current;
    try {
      await createUpdateCustomField({
        id,
        boardId,
        name: fieldName,
        type: fieldType,
        creationDate: Date.now(),
        position: Positioning2.NEW_POSITION,
        ...(options && { properties: { dropdownOptions: options } }),
      });
      keep(null);
      // The user may have closed the gallery during the request, and be busy elsewhere.
      const isStillOpen = closings.current === closingsBefore;
      // The tour starts only if no task is selected and the user hasn't seen it yet. The same flag
      // tells showNewField whether to open the table.
      const isTourDue = isStillOpen && selectedTaskId === null && !hasSeenTour;
      showNewField({ boardId, shouldOpenTable: isTourDue });
      if (isTourDue) {
        setHasSeenTour(true);
        void startTour(fieldName);
      }
      if (isStillOpen) onDismiss();
    } catch (error) {
      // An HTTP error is an answer from the service, so the draft is kept without sent and the
      // next attempt gets a new id. After another failure, such as a lost connection, the draft
      // keeps its id, because the field may exist already.
      if (isHttpError(error)) keep(field);
      reportError(error);
    } finally {
      setIsCreating(false);
    }
  };
  // Carries over the id of an unanswered request, and the previous options unless new ones are
  // given. A name of only spaces drops the whole draft, and nothing is kept or dropped before a
  // type is chosen.
  const keepTyped = (typedName: string, options = unsaved?.options) => {
    if (type !== null)
      keep(typedName.trim() ? { type, name: typedName, options, sent: unsaved?.sent } : null);
  };
  usePageHide(() => keepTyped(name));
  const add = (event: FormEvent) => {
    event.preventDefault();
    if (type === null || !name || isCreating) return;
    if (type === CustomFieldType.Dropdown) setIsEditingOptions(true);
    else void create(type, name);
  };
  const label = formatMessage('_.customFields.modal.fieldNamePlaceholder');

  return (
    <CardModalContent>
      <CardModalContentHeader>{formatMessage('_.customFields.modal.title')}</CardModalContentHeader>
      <div className={`CustomFieldsModal ${CARD_CLICK_IGNORE_CLASSNAME}`}>
        <p className="CustomFieldsModal__subtitle">{formatMessage('_.customFields.modal.subtitle')}</p>
        <div className="CustomFieldsModal__scroller u-scroller-above-buttons">
          <ul className="CustomFieldsModal__types">
            {OFFERED_TYPES.map((config) => (
              <FieldTypeTile
                key={config.id}
                config={config}
                isSelected={config.id === type}
                onClick={() => {
                  // Until it has rendered, the footer may be inert. The next keys already belong to the name.
                  flushSync(() => setType(config.id));
                  nameField.current?.focus();
                }}
              />
            ))}
          </ul>
        </div>
        <form className="CustomFieldsModal__footer" inert={type === null} onSubmit={add}>
          <div className="CustomFieldsModal__footerContent">
            <TextField
              ref={nameField}
              aria-label={label}
              placeholder={label}
              value={name}
              onChange={(text) => {
                setName(text);
                // An existing draft follows every change of the name. Without one, the name is
                // kept only once the page hides or create runs.
                if (unsaved) keepTyped(text);
              }}
              privateInSessionReplay
            />
            <ConfirmDialogButton
              type="submit"
              theme="primary"
              loading={isCreating}
              disabled={type === null || !name}
            >
              {formatMessage('_.buttons.add')}
            </ConfirmDialogButton>
          </div>
        </form>
      </div>
      <DropdownOptionsModal
        isVisible={isEditingOptions}
        value={{ name, options: unsaved?.options ?? [] }}
        onClose={() => setIsEditingOptions(false)}
        onPageHide={(draft) => keepTyped(draft.name, draft.options)}
        onSave={(draft) => {
          // Closes without waiting for the request. If that fails, the options are in the draft,
          // and the dialog starts from them when it is opened again.
          setIsEditingOptions(false);
          void create(CustomFieldType.Dropdown, draft.name, draft.options);
        }}
      />
    </CardModalContent>
  );
}

interface FieldTypeTileProps {
  config: (typeof OFFERED_TYPES)[number];
  isSelected: boolean;
  onClick: () => void;
}

function FieldTypeTile({
  config: { id, component, componentProps },
  isSelected,
  onClick,
}: FieldTypeTileProps) {
  const { formatMessage } = useI18n();
  const descriptionId = useId();
  // The editors take different value types, so the cast gives them one common set of props. The
  // sample is inert, which leaves the button as the tile's only control.
  const Sample = component as ComponentType<FieldEditorProps<EditorValue>>;
  return (
    <li className="FieldTypeTile">
      <div className="FieldTypeTile__sample" inert>
        <Sample {...(componentProps as FieldEditorProps<EditorValue>)} />
      </div>
      <button
        type="button"
        className="FieldTypeTile__button"
        aria-pressed={isSelected}
        aria-describedby={descriptionId}
        onClick={onClick}
      >
        {formatMessage(`_.customFields.field.${id}.title`)}
      </button>
      <small id={descriptionId}>{formatMessage(`_.customFields.field.${id}.description`)}</small>
    </li>
  );
}
