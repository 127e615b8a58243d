/*
 * Shows the dropdown menu in the gallery, with `choose` standing in for real actions. The themed
 * examples and `actions` render `DropdownMenu.Content` directly, so they need no opener or state.
 * `opened` is a stateful component that puts the same `Actions` rows and a sub-menu in a real
 * popover, and does the closing that `DropdownMenu` leaves to its caller.
 */
import { Archive, Bell, Hash, List, Pin } from 'lucide-react';
import { useRef, useState } from 'react';
import { BareButton } from '../../buttons/BareButton';
import { getButtonLook } from '../../buttons/buttonLook';
import type { GallerySection } from '../../gallery/GallerySection';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../../keys/closeModalShortcut';
import { KeyboardShortcutsGlobalOverride } from '../../keys/KeyboardShortcutsGlobalOverride';
import { useKeyboardShortcut } from '../../keys/useKeyboardShortcut';
import { useOutSideClick } from '../../overlays/useOutSideClick';
import { DropdownMenu } from './DropdownMenu';
import type { DropdownMenuTheme } from './dropdownMenuTheme';

/**
 * Does nothing, but an item needs a click handler to get its button role and tab stop.
 */
const choose = () => {};

/**
 * Tags has neither a handler nor a reason for being disabled, so the arrow keys skip it. Pin shows
 * a spinner but can still be clicked.
 */
function Actions() {
  return (
    <>
      <DropdownMenu.Item icon={<Bell aria-hidden />} onClick={choose} accessory="R">
        Reminder
      </DropdownMenu.Item>
      <DropdownMenu.Item icon={<List aria-hidden />} onClick={choose} withArrow>
        Lists
      </DropdownMenu.Item>
      <DropdownMenu.Item icon={<Hash aria-hidden />} disabled>
        Tags
      </DropdownMenu.Item>
      <DropdownMenu.Item icon={<Archive aria-hidden />} onClick={choose} withDivider>
        Archive
      </DropdownMenu.Item>
      <DropdownMenu.Item icon={<Pin aria-hidden />} onClick={choose} loading>
        Pin
      </DropdownMenu.Item>
    </>
  );
}

/**
 * Returns a component for one theme. Allotment leaves `selected` undefined rather than false, so
 * it reserves no space for a check mark.
 */
const choices = (theme: DropdownMenuTheme) => () => (
  <DropdownMenu.Content theme={theme}>
    <DropdownMenu.Item selected onClick={choose}>
      Household
    </DropdownMenu.Item>
    <DropdownMenu.Item onClick={choose}>Allotment</DropdownMenu.Item>
  </DropdownMenu.Content>
);

function Opened() {
  const [isOpen, setIsOpen] = useState(false);
  const opener = useRef<HTMLButtonElement>(null);
  const content = useRef<HTMLDivElement>(null);
  const close = () => setIsOpen(false);
  const shortcuts = [useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, close)];
  // The opener is listed too, because its own click already toggles the menu: if it counted as
  // outside, one click could close the menu and open it again. While the menu is closed there is
  // no handler to call.
  useOutSideClick([opener, content], isOpen ? close : undefined);
  return (
    <>
      <BareButton ref={opener} className={getButtonLook('quiet')} onClick={() => setIsOpen(!isOpen)}>
        More
      </BareButton>
      <DropdownMenu from={opener} isVisible={isOpen} position="bottom-start">
        <KeyboardShortcutsGlobalOverride shortcuts={shortcuts}>
          <div ref={content}>
            <Actions />
            <DropdownMenu.SubMenu id="move" label="Move to">
              <DropdownMenu.Item onClick={choose}>Household</DropdownMenu.Item>
              <DropdownMenu.Item onClick={choose}>Allotment</DropdownMenu.Item>
            </DropdownMenu.SubMenu>
          </div>
        </KeyboardShortcutsGlobalOverride>
      </DropdownMenu>
    </>
  );
}

export default {
  title: 'DropdownMenu',
  examples: {
    actions: () => (
      <DropdownMenu.Content>
        <Actions />
      </DropdownMenu.Content>
    ),
    default: choices('default'),
    modern: choices('modern'),
    'modern-condensed': choices('modern-condensed'),
    'modern-condensed-reverse': choices('modern-condensed-reverse'),
    plain: choices('plain'),
    'fat-light': choices('fat-light'),
    opened: Opened,
  },
} satisfies GallerySection;
