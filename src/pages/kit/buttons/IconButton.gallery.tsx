/*
 * Gallery examples of IconButton, built by a helper that returns a render function for a given set
 * of props.
 */
import { Ellipsis } from 'lucide-react';
import type { ComponentProps } from 'react';
import type { GallerySection } from '../gallery/GallerySection';
import { UnreadCountIndicator } from '../indicators/UnreadCountIndicator';
import { IconButton } from './IconButton';

/**
 * The props are spread last, so an example can override the default label. The number example
 * needs other children and is written out.
 */
const example = (props: Partial<ComponentProps<typeof IconButton>>) => () => (
  <IconButton aria-label="More options" {...props}>
    <Ellipsis aria-hidden />
  </IconButton>
);

export default {
  title: 'IconButton',
  examples: {
    default: example({}),
    small: example({ size: 'small' }),
    disabled: example({ disabled: true }),
    'with a number': () => (
      <IconButton aria-label="Chat" isOn hasText>
        <UnreadCountIndicator count={3} size="large" />
      </IconButton>
    ),
  },
} satisfies GallerySection;
