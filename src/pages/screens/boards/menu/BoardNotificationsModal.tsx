/*
 * Lets the user edit a draft of the board's notification settings and either stores it as a
 * subscription or removes the subscription. The stored settings are read once when the content
 * mounts and kept as the base of the draft. On each render the draft, that base and the currently
 * stored settings are merged, and the result becomes the config to send. A missing config means
 * there is nothing to subscribe to, which disables Save and the interval menu. Requests go through
 * one dialog request, whose busy state locks the form, the buttons and closing.
 */
import { xor } from 'es-toolkit';
import { useAtomValue } from 'jotai';
import { useState } from 'react';
import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import {
  useSyncBoardActivitySubscribe,
  useSyncBoardActivityUnsubscribe,
} from '../../../data/boards/boardActivitySubscription';
import { useDialogRequest } from '../../../data/rest/useDialogRequest';
import { useSyncSectionsByBoard } from '../../../data/sections/useSyncSectionsByBoard';
import { useSyncContext } from '../../../data/store/SyncContext';
import { tagSelectors } from '../../../data/tags/tagSelectors';
import { mergeEdits } from '../../../data/updates/mergeEdits';
import { hasCardCheckboxes } from '../../../data/workspaces/hasCardCheckboxes';
import { spaceSelectors } from '../../../data/workspaces/spaceSelectors';
import { ButtonsBar } from '../../../kit/buttons/ButtonsBar';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { BoardName } from '../../../widgets/boardIcon/BoardName';
import { FilterColorDot } from '../../../widgets/filterMenu/FilterColorDot';
import { BoardSettingsForm, SettingRow, SwitchRow } from './BoardSettingsForm';
import { ChoiceMenu } from './ChoiceMenu';
import {
  changeNotificationSettings,
  getNotificationSettings,
  NOTIFICATION_INTERVALS,
  type NotificationSettings,
  type SwitchedUpdateType,
  toNotificationConfig,
} from './notificationSettings';

/**
 * Also serves as the list of disabled ids while a request runs, so both buttons lock together.
 */
const BUTTONS = ['reset', 'save'];

/**
 * Needs an entry for each id in NOTIFICATION_INTERVALS, because the interval menu looks its texts
 * up by id. The const assertion keeps the literal strings, which formatMessage needs as message
 * ids.
 */
const INTERVAL_TEXTS = {
  immediate: 'BoardNotificationsModal.interval.immediate2',
  daily: 'BoardNotificationsModal.interval.daily',
  weekly: 'BoardNotificationsModal.interval.weekly',
} as const;

interface BoardNotificationsModalProps {
  board: BoardRecord;
  isVisible: boolean;
  onClose: () => void;
}

/** Edits which changes on the board the user is notified about, and how often. */
export function BoardNotificationsModal({ board, isVisible, onClose }: BoardNotificationsModalProps) {
  // The dialog closes through this callback once a request succeeds; a refused save leaves it open
  // with the draft intact. While a request is busy the modal gets no onClose, so it can't be
  // dismissed halfway.
  const request = useDialogRequest(onClose);
  return (
    <BackdropCardModal isVisible={isVisible} onClose={request.isBusy ? undefined : onClose}>
      <ModalContent board={board} {...request} />
    </BackdropCardModal>
  );
}

