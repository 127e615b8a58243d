import { useI18n } from '../../../i18n/useI18n';
import { CATEGORY_NAME_MAX_LENGTH } from '../../../model/config/limits';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useSyncCategories } from '../../data/categories/useSyncCategories';
import { TextFieldDialog } from '../../kit/modals/TextFieldDialog';
import { useRouterSelectCategory } from '../../navigation/routes/navigationHooks';

interface AppSidebarCategoryCreateProps {
  isOpen: boolean;
  onClose: () => void;
}

/** Asks for the name of a new list and opens it. */
export function AppSidebarCategoryCreate({ isOpen, onClose }: AppSidebarCategoryCreateProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const { createCategory } = useSyncCategories();
  const selectCategory = useRouterSelectCategory();
  const create = (name: string) => {
    analytics?.track('added_list');
    onClose();
    selectCategory(createCategory({ name }).category.id);
  };
  return (
    <TextFieldDialog
      isVisible={isOpen}
      title={formatMessage('KeyboardShortcutsModal.keys.ADD_CATEGORY')}
      label={formatMessage('AppSidebarCreateListModalContent.listTitlePlaceholder')}
      maxLength={CATEGORY_NAME_MAX_LENGTH}
      submitElement={formatMessage('_.buttons.continue')}
      onSubmit={create}
      onClose={onClose}
    />
  );
}
