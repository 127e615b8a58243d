/*
 * Renders a menu item for grocery lists and the confirmation it opens. Accepting sets
 * isGroceryList to false, which also makes the item disappear, while the modal stays mounted
 * because it is rendered outside that condition.
 */
import { List } from 'lucide-react';
import { useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { CategoryRecord } from '../../../../model/records/CategoryRecord';
import { useSyncUpdateCategories } from '../../../data/categories/useSyncUpdateCategories';
import { DropdownMenuItem } from '../../../kit/menus/dropdown/DropdownMenuItem';
import { ConfirmModal } from '../../../kit/modals/ConfirmModal';

/** Converts a grocery list to a regular list. The item is hidden for regular lists. */
export function ConvertToListMenuItem({ category }: { category: CategoryRecord }) {
  const { formatMessage } = useI18n();
  const updateCategories = useSyncUpdateCategories();
  const item = useRef<HTMLDivElement>(null);
  const [isConfirming, setIsConfirming] = useState(false);
  // An element instead of a string, so that the name is styled inside the translated sentence.
  // With dir set to auto, the name takes its direction from its own text, for example a Hebrew
  // name in an English sentence.
  const categoryName = (
    <b className="TasksToolBarSettings__categoryName" dir="auto" data-private="lipsum">
      {category.name}
    </b>
  );
  return (
    <>
      {category.isGroceryList && (
        <DropdownMenuItem
          ref={item}
          itemClassName="TasksToolBarSettings__Item"
          icon={<List aria-hidden />}
          onClick={() => setIsConfirming(true)}
        >
          {formatMessage('TasksToolBarSettings.convert-to-list')}
        </DropdownMenuItem>
      )}
      <ConfirmModal
        isVisible={isConfirming}
        fromRef={item}
        headerElement={formatMessage('_.confirm-dialog.are-you-sure')}
        mainElement={formatMessage('TasksToolBarSettings.convert-to-list.description', { categoryName })}
        declineElement={formatMessage('_.buttons.cancel')}
        acceptElement={formatMessage('_.buttons.yes')}
        onDecline={() => setIsConfirming(false)}
        onAccept={() => {
          // Closes the confirmation along with the update, since isConfirming would otherwise stay
          // true after the item is gone.
          setIsConfirming(false);
          updateCategories([{ id: category.id, key: 'isGroceryList', value: false }]);
        }}
      />
    </>
  );
}
