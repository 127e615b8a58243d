import { useI18n } from '../../../i18n/useI18n';
import { CATEGORY_NAME_MAX_LENGTH } from '../../../model/config/limits';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useSyncCategories } from '../../data/categories/useSyncCategories';
import { useUnsaved } from '../../data/settings/useUnsaved';
import { TextFieldDialog } from '../../kit/modals/TextFieldDialog';
import { useRouterSelectCategory } from '../../navigation/routes/navigationHooks';

interface AppSidebarCategoryCreateProps {
  isOpen: boolean;
  onClose: () => void;
  onCreated: () => void;
}

/** The dialog that creates a list and then navigates to the new list. */
export function AppSidebarCategoryCreate({ isOpen, onClose, onCreated }: AppSidebarCategoryCreateProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const { createCategory } = useSyncCategories();
  const selectCategory = useRouterSelectCategory();
  // The close button keeps the typed name for next time, and so does quitting. Escape and the backdrop discard it.
  const [draftName, keepName] = useUnsaved<string>('new list');
  const close = (nameToKeep: string) => {
    keepName(nameToKeep || null);
    onClose();
  };
  const create = (name: string) => {
    analytics?.track('added_list');
    close('');
    selectCategory(createCategory({ name }).category.id);
    // The user goes on with the first task of the new list.
    onCreated();
  };
  return (
    <TextFieldDialog
      isVisible={isOpen}
      title={formatMessage('KeyboardShortcutsModal.keys.ADD_CATEGORY')}
      label={formatMessage('AppSidebarCreateListModalContent.listTitlePlaceholder')}
      initialText={draftName ?? ''}
      maxLength={CATEGORY_NAME_MAX_LENGTH}
      submitElement={formatMessage('_.buttons.continue')}
      onSubmit={create}
      onClose={() => close('')}
      onCloseButtonClick={close}
      onPageHide={(name) => keepName(name || null)}
    />
  );
}
