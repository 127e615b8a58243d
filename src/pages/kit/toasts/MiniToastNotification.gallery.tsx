import { getButtonLook } from '../buttons/buttonLook';
import type { GallerySection } from '../gallery/GallerySection';
import { errorNotification } from './errorNotification';
import { MiniToastNotification } from './MiniToastNotification';
import { useMiniToastNotifications } from './MiniToastNotificationsContext';
import { MiniToastNotificationsProvider } from './MiniToastNotificationsProvider';

const SILENT = { actionsId: [], renderButton: () => null, onActionClick: () => {} };

function Shown() {
  const { set } = useMiniToastNotifications();
  const tell = () =>
    set({ ...SILENT, theme: 'DEFAULT', message: 'Link copied to clipboard', autoDismiss: true });
  return (
    <>
      <button type="button" className={getButtonLook('quiet')} onClick={tell}>
        Tell
      </button>
      <button type="button" className={getButtonLook('quiet')} onClick={() => set(errorNotification())}>
        Fail
      </button>
    </>
  );
}

export default {
  title: 'MiniToastNotification',
  examples: {
    default: () => <MiniToastNotification {...SILENT} theme="DEFAULT" message="Link copied to clipboard" />,
    'with an action': () => (
      <MiniToastNotification
        theme="DEFAULT"
        message="1 task added to Household"
        actionsId={['open']}
        renderButton={() => 'Open'}
        onActionClick={() => {}}
      />
    ),
    action: () => <MiniToastNotification {...SILENT} theme="ACTION" message="We sent you a new code" />,
    error: () => <MiniToastNotification {...errorNotification()} />,
    shown: () => (
      <MiniToastNotificationsProvider>
        <Shown />
      </MiniToastNotificationsProvider>
    ),
  },
} satisfies GallerySection;
