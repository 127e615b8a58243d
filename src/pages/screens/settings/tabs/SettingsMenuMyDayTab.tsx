/*
 * Lists the settings of My Day: two rows push further tabs, and the third resets the filter for
 * suggestions. The reset doesn't run on the click itself. The click sets `isConfirming`, which
 * shows the modal, and the filter is reset only when the user accepts there.
 */
import { useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useMyDaySuggestionsFilter } from '../../../data/myDay/useMyDaySuggestionsFilter';
import { CardMenuSectionItem } from '../../../kit/menus/cardMenu/CardMenuSectionItem';
import { CardMenuSectionItemGroup } from '../../../kit/menus/cardMenu/CardMenuSectionItemGroup';
import { CardMenuSectionNavItem } from '../../../kit/menus/cardMenu/CardMenuSectionNavItem';
import { ConfirmModal } from '../../../kit/modals/ConfirmModal';
import { useSettingsMenu } from '../SettingsMenuContext';

export function SettingsMenuMyDayTab() {
  const { formatMessage } = useI18n();
  const { pushTab } = useSettingsMenu();
  const { resetFilter } = useMyDaySuggestionsFilter();
  // Shared by the row and the modal: the row fills it through `forwardedRef`, and the modal
  // receives it as the element it was opened from.
  const resetRow = useRef<HTMLElement>(null);
  // The modal stays mounted and takes its visibility from this flag, so both declining and
  // accepting have to set it back to false.
  const [isConfirming, setIsConfirming] = useState(false);
  return (
    <>
      <CardMenuSectionItemGroup>
        <CardMenuSectionNavItem onClick={() => pushTab('MYDAY_RESET_TIME')}>
          {formatMessage('SettingsMenuMyDayTab.resetTime')}
        </CardMenuSectionNavItem>
        <CardMenuSectionNavItem onClick={() => pushTab('EXTERNAL_SUGGESTIONS')}>
          {formatMessage('_.external.externalSuggestions.title')}
        </CardMenuSectionNavItem>
        <CardMenuSectionItem forwardedRef={resetRow} onClick={() => setIsConfirming(true)}>
          {formatMessage('SettingsMenuMyDayTab.resetFilter')}
        </CardMenuSectionItem>
      </CardMenuSectionItemGroup>
      <ConfirmModal
        isVisible={isConfirming}
        fromRef={resetRow}
        headerElement={formatMessage('_.confirm-dialog.are-you-sure')}
        mainElement={formatMessage('SettingsMenuResetFilterConfirmationModal.content')}
        declineElement={formatMessage('_.buttons.cancel')}
        acceptElement={formatMessage('_.buttons.yes')}
        onDecline={() => setIsConfirming(false)}
        onAccept={() => {
          // Declining skips this call and leaves the filter as it was.
          resetFilter();
          setIsConfirming(false);
        }}
      />
    </>
  );
}
