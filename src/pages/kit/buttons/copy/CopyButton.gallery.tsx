/*
 * Gallery examples of CopyButton and its asynchronous variant.
 */
import type { GallerySection } from '../../gallery/GallerySection';
import { CopyButton } from './CopyButton';
import { CopyButtonAsync } from './CopyButtonAsync';

const LINK = 'https://localhost/boards/spring';
/**
 * setTimeout passes its third argument to resolve, so the promise yields LINK after 1.5 seconds,
 * long enough to see the spinner on the first click.
 */
const fetchLink = () => new Promise<string>((resolve) => setTimeout(resolve, 1500, LINK));

export default {
  title: 'CopyButton',
  examples: {
    icon: () => <CopyButton link={LINK} />,
    label: () => <CopyButton link={LINK} label="Copy link" />,
    'label alone': () => <CopyButton link={LINK} label="Copy link" icon={false} />,
    'link fetched on the first click': () => <CopyButtonAsync fetchLink={fetchLink} label="Invite by link" />,
    disabled: () => <CopyButton link={LINK} label="Copy link" disabled />,
  },
} satisfies GallerySection;
