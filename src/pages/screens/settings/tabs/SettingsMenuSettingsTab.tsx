/*
 * Builds the main tab from a table: `SECTIONS` gives the order and the titles, and
 * `SETTINGS_MENU_ENTRIES` gives the rows. Each section picks the entries whose row names it, and
 * each row either renders its own component or pushes the tab of its entry. A new entry therefore
 * needs no change here, unless it belongs to a new section.
 */
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { MessageId } from '../../../../i18n/MessageId';
import { useAuth } from '../../../auth/useAuth';
import { CardMenuSectionItemGroup } from '../../../kit/menus/cardMenu/CardMenuSectionItemGroup';
import { CardMenuSectionNavItem } from '../../../kit/menus/cardMenu/CardMenuSectionNavItem';
import { CardMenuSectionTitle } from '../../../kit/menus/cardMenu/CardMenuSectionTitle';
import { SETTINGS_MENU_ENTRIES, type SettingsMenuTabLabel } from '../SETTINGS_MENU_ENTRIES';
import { useSettingsMenu } from '../SettingsMenuContext';
import { isTab, type SettingsMenuEntry, type SettingsMenuSection } from '../SettingsMenuEntry';
import { SettingsMenuUser } from '../SettingsMenuUser';
import { UserNameButton } from '../UserNameButton';

/**
 * The array order is the order on the screen. An entry whose section isn't listed here doesn't
 * appear on this tab.
 */
const SECTIONS: readonly { id: SettingsMenuSection; title: MessageId }[] = [
  { id: 'account', title: 'SettingsMenuSettingsTab.title.account' },
  { id: 'spaces', title: 'SettingsMenuSettingsTab.title.spaces' },
  { id: 'preferences', title: 'SettingsMenuSettingsTab.title.preferences' },
  { id: 'velmo', title: 'SettingsMenuSettingsTab.title.velmo' },
];

/** The main tab: the user's profile, followed by the rows of `SETTINGS_MENU_ENTRIES`. */
export function SettingsMenuSettingsTab() {
  const { userDetails } = useAuth();
  if (!userDetails) return null;
  return (
    <>
      <SettingsMenuUser name={<UserNameButton />} email={userDetails.email} />
      {SECTIONS.map((section) => (
        <Section key={section.id} {...section} />
      ))}
    </>
  );
}

function Section({ id, title }: (typeof SECTIONS)[number]) {
  // Entries without a `row` have an undefined section and match no id, so they are left out. The
  // rest keep the order of the table.
  const entries = Object.entries(SETTINGS_MENU_ENTRIES).filter(([, { row }]) => row?.section === id);
  // Avoids a title with nothing under it.
  if (entries.length === 0) return null;
  return (
    <>
      <CardMenuSectionTitle>
        <FormattedMessage id={title} />
      </CardMenuSectionTitle>
      <CardMenuSectionItemGroup>
        {entries.map(([label, entry]) => (
          <Row key={label} label={label} entry={entry} />
        ))}
      </CardMenuSectionItemGroup>
    </>
  );
}

function Row({ label, entry }: { label: string; entry: SettingsMenuEntry }) {
  const { pushTab } = useSettingsMenu();
  const { row } = entry;
  // A custom component takes precedence, even if the entry is also a tab, and receives no props.
  if (row && 'Component' in row) return <row.Component />;
  // An entry that isn't a tab has nothing to push, so it gets no row. Below this line, `row.title`
  // may replace the tab's own title, and the table key serves as the tab's label.
  if (!row || !isTab(entry)) return null;
  return (
    <CardMenuSectionNavItem icon={row.icon} onClick={() => pushTab(label as SettingsMenuTabLabel)}>
      <FormattedMessage id={row.title ?? entry.title} />
    </CardMenuSectionNavItem>
  );
}
