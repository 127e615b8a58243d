/*
 * Renders a button whose menu creates a checklist, chooses local files or picks a file from a
 * third-party store. It changes no data itself: each choice ends in one of the three callbacks.
 * Local files take a detour through a hidden input, and files from a store through the picker,
 * which reports back by calling `createAttachment`.
 */
import { ListChecks, Paperclip, Plus } from 'lucide-react';
import { type ChangeEvent, useRef } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { OutsideFileStore } from '../../../data/outsideFiles/OutsideFile';
import type { RecordData } from '../../../data/rest/RecordData';
import { BareButton } from '../../../kit/buttons/BareButton';
import { getButtonLook } from '../../../kit/buttons/buttonLook';
import { DropdownMenu } from '../../../kit/menus/dropdown/DropdownMenu';
import { useContextMenu } from '../../../kit/menus/useContextMenu';
import { OUTSIDE_FILE_STORES } from '../../outsideFiles/OUTSIDE_FILE_STORES';
import { useOutsideFilePicker } from '../../outsideFiles/useOutsideFilePicker';

export interface AddCardContentButtonProps {
  createChecklist: (name: string) => void;
  /**
   * Receives a new array with at least one file.
   */
  uploadAttachments: (files: readonly File[]) => void;
  /** Attaches a file that stays in a third-party store. */
  createAttachment: (fields: RecordData<'cardAttachment'>) => void;
}

/** Opens the menu for adding a checklist or files to a card. */
export function AddCardContentButton({
  createChecklist,
  uploadAttachments,
  createAttachment,
}: AddCardContentButtonProps) {
  const { formatMessage } = useI18n();
  const menu = useContextMenu({ enabled: false });
  const fileInput = useRef<HTMLInputElement>(null);
  // `openPicker` only starts the choice. The `picker` element must be rendered as well, which
  // happens outside the menu.
  const { openPicker, picker } = useOutsideFilePicker(createAttachment);
  // Returns a click handler rather than running anything at once. The menu closes before the
  // action, so it isn't left open behind a file dialog or picker.
  const closeAnd = (action: () => void) => () => {
    menu.close();
    action();
  };
  const uploadChosen = ({ target }: ChangeEvent<HTMLInputElement>) => {
    // The files are copied into an array before the reset below clears the input's selection. An
    // empty selection uploads nothing.
    if (target.files?.length) uploadAttachments([...target.files]);
    // Without the reset, choosing the same file again after a failure would fire no change event.
    target.value = '';
  };
  // The hidden input and the picker are siblings of the menu, not parts of it. The menu has
  // already closed when the user chooses a file, and an input inside it could be gone before its
  // change event.
  return (
    <div className="AddCardContentButton">
      <BareButton className={getButtonLook('quiet')} aria-expanded={menu.isOpen} onClickNative={menu.open}>
        <Plus aria-hidden />
        {formatMessage('_.buttons.add')}
      </BareButton>
      <input ref={fileInput} type="file" multiple hidden onChange={uploadChosen} />
      {menu.renderMenu(
        <>
          <DropdownMenu.Item
            icon={<ListChecks aria-hidden />}
            onClick={closeAnd(() => createChecklist(formatMessage('_.checklist')))}
          >
            {formatMessage('_.checklist')}
          </DropdownMenu.Item>
          <DropdownMenu.Item
            icon={<Paperclip aria-hidden />}
            onClick={closeAnd(() => fileInput.current?.click())}
          >
            {formatMessage('_.attachment')}
          </DropdownMenu.Item>
          {Object.entries(OUTSIDE_FILE_STORES).map(([store, name], index) => (
            <DropdownMenu.Item
              key={store}
              withDivider={index === 0}
              onClick={closeAnd(() => openPicker(store as OutsideFileStore))}
            >
              {formatMessage(name)}
            </DropdownMenu.Item>
          ))}
        </>,
      )}
      {picker}
    </div>
  );
}
