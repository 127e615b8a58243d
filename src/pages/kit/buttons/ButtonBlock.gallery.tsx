/*
 * Gallery examples of `ButtonBlock` in each of its themes, and in its disabled and loading states.
 * Each example is a function, so nothing is rendered until it is called.
 */
import type { GallerySection } from '../gallery/GallerySection';
import { ButtonBlock, ButtonBlockTheme } from './ButtonBlock';

export default {
  title: 'ButtonBlock',
  examples: {
    default: () => <ButtonBlock>Sign out</ButtonBlock>,
    primary: () => <ButtonBlock theme={ButtonBlockTheme.PRIMARY}>Save</ButtonBlock>,
    danger: () => <ButtonBlock theme={ButtonBlockTheme.DANGER}>Delete account</ButtonBlock>,
    action: () => <ButtonBlock theme={ButtonBlockTheme.ACTION}>Start</ButtonBlock>,
    disabled: () => <ButtonBlock disabled>Save</ButtonBlock>,
    // The label is still passed while loading, because the button hands it to `LoadingLabel`.
    loading: () => (
      <ButtonBlock theme={ButtonBlockTheme.PRIMARY} isLoading>
        Save
      </ButtonBlock>
    ),
  },
} satisfies GallerySection;
