/*
 * Shows a table of keyboard shortcuts in a modal. Each row pairs a name in the global shortcut
 * table with a message, and the key labels are derived from that same table, so a changed binding
 * shows up here without an edit. The names are type-checked against the table, while the message
 * ids may be spelled differently, as with ALL_TASKS and ALL_MY_TASKS.
 */
import { useMemo } from 'react';
import type { MessageId } from '../../../i18n/MessageId';
import { useI18n } from '../../../i18n/useI18n';
import { isMacOs } from '../../kit/keys/isMacOs';
import { KeyboardShortcutsGlobal } from '../../kit/keys/KeyboardShortcutsGlobal';
import { useKeyboardShortcut } from '../../kit/keys/useKeyboardShortcut';
import { BackdropCardModal } from '../../kit/overlays/BackdropCardModal';
import { CardModalContent } from '../../kit/overlays/CardModalContent';
import { CardModalContentBody } from '../../kit/overlays/CardModalContentBody';
import { CardModalContentHeader } from '../../kit/overlays/CardModalContentHeader';
import type { ModalProps } from '../../kit/overlays/openModal';
import { GLOBAL_KEYBOARD_SHORTCUTS } from './GLOBAL_KEYBOARD_SHORTCUTS';
import { getKeyLabels } from './getKeyLabels';
import './KeyboardShortcutsModal.css';

/** Those that work; a screen that binds another one adds it here. */
const ROWS: readonly (readonly [keyof typeof GLOBAL_KEYBOARD_SHORTCUTS, MessageId])[] = [
  ['ALL_TASKS', 'KeyboardShortcutsModal.keys.ALL_MY_TASKS'],
  ['ADD_TASK', 'KeyboardShortcutsModal.keys.ADD_TASK'],
  ['ADD_CATEGORY', 'KeyboardShortcutsModal.keys.ADD_CATEGORY'],
  ['OPEN_KEYBOARD_SHORTCUTS', 'KeyboardShortcutsModal.keys.SHOW_KEYBOARD_SHORTCUTS'],
];

/** The help with all keys; the ones that open it also close it. */
export function KeyboardShortcutsModal({ isVisible, onClose }: ModalProps) {
  const { formatMessage } = useI18n();
  // The wrapper calls `onClose` without arguments, whatever the shortcut passes to its handler;
  // the backdrop below does the same.
  const closeShortcut = useKeyboardShortcut(GLOBAL_KEYBOARD_SHORTCUTS.OPEN_KEYBOARD_SHORTCUTS, () =>
    onClose(),
  );
  // The array keeps its identity for as long as the shortcut does, so a re-render alone does not
  // hand over a new list.
  const shortcuts = useMemo(() => [closeShortcut], [closeShortcut]);
  // Labels serve as React keys within a row, so the labels of one shortcut must differ from each
  // other.
  return (
    <BackdropCardModal isVisible={isVisible} onClose={() => onClose()}>
      <KeyboardShortcutsGlobal shortcuts={shortcuts}>
        <CardModalContent>
          <CardModalContentHeader>{formatMessage('KeyboardShortcutsModal.title')}</CardModalContentHeader>
          <CardModalContentBody>
            <table className="KeyboardShortcutsModal">
              <tbody>
                {ROWS.map(([name, message]) => (
                  <tr key={name}>
                    <th scope="row">{formatMessage(message)}</th>
                    <td>
                      {getKeyLabels(GLOBAL_KEYBOARD_SHORTCUTS[name], isMacOs()).map((label) => (
                        <kbd key={label}>{label}</kbd>
                      ))}
                    </td>
                  </tr>
                ))}
              </tbody>
            </table>
          </CardModalContentBody>
        </CardModalContent>
      </KeyboardShortcutsGlobal>
    </BackdropCardModal>
  );
}
