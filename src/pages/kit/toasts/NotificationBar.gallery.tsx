/*
 * Gallery examples of the notification bar: one with the default options, and two with a theme and
 * a close handler. Each example has its own provider, so the bars don't compete for one place.
 */
import { ButtonInlineText } from '../buttons/ButtonInlineText';
import type { GallerySection } from '../gallery/GallerySection';
import { NotificationBarTheme } from './NotificationBarContext';
import { NotificationBarOutlet, type NotificationBarOutletProps } from './NotificationBarOutlet';
import { NotificationBarProvider } from './NotificationBarProvider';

/**
 * The props are spread after `isVisible`, so an example can override it. The wrapper reserves the
 * height of the bar.
 */
function Bar(props: Partial<NotificationBarOutletProps>) {
  return (
    // Layout containment keeps the bar inside the example instead of at the top of the window.
    <div style={{ contain: 'layout', blockSize: 'var(--size-notification-bar)' }}>
      <NotificationBarProvider>
        <NotificationBarOutlet isVisible {...props}>
          A new version of Velmo is ready
          <ButtonInlineText theme="notification-bar">Update</ButtonInlineText>
        </NotificationBarOutlet>
      </NotificationBarProvider>
    </div>
  );
}

/**
 * Does nothing, so the bar stays visible in the gallery after a click on its button.
 */
const dismiss = () => {};

export default {
  title: 'NotificationBar',
  examples: {
    default: () => <Bar />,
    warning: () => <Bar theme={NotificationBarTheme.WARNING} onClose={dismiss} />,
    info: () => <Bar theme={NotificationBarTheme.INFO} onClose={dismiss} />,
  },
} satisfies GallerySection;
