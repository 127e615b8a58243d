/*
 * Connects the shared completion hook and popover to the synced lists. useCompletion matches the
 * text after "/" against them and hands the chosen ID to onAddNewCategory, while the popover shows
 * the matches, or a create button if there are none and the typed name is valid. When typing
 * leaves exactly one match, the popover stays closed and the name is announced instead.
 */
import { useAtomValue } from 'jotai';
import { List } from 'lucide-react';
import { useEffect } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useSyncCategories } from '../../../data/categories/useSyncCategories';
import { isSubTask } from '../../../data/tasks/taskPredicates';
import { taskSelectors } from '../../../data/tasks/taskSelectors';
import { isCategoryNameValid } from '../../../data/updates/nameRules';
import { announce } from '../../../kit/utils/announce';
import { CategoryNode } from './CompletionNode';
import { CompletionPopover } from './CompletionPopover';
import type { CompletionKind } from './completionToken';
import { type CompletionPluginProps, useCompletion } from './useCompletion';
import './CategoryPlugin.css';

const LISTS: CompletionKind = { trigger: '/', node: CategoryNode };

interface CategoryPluginProps extends CompletionPluginProps {
  /**
   * Also receives the ID of a list that was just created, because both kinds of choice go through
   * the completion's accept.
   */
  onAddNewCategory: (categoryId: string) => void;
}

/** Completes a list name typed after "/" and assigns the task to that list. */
export function CategoryPlugin({
  isOpen,
  onOpenChange,
  onAddNewCategory,
  ...popoverProps
}: CategoryPluginProps) {
  const { formatMessage } = useI18n();
  const { categories, createCategory } = useSyncCategories();
  const completion = useCompletion(LISTS, { items: categories, onOpenChange, onAccept: onAddNewCategory });
  const name = completion.query ?? '';
  const create = {
    text: formatMessage('_.smart-type.category.create', { categoryName: name }),
    run: () => createCategory({ name }).category.id,
  };
  // Nothing is selected without a token, so a popover that the owner opened still shows a lone
  // list. If "/ho" matches only "Home", this is true.
  const hasSingleMatch = completion.selected !== undefined && completion.candidates.length === 1;
  // Typing on from "/h" to "/ho" with the same match keeps this string equal, so the effect
  // doesn't announce it twice.
  const singleMatch = isOpen && hasSingleMatch ? completion.selected?.name : undefined;
  // Its name stands in the editor instead of a list.
  useEffect(() => {
    if (singleMatch) announce(singleMatch);
  }, [singleMatch]);

  return (
    <CompletionPopover
      {...popoverProps}
      isOpen={isOpen && !hasSingleMatch}
      label={formatMessage('_.smart-type.category.modal.title')}
      completion={completion}
      create={isCategoryNameValid(name) ? create : null}
      renderItem={({ id, name }) => (
        <>
          <List aria-hidden />
          <span className="u-cut" dir="auto" data-private="lipsum">
            {name}
          </span>
          <CategorySize categoryId={id} />
        </>
      )}
    />
  );
}

/** Checked tasks count too, until they are cleared. */
function CategorySize({ categoryId }: { categoryId: string }) {
  const { formatMessage } = useI18n();
  const tasks = useAtomValue(taskSelectors.byCategoryId(categoryId));
  // Two tasks with three subtasks between them count as 2.
  const categorySize = tasks.filter((task) => !isSubTask(task)).length;
  return (
    <span className="CategoryPlugin__size">
      {formatMessage('_.smart-type.category.options.sub-title', { categorySize })}
    </span>
  );
}
