/*
 * Shows the drawer in both of its forms: opened by a button over the page, and permanently visible
 * in a box of fixed height. The forty rows are there to make the body scroll, while the header and
 * footer of the second example stay in place.
 */
import { type ComponentProps, useState } from 'react';
import { ButtonInlineText } from '../buttons/ButtonInlineText';
import type { GallerySection } from '../gallery/GallerySection';
import { Drawer } from './Drawer';

const CONTENT = Array.from({ length: 40 }, (_, index) => index + 1).map((number) => (
  <p key={number}>
    <ButtonInlineText theme="plain">Low bowls, set of {number}</ButtonInlineText>
  </p>
));

/**
 * `props` is spread after the defaults, so an example can replace the title, the visibility or
 * `close`.
 */
function OpenedDrawer(props: Partial<ComponentProps<typeof Drawer>>) {
  const [isVisible, setIsVisible] = useState(false);
  return (
    <>
      <ButtonInlineText onClick={() => setIsVisible(true)}>Open</ButtonInlineText>
      <Drawer title="Archived" isVisible={isVisible} close={() => setIsVisible(false)} {...props}>
        {CONTENT}
      </Drawer>
    </>
  );
}

export default {
  title: 'Drawer',
  examples: {
    'over the page': () => <OpenedDrawer />,
    'in place': () => (
      <div style={{ blockSize: 280 }}>
        <Drawer
          title="Chat and activity"
          isVisible
          close={() => {}}
          asPortal={false}
          stickyHeader={<p>Stays under the title</p>}
          footer={<p>Stays under the body</p>}
        >
          {CONTENT}
        </Drawer>
      </div>
    ),
  },
} satisfies GallerySection;
