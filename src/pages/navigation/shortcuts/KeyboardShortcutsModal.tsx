import { useContext, useMemo } from 'react';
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
import type { ScreenDefinition, ShortcutHelpSection } from '../ScreenDefinition';
import { ScreensContext } from '../ScreensContext';
import { GLOBAL_KEYBOARD_SHORTCUTS } from './GLOBAL_KEYBOARD_SHORTCUTS';
import { getKeyLabels } from './getKeyLabels';
import './KeyboardShortcutsModal.css';

const SECTIONS: readonly { id: ShortcutHelpSection; title: MessageId }[] = [
  { id: 'basic', title: 'KeyboardShortcutsModal.basic.title' },
  { id: 'task', title: 'KeyboardShortcutsModal.task.title' },
];

/** Every view in which tasks or cards can be dragged handles these keys itself. */
const MOVE_KEYS = 'alt ← ↑ ↓ →';

const SHORTCUT_ORDER = Object.keys(GLOBAL_KEYBOARD_SHORTCUTS);

function getHelpRows(screens: readonly ScreenDefinition[], section: ShortcutHelpSection) {
  return screens
    .flatMap(({ shortcuts = [] }) => shortcuts)
    .flatMap(({ name, help }) => (help?.section === section ? [{ name, text: help.text }] : []))
    .sort((a, b) => SHORTCUT_ORDER.indexOf(a.name) - SHORTCUT_ORDER.indexOf(b.name));
}

/** Lists the shortcuts of all screens. The shortcut that opens this modal also closes it. */
export function KeyboardShortcutsModal({ isVisible, onClose }: ModalProps) {
  const { formatMessage } = useI18n();
  const screens = useContext(ScreensContext);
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
              {SECTIONS.map(({ id, title }) => (
                <table key={id}>
                  <caption>{formatMessage(title)}</caption>
                  <tbody>
                    {getHelpRows(screens, id).map(({ name, text }) => (
                      <HelpRow key={name} text={text} shortcut={GLOBAL_KEYBOARD_SHORTCUTS[name]} />
                    ))}
                    {id === 'task' && (
                      <HelpRow text="KeyboardShortcutsModal.keys.MOVE_TASK" shortcut={MOVE_KEYS} />
                    )}
                  </tbody>
                </table>
              ))}
              <p>
                {formatMessage('KeyboardShortcutsModal.keys.SHOW_KEYBOARD_SHORTCUTS')}
                <Keys shortcut={GLOBAL_KEYBOARD_SHORTCUTS.OPEN_KEYBOARD_SHORTCUTS} />
              </p>
            </div>
          </CardModalContentBody>
        </CardModalContent>
      </KeyboardShortcutsGlobal>
    </BackdropCardModal>
  );
}

function HelpRow({ text, shortcut }: { text: MessageId; shortcut: string }) {
  return (
    <tr>
      <th scope="row">{useI18n().formatMessage(text)}</th>
      <td>
        <Keys shortcut={shortcut} />
      </td>
    </tr>
  );
}

function Keys({ shortcut }: { shortcut: string }) {
  return (
    <span className="KeyboardShortcutsModal__keys" dir="ltr">
      {getKeyLabels(shortcut, isMacOs()).map((label) => (
        <kbd key={label}>{label}</kbd>
      ))}
    </span>
  );
}
