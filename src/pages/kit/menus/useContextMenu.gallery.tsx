/*
 * Shows a button whose two-item menu opens on right-click only; a plain click does nothing, and
 * either item just closes the menu.
 */
import { Archive, Pin } from 'lucide-react';
import type { GallerySection } from '../gallery/GallerySection';
import { DropdownMenu } from './dropdown/DropdownMenu';
import { useContextMenu } from './useContextMenu';

function Example() {
  // Without options, right-click is enabled and the menu has no backdrop.
  const { rootProps, renderMenu, close } = useContextMenu();
  return (
    <>
      <button type="button" {...rootProps}>
        Right-click here
      </button>
      {renderMenu(
        <>
          <DropdownMenu.Item icon={<Pin aria-hidden />} onClick={close}>
            Pin
          </DropdownMenu.Item>
          <DropdownMenu.Item icon={<Archive aria-hidden />} onClick={close}>
            Archive
          </DropdownMenu.Item>
        </>,
      )}
    </>
  );
}

export default { title: 'useContextMenu', examples: { default: Example } } satisfies GallerySection;
