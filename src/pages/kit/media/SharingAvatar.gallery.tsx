/*
 * Gallery examples of the avatar with initials, with a picture, with a picture that fails and in
 * each size.
 */
import type { GallerySection } from '../gallery/GallerySection';
import { SharingAvatar } from './SharingAvatar';
import { SharingAvatarSize } from './SharingAvatarSize';

const PICTURE =
  "data:image/svg+xml,%3Csvg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 40 40'%3E%3Cpath fill='%239cc8f8' d='M0 0h40v40H0z'/%3E%3Ccircle cx='20' cy='26' r='12' fill='%23ffa23a'/%3E%3C/svg%3E";
/**
 * Covers two words, a single word, lower case, letters outside ASCII and a name of one letter. The
 * names also serve as keys, so they must differ.
 */
const NAMES = ['Nora Lindqvist', 'Ilse Maas', 'Tomasz Król', 'Selam Oduya', 'Bo', 'yuki jin', 'Ø'];

export default {
  title: 'SharingAvatar',
  examples: {
    initials: () => NAMES.map((name) => <SharingAvatar key={name} name={name} />),
    picture: () => <SharingAvatar name="Nora Lindqvist" imageUrl={PICTURE} />,
    'broken picture': () => <SharingAvatar name="Nora Lindqvist" imageUrl="data:," />,
    sizes: () =>
      Object.values(SharingAvatarSize).map((size) => (
        <SharingAvatar key={size} name="Selam Oduya" size={size} />
      )),
  },
} satisfies GallerySection;
