import { useMemo } from 'react';
import type { MessageId } from '../../../i18n/MessageId';
import { useI18n } from '../../../i18n/useI18n';
import { isMacOs } from '../../kit/keys/isMacOs';
import { KeyboardShortcutsGlobal } from '../../kit/keys/KeyboardShortcutsGlobal';
import { useKeyboardShortcut } from '../../kit/keys/useKeyboardShortcut';
import { BackdropCardModal } from '../../kit/modals/BackdropCardModal';
import { CardModalContent } from '../../kit/modals/CardModalContent';
import { CardModalContentBody } from '../../kit/modals/CardModalContentBody';
import { CardModalContentHeader } from '../../kit/modals/CardModalContentHeader';
import type { ModalProps } from '../../kit/modals/openModal';
import { GLOBAL_KEYBOARD_SHORTCUTS } from './GLOBAL_KEYBOARD_SHORTCUTS';
import { getKeyLabels } from './getKeyLabels';
import './KeyboardShortcutsModal.css';

type ShortcutName = keyof typeof GLOBAL_KEYBOARD_SHORTCUTS;

const TABLES: readonly { title: MessageId; rows: readonly (readonly [ShortcutName, MessageId])[] }[] = [
  {
    title: 'KeyboardShortcutsModal.basic.title',
    rows: [
      ['NEXT_SEVEN_DAYS', 'KeyboardShortcutsModal.keys.NEXT_SEVEN_DAYS'],
      ['ALL_TASKS', 'KeyboardShortcutsModal.keys.ALL_MY_TASKS'],
      ['ADD_CATEGORY', 'KeyboardShortcutsModal.keys.ADD_CATEGORY'],
      ['CLEAR_COMPLITED_TASKS', 'KeyboardShortcutsModal.keys.CLEAR_COMPLITED_TASKS'],
      ['TASK_BATCH_EDITING_TOGGLE', 'KeyboardShortcutsModal.keys.TASK_BATCH_EDITING_TOGGLE'],
    ],
  },
  {
    title: 'KeyboardShortcutsModal.task.title',
    rows: [
      ['REGION_TASK_EDIT_TITLE', 'KeyboardShortcutsModal.keys.REGION_TASK_EDIT_TITLE'],
      ['REGION_TASK_ADD_LABEL', 'KeyboardShortcutsModal.keys.REGION_TASK_ADD_TAG'],
      ['REGION_TASK_CHANGE_CATEGORY', 'KeyboardShortcutsModal.keys.REGION_TASK_CHANGE_CATEGORY'],
      ['REGION_TASK_ADD_REMINDER', 'KeyboardShortcutsModal.keys.REGION_TASK_ADD_REMINDER'],
      ['REGION_TASK_ADD_SUBTASK', 'KeyboardShortcutsModal.keys.REGION_TASK_ADD_SUBTASK'],
    ],
  },
];

/** The help with all keys; the ones that open it also close it. */
export function KeyboardShortcutsModal({ isVisible, onClose }: ModalProps) {
  const { formatMessage } = useI18n();
  const closeShortcut = useKeyboardShortcut(GLOBAL_KEYBOARD_SHORTCUTS.OPEN_KEYBOARD_SHORTCUTS, () =>
    onClose(),
  );
  const shortcuts = useMemo(() => [closeShortcut], [closeShortcut]);
  return (
    <BackdropCardModal isVisible={isVisible} onClose={() => onClose()}>
      <KeyboardShortcutsGlobal shortcuts={shortcuts}>
        <CardModalContent>
          <CardModalContentHeader>{formatMessage('KeyboardShortcutsModal.title')}</CardModalContentHeader>
          <CardModalContentBody>
            <div className="KeyboardShortcutsModal">
              {TABLES.map(({ title, rows }) => (
                <table key={title}>
                  <caption>{formatMessage(title)}</caption>
                  <tbody>
                    {rows.map(([name, message]) => (
                      <tr key={name}>
                        <th scope="row">{formatMessage(message)}</th>
                        <td>
                          <Keys name={name} />
                        </td>
                      </tr>
                    ))}
                  </tbody>
                </table>
              ))}
              <p>
                {formatMessage('KeyboardShortcutsModal.keys.SHOW_KEYBOARD_SHORTCUTS')}
                <Keys name="OPEN_KEYBOARD_SHORTCUTS" />
              </p>
            </div>
          </CardModalContentBody>
        </CardModalContent>
      </KeyboardShortcutsGlobal>
    </BackdropCardModal>
  );
}

function Keys({ name }: { name: ShortcutName }) {
  return (
    <span className="KeyboardShortcutsModal__keys" dir="ltr">
      {getKeyLabels(GLOBAL_KEYBOARD_SHORTCUTS[name], isMacOs()).map((label) => (
        <kbd key={label}>{label}</kbd>
      ))}
    </span>
  );
}
