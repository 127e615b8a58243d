import { Check, Lock } from 'lucide-react';
import type { ReactNode } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { CategoryRecord } from '../../../model/records/CategoryRecord';
import { CardMenu } from '../../kit/menus/cardMenu/CardMenu';
import { CardMenuBodyTab, CardMenuHeaderTab, CardMenuTab } from '../../kit/menus/cardMenu/CardMenuTab';
import { DropdownMenuItem } from '../../kit/menus/dropdown/DropdownMenuItem';
import { DropdownMenuList } from '../../kit/menus/dropdown/DropdownMenuList';
import { SimpleScrollView } from '../../kit/scroll/SimpleScrollView';
import './CategoryPickerMenu.css';

export interface CategoryPickerMenuProps {
  title: ReactNode;
  categories: readonly (CategoryRecord | null | undefined)[];
  /** This list is shown with a check mark and can't be picked. */
  selectedCategoryId?: string | null | undefined;
  onCategorySelect: (category: CategoryRecord) => void;
}

export function CategoryPickerMenu({
  title,
  categories,
  selectedCategoryId,
  onCategorySelect,
}: CategoryPickerMenuProps) {
  const renderRow = (category: CategoryRecord) => {
    const isCurrent = category.id === selectedCategoryId;
    return (
      <DropdownMenuItem
        key={category.id}
        selected={isCurrent}
        scrollToItemOnSelect
        accessory={isCurrent && <Check className="CategoryPickerMenu__check u-small-icon" aria-hidden />}
        onClick={isCurrent ? undefined : () => onCategorySelect(category)}
      >
        <div className="u-cut" dir="auto" data-private="lipsum">
          {category.name}
        </div>
      </DropdownMenuItem>
    );
  };
  return (
    <div className="CategoryPickerMenu">
      <CardMenu active="lists">
        <CardMenuTab label="lists">
          <CardMenuHeaderTab title={title} />
          <CardMenuBodyTab
            render={() => (
              <>
                <h3 className="CategoryPickerMenu__heading">
                  <FormattedMessage id="_.sidebar.title.my-lists" />
                  <Lock className="u-small-icon" aria-hidden />
                </h3>
                <SimpleScrollView className="CategoryPickerMenu__lists">
                  <DropdownMenuList>
                    {categories.map((category) => category && renderRow(category))}
                  </DropdownMenuList>
                </SimpleScrollView>
              </>
            )}
          />
        </CardMenuTab>
      </CardMenu>
    </div>
  );
}
