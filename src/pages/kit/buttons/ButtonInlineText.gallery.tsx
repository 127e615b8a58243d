/*
 * Gallery examples of `ButtonInlineText`: one for each theme, then one with an accessory and one
 * disabled. The keys are only names for the examples, so they may differ from the theme they show,
 * as "notification bar" does.
 */
import { Plus } from 'lucide-react';
import type { GallerySection } from '../gallery/GallerySection';
import { ButtonInlineText } from './ButtonInlineText';

export default {
  title: 'ButtonInlineText',
  examples: {
    default: () => <ButtonInlineText>Forgot password?</ButtonInlineText>,
    action: () => <ButtonInlineText theme="action">Copy link</ButtonInlineText>,
    secondary: () => <ButtonInlineText theme="secondary">Send again</ButtonInlineText>,
    faint: () => <ButtonInlineText theme="faint">Clear</ButtonInlineText>,
    black: () => <ButtonInlineText theme="black">All</ButtonInlineText>,
    plain: () => <ButtonInlineText theme="plain">Like the text around</ButtonInlineText>,
    'notification bar': () => <ButtonInlineText theme="notification-bar">Update</ButtonInlineText>,
    // The icon is hidden from screen readers, which leaves the text as the button's name.
    accessory: () => (
      <ButtonInlineText accessory={<Plus className="u-small-icon" aria-hidden />}>
        Add a guest
      </ButtonInlineText>
    ),
    disabled: () => <ButtonInlineText disabled>Send again</ButtonInlineText>,
  },
} satisfies GallerySection;
