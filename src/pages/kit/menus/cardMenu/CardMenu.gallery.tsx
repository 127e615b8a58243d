/*
 * Provides the kit gallery with a working two-page `CardMenu`. The label of the current page is
 * held in state: the Profile row sets it to "profile", and that page's header and footer buttons
 * set it back to "main". `CardMenu` reads the tab elements as declarations and picks the page
 * whose label equals that state.
 */
import { Bell, User } from 'lucide-react';
import { useState } from 'react';
import type { GallerySection } from '../../gallery/GallerySection';
import { Switch } from '../../toggles/Switch';
import { CardMenu } from './CardMenu';
import { CardMenuHeaderAccessoryButton } from './CardMenuHeaderAccessoryButton';
import { CardMenuItem } from './CardMenuItem';
import { CardMenuSectionItem } from './CardMenuSectionItem';
import { CardMenuSectionItemGroup } from './CardMenuSectionItemGroup';
import { CardMenuSectionNavItem } from './CardMenuSectionNavItem';
import { CardMenuSectionTitle } from './CardMenuSectionTitle';
import { CardMenuBodyTab, CardMenuButtonsBarFooterTab, CardMenuHeaderTab, CardMenuTab } from './CardMenuTab';

function Pages() {
  // Has to equal the `label` of a `CardMenuTab` below, or `CardMenu` finds no page to show.
  const [page, setPage] = useState('main');
  // Held above the menu, so the switch keeps its position while the user visits the other page.
  const [isOn, setIsOn] = useState(true);
  // Takes no arguments, so it fits both the header, which passes a mouse event, and the footer,
  // which passes the chosen option. Cancel and Save therefore do the same here.
  const goBack = () => setPage('main');
  return (
    <CardMenu active={page} theme="settings">
      <CardMenuTab label="main">
        <CardMenuHeaderTab
          title="Settings"
          accessory={<CardMenuHeaderAccessoryButton>Help</CardMenuHeaderAccessoryButton>}
        />
        <CardMenuBodyTab
          render={() => (
            <>
              <CardMenuSectionTitle>Account</CardMenuSectionTitle>
              <CardMenuSectionItemGroup>
                <CardMenuSectionNavItem icon={<User aria-hidden />} onClick={() => setPage('profile')}>
                  Profile
                </CardMenuSectionNavItem>
                <CardMenuSectionItem
                  icon={<Bell aria-hidden />}
                  accessory={<Switch label="Notifications" checked={isOn} onChange={setIsOn} />}
                >
                  Notifications
                </CardMenuSectionItem>
                <CardMenuSectionItem disabled onClick={() => {}}>
                  Not yet
                </CardMenuSectionItem>
                <CardMenuItem>Signed in since March</CardMenuItem>
              </CardMenuSectionItemGroup>
            </>
          )}
        />
      </CardMenuTab>
      <CardMenuTab label="profile">
        <CardMenuHeaderTab title="Profile" type="BACK" onClick={goBack} />
        <CardMenuBodyTab render={() => <CardMenuSectionItem>Nora Lindqvist</CardMenuSectionItem>} />
        <CardMenuButtonsBarFooterTab
          options={['Cancel', 'Save']}
          renderButton={(option) => option}
          onClick={goBack}
        />
      </CardMenuTab>
    </CardMenu>
  );
}

/**
 * `satisfies` checks the object against `GallerySection` but keeps its own, narrower type.
 */
export default { title: 'CardMenu', examples: { pages: Pages } } satisfies GallerySection;
