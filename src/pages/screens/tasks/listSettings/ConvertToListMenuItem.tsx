import { List } from 'lucide-react';
import { useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { CategoryRecord } from '../../../../model/records/CategoryRecord';
import { useSyncUpdateCategories } from '../../../data/categories/useSyncUpdateCategories';
import { DropdownMenuItem } from '../../../kit/menus/dropdown/DropdownMenuItem';
import { ConfirmModal } from '../../../kit/modals/ConfirmModal';

/** Makes a regular list of a grocery list; other lists have no such item. */
export function ConvertToListMenuItem({ category }: { category: CategoryRecord }) {
  const { formatMessage } = useI18n();
  const updateCategories = useSyncUpdateCategories();
  const item = useRef<HTMLDivElement>(null);
  const [isAsking, setIsAsking] = useState(false);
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
          onClick={() => setIsAsking(true)}
        >
          {formatMessage('TasksToolBarSettings.convert-to-list')}
        </DropdownMenuItem>
      )}
      <ConfirmModal
        isVisible={isAsking}
        fromRef={item}
        headerElement={formatMessage('_.confirm-dialog.are-you-sure')}
        mainElement={formatMessage('TasksToolBarSettings.convert-to-list.description', { categoryName })}
        declineElement={formatMessage('_.buttons.cancel')}
        acceptElement={formatMessage('_.buttons.yes')}
        onDecline={() => setIsAsking(false)}
        onAccept={() => {
          setIsAsking(false);
          updateCategories([{ id: category.id, key: 'isGroceryList', value: false }]);
        }}
      />
    </>
  );
}
