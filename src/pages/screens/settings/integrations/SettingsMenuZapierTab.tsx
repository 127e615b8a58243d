/*
 * Offers one row for personal lists and one for workspaces, and each closes the menu before it
 * opens anything. The workspace row is hidden from users who have only family workspaces.
 */
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useSyncSpaces } from '../../../data/workspaces/useSyncSpaces';
import { useOpenWorkspaceCreation } from '../../../data/workspaces/workspaceDialogs';
import { CardMenuSectionItem } from '../../../kit/menus/cardMenu/CardMenuSectionItem';
import { CardMenuSectionItemGroup } from '../../../kit/menus/cardMenu/CardMenuSectionItemGroup';
import { useIntegrations } from '../../../widgets/integrations/IntegrationsProvider';
import { useSettingsMenu } from '../SettingsMenuContext';
import { useHasOnlyFamilyWorkspaces } from './useHasOnlyFamilyWorkspaces';

/** Opens the offered Zaps for personal lists or for workspaces, which the user may have to create first. */
export function SettingsMenuZapierTab() {
  const { closeMenu } = useSettingsMenu();
  const { openZapier } = useIntegrations();
  // A user without a workspace doesn't count as having only family ones, so the workspace row is
  // shown to them too. This flag then decides what it opens.
  const hasWorkspaces = useSyncSpaces().size > 0;
  const hasOnlyFamilyWorkspaces = useHasOnlyFamilyWorkspaces();
  const openCreation = useOpenWorkspaceCreation();
  const openPersonal = () => {
    closeMenu();
    openZapier('personal');
  };
  // With no workspace to automate yet, the creation dialog opens instead of Zapier. The source
  // tells it where the request came from.
  const openWorkspaces = () => {
    closeMenu();
    if (hasWorkspaces) openZapier('workspaces');
    else openCreation({ source: 'zapier' });
  };
  return (
    <CardMenuSectionItemGroup>
      <CardMenuSectionItem onClick={openPersonal}>
        <FormattedMessage id="SettingsMenuZapierTab.for-personal" />
      </CardMenuSectionItem>
      {!hasOnlyFamilyWorkspaces && (
        <CardMenuSectionItem onClick={openWorkspaces}>
          <FormattedMessage id="SettingsMenuZapierTab.for-workspaces" />
        </CardMenuSectionItem>
      )}
    </CardMenuSectionItemGroup>
  );
}
