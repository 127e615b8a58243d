/*
 * Shows the user's lists as a menu with a single page. The rows are a component of their own, so
 * that `CategoryOrBoardPickerMenu` can put them above its boards.
 */
import { Lock } from 'lucide-react';
import type { ReactNode } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { CategoryRecord } from '../../../model/records/CategoryRecord';
import { CardMenuBodyTab, CardMenuHeaderTab, CardMenuTab } from '../../kit/menus/cardMenu/CardMenuTab';
import { PickerFrame, PickerRows } from './PickerFrame';
import { PickerHeading } from './PickerHeading';
import { PickerRow } from './PickerRow';

/**
 * Also the base of the props of `CategoryOrBoardPickerMenu`, so a new prop here reaches that
 * picker as well.
 */
export interface CategoryPickerMenuProps {
  title: ReactNode;
  /**
   * Empty entries are skipped when the rows are rendered, so callers needn't filter them out.
   */
  categories: readonly (CategoryRecord | null | undefined)[];
  /** This list is shown with a check mark and can't be picked. */
  selectedCategoryId?: string | null | undefined;
  onCategorySelect: (category: CategoryRecord) => void;
}

export function CategoryPickerMenu({ title, ...rowsProps }: CategoryPickerMenuProps) {
  return (
    <PickerFrame active="lists">
      <CardMenuTab label="lists">
        <CardMenuHeaderTab title={title} />
        <CardMenuBodyTab
          render={() => (
            <PickerRows>
              <CategoryRows {...rowsProps} />
            </PickerRows>
          )}
        />
      </CardMenuTab>
    </PickerFrame>
  );
}

/**
 * Returns bare rows without a scroll view or a menu list, so it belongs inside `PickerRows`.
 */
export function CategoryRows({
  categories,
  selectedCategoryId,
  onCategorySelect,
}: Omit<CategoryPickerMenuProps, 'title'>) {
  // The selected row gets no `onClick`, which also makes `PickerRow` mark it as not clickable.
  // Without a selected ID, no row matches and each one can be picked.
  return (
    <>
      <PickerHeading icon={<Lock className="u-small-icon" aria-hidden />}>
        <FormattedMessage id="_.sidebar.title.my-lists" />
      </PickerHeading>
      {categories.map(
        (category) =>
          category && (
            <PickerRow
              key={category.id}
              name={category.name}
              selected={category.id === selectedCategoryId}
              onClick={category.id === selectedCategoryId ? undefined : () => onCategorySelect(category)}
            />
          ),
      )}
    </>
  );
}