function ModalContent({ board, isBusy, run }: { board: BoardRecord } & ReturnType<typeof useDialogRequest>) {
  const { formatMessage } = useI18n();
  const subscribe = useSyncBoardActivitySubscribe();
  const unsubscribe = useSyncBoardActivityUnsubscribe();
  // Decides only whether the checked-task switch is offered. A switch that is already on shows in
  // spaces without checkboxes too, so the user can still turn it off; it disappears once it is
  // off.
  const space = useAtomValue(spaceSelectors.byBoardId(board.id));
  const tags = useAtomValue(tagSelectors.byBoardId(board.id));
  const sections = useSyncSectionsByBoard(board.id);
  const { read } = useSyncContext();
  // Saving doesn't make the board dirty, so the prop has the new settings only after the next sync.
  const readStored = () => getNotificationSettings(read().board.get(board.id) ?? board);
  // The initializer runs on the first render only, so this stays the common base for the merge
  // even when a sync brings newer settings. Reading it anew on each render would make remote
  // changes look like edits of the user.
  const [opened] = useState(readStored);
  const [settings, setSettings] = useState(opened);
  // One change can alter other fields as well, because changeNotificationSettings returns the
  // whole next draft. For example, picking the immediate interval also switches card_due off.
  const change = (values: Partial<NotificationSettings>) =>
    setSettings(changeNotificationSettings(settings, values));
  // The user may have changed other settings on another device since the dialog opened.
  const config = toNotificationConfig(mergeEdits(opened, settings, readStored()).merged);

  // The type is both the key read from the draft and the key written back, so a switch needs no
  // handler of its own.
  const renderSwitch = (type: SwitchedUpdateType, label: MessageId, note?: MessageId) => (
    <SwitchRow
      label={formatMessage(label)}
      note={note && formatMessage(note)}
      checked={settings[type]}
      onChange={(checked) => change({ [type]: checked })}
    />
  );
  // The name is inserted into a translated title as an element, hence the key. The bdi element
  // isolates the name's text direction, so a right-to-left name doesn't reorder the words around
  // it.
  const boardName = board.emoji ? (
    <BoardName key="boardName" board={board} />
  ) : (
    <bdi key="boardName" data-private="lipsum">
      {board.name}
    </bdi>
  );
  // Each of these labels is used twice, as the visible text of the row and as the start of the
  // menu's accessible name, which SettingRow requires to match.
  const movedLabel = formatMessage('BoardNotificationsModal.config.taskMoved');
  const tagLabel = formatMessage('BoardNotificationsModal.config.tagAdded');
  const intervalLabel = formatMessage('BoardNotificationsModal.interval');
  return (
    <BoardSettingsForm
      title={formatMessage('BoardNotificationsModal.header', { boardName })}
      isBusy={isBusy}
      footer={
        <ButtonsBar
          ids={BUTTONS}
          disabledIds={isBusy ? BUTTONS : config ? [] : ['save']}
          renderButton={(id) => formatMessage(id === 'save' ? '_.buttons.save' : '_.buttons.reset')}
          onClick={(id) =>
            void run(() => (id === 'save' && config ? subscribe(board, config) : unsubscribe(board)))
          }
        />
      }
    >
      <SettingRow label={movedLabel}>
        <ChoiceMenu
          label={movedLabel}
          options={sections}
          chosenIds={settings.sectionIds}
          isMultiple
          onPick={(id) => change({ sectionIds: xor(settings.sectionIds, [id]) })}
        />
      </SettingRow>
      <SettingRow label={tagLabel}>
        <ChoiceMenu
          label={tagLabel}
          options={tags.map(({ id, name, color }) => ({ id, name, mark: <FilterColorDot color={color} /> }))}
          chosenIds={settings.tagIds}
          isMultiple
          onPick={(id) => change({ tagIds: xor(settings.tagIds, [id]) })}
        />
      </SettingRow>
      {(hasCardCheckboxes(space) || settings.card_checked) &&
        renderSwitch('card_checked', 'BoardNotificationsModal.config.taskChecked')}
      {renderSwitch('card_archived', 'BoardNotificationsModal.config.taskArchived')}
      {renderSwitch('card_created', 'BoardNotificationsModal.config.taskCreated')}
      {renderSwitch(
        'card_due',
        'BoardNotificationsModal.config.taskDue',
        'BoardNotificationsModal.config.taskDue-note',
      )}
      <SettingRow label={intervalLabel} withDivider>
        <ChoiceMenu
          label={intervalLabel}
          options={NOTIFICATION_INTERVALS.map((id) => ({ id, name: formatMessage(INTERVAL_TEXTS[id]) }))}
          chosenIds={[settings.interval]}
          disabled={!config}
          onPick={(interval) => change({ interval })}
        />
      </SettingRow>
    </BoardSettingsForm>
  );
}
