/*
 * Gallery examples of toasts. Most draw a single toast directly, without a queue or timers, while
 * the last one has buttons that send toasts through a provider, so that they slide in and wait for
 * each other.
 */
import { getButtonLook } from '../buttons/buttonLook';
import type { GallerySection } from '../gallery/GallerySection';
import { errorNotification } from './errorNotification';
import { MiniToastNotification } from './MiniToastNotification';
import { useMiniToastNotifications } from './MiniToastNotificationsContext';
import { MiniToastNotificationsProvider } from './MiniToastNotificationsProvider';

/**
 * Fills in the required action props of a toast without buttons: with no IDs in `actionsId`,
 * neither function is called.
 */
const NO_ACTIONS = { actionsId: [], renderButton: () => null, onActionClick: () => {} };

function ToastButtons() {
  const { set } = useMiniToastNotifications();
  // The spec has no ID, so several clicks queue several toasts. Each one is removed 3 seconds
  // after its own click.
  const showToast = () =>
    set({ ...NO_ACTIONS, theme: 'DEFAULT', message: 'Link copied to clipboard', autoDismiss: true });
  return (
    <>
      <button type="button" className={getButtonLook('quiet')} onClick={showToast}>
        Show a toast
      </button>
      <button type="button" className={getButtonLook('quiet')} onClick={() => set(errorNotification())}>
        Show an error
      </button>
    </>
  );
}

export default {
  title: 'MiniToastNotification',
  examples: {
    default: () => (
      <MiniToastNotification {...NO_ACTIONS} theme="DEFAULT" message="Link copied to clipboard" />
    ),
    'with an action': () => (
      <MiniToastNotification
        theme="DEFAULT"
        message="1 task added to Household"
        actionsId={['open']}
        renderButton={() => 'Open'}
        onActionClick={() => {}}
      />
    ),
    action: () => <MiniToastNotification {...NO_ACTIONS} theme="ACTION" message="We sent you a new code" />,
    error: () => <MiniToastNotification {...errorNotification()} />,
    // The buttons are a component of their own because the hook finds the service only from below
    // the provider.
    shown: () => (
      <MiniToastNotificationsProvider>
        <ToastButtons />
      </MiniToastNotificationsProvider>
    ),
  },
} satisfies GallerySection;
