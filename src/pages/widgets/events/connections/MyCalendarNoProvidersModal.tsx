/*
 * Shows a modal that lists reasons to connect a calendar, with one button per provider. Google and
 * Microsoft go through `connect` of the providers hook, which also tells which provider is
 * connecting, so only that button spins. Apple takes another path: this modal closes and a
 * separate dialog opens. The content watches the number of provider states and closes the modal
 * when it grows.
 */
import { Check } from 'lucide-react';
import { useEffect, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { thirdPartyCalendarsApi } from '../../../data/calendar/accounts/thirdPartyCalendarsApi';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { CardModalContent } from '../../../kit/modals/CardModalContent';
import { CardModalContentHeader } from '../../../kit/modals/CardModalContentHeader';
import { EmptyStateIllustration } from '../../../kit/placeholders/EmptyStateIllustration';
import { classNames } from '../../../kit/utils/classNames';
import { ConnectCalendarButton } from './ConnectCalendarButton';
import { openAppleCalendarDialog } from './openAppleCalendarDialog';
import './MyCalendarNoProvidersModal.css';

const TEXTS = '_.calendar.connectModal';
/**
 * Each number is both the React key and the end of a translation id, so 2 reads
 * '_.calendar.connectModal.listItem.2'. A new number needs a text of its own.
 */
const ADVANTAGES = [1, 2, 3] as const;

interface MyCalendarNoProvidersModalProps {
  isVisible: boolean;
  onClose: () => void;
  /** Set if the user has connected an account without allowing everything. */
  isPermissionsError?: boolean | undefined;
}

/** Invites the user to connect a calendar. It closes itself as soon as there is a new account. */
export function MyCalendarNoProvidersModal({
  isVisible,
  onClose,
  isPermissionsError = false,
}: MyCalendarNoProvidersModalProps) {
  return (
    <BackdropCardModal isVisible={isVisible} onClose={onClose}>
      <CardModalContent>
        <ConnectCalendars onClose={onClose} isPermissionsError={isPermissionsError} />
      </CardModalContent>
    </BackdropCardModal>
  );
}

function ConnectCalendars({
  onClose,
  isPermissionsError,
}: Omit<MyCalendarNoProvidersModalProps, 'isVisible'>) {
  const { connect, connectingProvider, providerStates } = thirdPartyCalendarsApi.useProviders();
  // Keeps the count of the first render, because useState ignores its argument later on. With 1
  // account at the start, a second one gives 2 > 1 and closes the modal, while a removed one gives
  // 0 > 1 and leaves it open.
  const [initialCount] = useState(providerStates.length);
  const isConnected = providerStates.length > initialCount;
  // The effect depends on this wrapper and not on `onClose` itself, which a parent may create anew
  // on each render.
  const close = useStableCallback(onClose);
  useEffect(() => {
    if (isConnected) close();
  }, [isConnected, close]);

  return (
    <div className="MyCalendarNoProvidersModal">
      <EmptyStateIllustration />
      <CardModalContentHeader>
        <FormattedMessage id={`${TEXTS}.title`} />
      </CardModalContentHeader>
      <p className={classNames(isPermissionsError && 'MyCalendarNoProvidersModal__error')}>
        <FormattedMessage id={`${TEXTS}.permissions`} />
      </p>
      <ul>
        {ADVANTAGES.map((number) => (
          <li key={number}>
            <Check className="u-small-icon" aria-hidden />
            <FormattedMessage id={`${TEXTS}.listItem.${number}`} />
          </li>
        ))}
      </ul>
      <ConnectCalendarButton
        provider="google"
        isConnecting={connectingProvider === 'google'}
        onClick={() => connect('google')}
      />
      <ConnectCalendarButton
        provider="microsoft"
        isConnecting={connectingProvider === 'microsoft'}
        onClick={() => connect('microsoft', { returnTo: 'calendar' })}
      />
      <ConnectCalendarButton
        provider="apple"
        isConnecting={connectingProvider === 'apple'}
        onClick={() => {
          // Closing comes first, so the two dialogs do not stack. The Apple dialog is loaded
          // asynchronously and opens later.
          onClose();
          openAppleCalendarDialog();
        }}
      />
    </div>
  );
}
