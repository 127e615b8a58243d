/*
 * Gallery examples of an image that loads, one that falls back to `errorSrc`, and a spinner that
 * is delayed by a second.
 */
import type { GallerySection } from '../gallery/GallerySection';
import { Delayed } from '../placeholders/Delayed';
import { LoadingSpinnerIcon } from '../placeholders/LoadingSpinnerIcon';
import { FallbackImg } from './FallbackImg';

/**
 * Takes the colour without its "#", which the URL already contains as %23.
 */
const drawCircle = (color: string) =>
  `data:image/svg+xml,%3Csvg xmlns='http://www.w3.org/2000/svg' width='40' height='40'%3E%3Ccircle cx='20' cy='20' r='16' fill='%23${color}'/%3E%3C/svg%3E`;

export default {
  title: 'FallbackImg',
  examples: {
    loaded: () => <FallbackImg src={drawCircle('ffa23a')} errorSrc={drawCircle('8fa1b5')} alt="The sun" />,
    // An empty data URL is no image, so it fails without a network request.
    failed: () => <FallbackImg src="data:," errorSrc={drawCircle('8fa1b5')} alt="The sun" />,
    'a spinner after a second': () => (
      <Delayed ms={1000}>
        <LoadingSpinnerIcon />
      </Delayed>
    ),
  },
} satisfies GallerySection;
