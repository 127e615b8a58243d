/*
 * Shows the message for an empty list and for a failed one.
 */
import type { GallerySection } from '../gallery/GallerySection';
import { EmptyStateIllustration } from './EmptyStateIllustration';
import { ListMessage } from './ListMessage';

export default {
  title: 'ListMessage',
  examples: {
    empty: () => <ListMessage illustration={<EmptyStateIllustration />}>Nothing to see here</ListMessage>,
    // The handler does nothing, but without it there would be no retry button.
    failed: () => (
      <ListMessage role="alert" onRetry={() => {}}>
        The list could not be loaded
      </ListMessage>
    ),
  },
} satisfies GallerySection;
