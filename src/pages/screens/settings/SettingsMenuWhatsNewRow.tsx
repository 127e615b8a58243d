/*
 * Renders the settings row that closes the menu and shows the product news, whose visibility is
 * kept in a shared atom.
 */
import { useSetAtom } from 'jotai';
import { Zap } from 'lucide-react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { isWhatsNewOpenAtom } from '../../data/account/isWhatsNewOpenAtom';
import { CardMenuSectionItem } from '../../kit/menus/cardMenu/CardMenuSectionItem';
import { useSettingsMenu } from './SettingsMenuContext';

export function SettingsMenuWhatsNewRow() {
  const { closeMenu } = useSettingsMenu();
  // Takes only the setter, so this row doesn't render again when the news opens or closes.
  const setIsOpen = useSetAtom(isWhatsNewOpenAtom);
  const open = () => {
    setIsOpen(true);
    closeMenu();
  };
  return (
    <CardMenuSectionItem icon={<Zap aria-hidden />} onClick={open}>
      <FormattedMessage id="AppHeaderProductUpdateBannerLayout.modal-title" />
    </CardMenuSectionItem>
  );
}
