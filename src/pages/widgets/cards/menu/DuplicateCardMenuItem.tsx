/*
 * Runs the "duplicate" entry of a card's menu as a small state machine: a click opens the section
 * picker, a choice starts the request, and its end returns the entry to idle and closes the menu.
 * The menu can disappear while the request is running, so the entry's own element serves as the
 * sign that it is still mounted.
 */
import { useAtomValue } from 'jotai';
import { Copy } from 'lucide-react';
import { useRef, useState } from 'react';
import { logError } from '../../../../base/logError';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { boardSelectors } from '../../../data/boards/boardSelectors';
import type { DuplicateCard } from '../../../data/cards/useSyncDuplicateCard';
import { RequestErrorMessage } from '../../../data/rest/RequestErrorMessage';
import { DropdownMenu } from '../../../kit/menus/dropdown/DropdownMenu';
import { BackdropModal } from '../../../kit/modals/BackdropModal';
import { briefErrorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { BoardAndSectionPickerMenu } from '../../moveToList/BoardAndSectionPickerMenu';

interface DuplicateCardMenuItemProps {
  card: CardRecord;
  spaceId: string | undefined;
  duplicateCard: DuplicateCard;
  hideMenu: () => void;
}

/** Asks where the copy goes. The menu stays open, showing a spinner, until the service has responded. */
export function DuplicateCardMenuItem({
  card,
  spaceId,
  duplicateCard,
  hideMenu,
}: DuplicateCardMenuItemProps) {
  const analytics = useAnalytics();
  const toasts = useMiniToastNotifications();
  const boardId = useAtomValue(boardSelectors.idByCardId(card.id));
  // Anchors the picker and also tells whether the item is mounted, since React sets the ref to
  // null on unmount.
  const item = useRef<HTMLDivElement>(null);
  // The item reacts to clicks only in "idle", so a second click can't start another copy while one
  // is pending.
  const [step, setStep] = useState<'idle' | 'picking' | 'duplicating'>('idle');

  const duplicate = async (sectionId: string) => {
    analytics?.track('duplicate_card_tapped', { extra_str1: card.id });
    // Leaving "picking" also hides the picker, so no separate close is needed after a choice.
    setStep('duplicating');
    try {
      // The callback reads the ref at the time it is called, so it gives the current answer even
      // after the wait.
      await duplicateCard(card, sectionId, () => item.current !== null);
    } catch (error) {
      // Caught here because the caller discards the promise with `void`. After a failure the code
      // below still runs, so the menu closes and the toast remains as the message.
      logError(error, 'duplicateCard()');
      toasts.set(briefErrorNotification(<RequestErrorMessage error={error} />));
    }
    setStep('idle');
    // The user may have closed the menu and opened another popup of the tile.
    if (item.current) hideMenu();
  };

  return (
    <>
      <DropdownMenu.Item
        ref={item}
        icon={<Copy aria-hidden />}
        loading={step === 'duplicating'}
        onClick={() => step === 'idle' && setStep('picking')}
      >
        <FormattedMessage id="_.buttons.duplicate" />
      </DropdownMenu.Item>
      <BackdropModal isVisible={step === 'picking'} fromRef={item} onClose={() => setStep('idle')}>
        <BoardAndSectionPickerMenu
          spaceId={spaceId}
          firstBoardId={boardId}
          onChange={(sectionId) => void duplicate(sectionId)}
        />
      </BackdropModal>
    </>
  );
}
