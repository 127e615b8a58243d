/*
 * Shows the button at rest and in its states, themes and medium size. No click handler is passed,
 * so pressing one opens nothing.
 */
import type { GallerySection } from '../gallery/GallerySection';
import { SelectButton, type SelectButtonProps } from './SelectButton';

/**
 * The spread comes last, so an example could replace the sample text.
 */
const Example = (props: SelectButtonProps) => <SelectButton value="12 Hour" {...props} />;

export default {
  title: 'SelectButton',
  examples: {
    rest: () => <Example />,
    active: () => <Example active />,
    disabled: () => <Example disabled />,
    readonly: () => <Example readonly />,
    modern: () => <Example theme="modern" />,
    'modern, active': () => <Example theme="modern" active />,
    'like an input': () => <Example theme="inputLike" />,
    'medium size': () => <Example size="medium" />,
  },
} satisfies GallerySection;
