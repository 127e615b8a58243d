/*
 * Gallery examples of `ButtonRounded`, which vary one thing at a time: first the theme, then the
 * size, then the state. What an example leaves out takes the component's default.
 */
import type { GallerySection } from '../gallery/GallerySection';
import { ButtonRounded } from './ButtonRounded';

export default {
  title: 'ButtonRounded',
  examples: {
    // Passes no theme, because "premium" is the default.
    premium: () => <ButtonRounded>Continue</ButtonRounded>,
    secondary: () => <ButtonRounded theme="secondary">Cancel</ButtonRounded>,
    error: () => <ButtonRounded theme="error">Delete</ButtonRounded>,
    warning: () => <ButtonRounded theme="warning">Renew</ButtonRounded>,
    flat: () => <ButtonRounded theme="flat">Filter</ButtonRounded>,
    float: () => <ButtonRounded theme="float">Reset filters</ButtonRounded>,
    // This theme and "reminder" appear twice, since `isActive` affects only these two.
    navbar: () => <ButtonRounded theme="navbar">Kanban</ButtonRounded>,
    'navbar, active': () => (
      <ButtonRounded theme="navbar" isActive>
        Kanban
      </ButtonRounded>
    ),
    reminder: () => <ButtonRounded theme="reminder">Tomorrow</ButtonRounded>,
    'reminder, active': () => (
      <ButtonRounded theme="reminder" isActive>
        Tomorrow
      </ButtonRounded>
    ),
    login: () => <ButtonRounded theme="login">Sign in</ButtonRounded>,
    // The sizes are shown in the default theme, as are the states below.
    medium: () => <ButtonRounded size="medium">Continue</ButtonRounded>,
    small: () => <ButtonRounded size="small">Continue</ButtonRounded>,
    disabled: () => <ButtonRounded disabled>Continue</ButtonRounded>,
    loading: () => <ButtonRounded isLoading>Continue</ButtonRounded>,
  },
} satisfies GallerySection;
