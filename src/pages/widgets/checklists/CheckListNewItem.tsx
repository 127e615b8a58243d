import { useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useI18n } from '../../../i18n/useI18n';
import { CardCheckListStatus } from '../../../model/enums/CardCheckListStatus';
import type { CardChecklistRecord } from '../../../model/records/CardChecklistRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useSyncCreateChecklistItem } from '../../data/checklists/useSyncCreateChecklistItem';
import { useLostItemDraft } from '../../data/settings/newItemDrafts';
import { useSyncContext } from '../../data/store/SyncContext';
import { NewSubTaskItem } from '../subTasks/NewSubTaskItem';
import { NewSubTaskItemButton } from '../subTasks/NewSubTaskItemButton';

interface CheckListNewItemProps {
  checklist: Pick<CardChecklistRecord, 'id' | 'cardId'>;
  sectionId: string | null;
  isOpenAtFirst: boolean;
  onAdded: () => void;
}

/** The button below a checklist, which turns into the field for adding items. */
export function CheckListNewItem({ checklist, sectionId, isOpenAtFirst, onAdded }: CheckListNewItemProps) {
  const label = useI18n().formatMessage('NewCheckListItemButton.text');
  const analytics = useAnalytics();
  const { read } = useSyncContext();
  const createItem = useSyncCreateChecklistItem();
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(useLostItemDraft(checklist.id) !== '');
  // The field opens after the menu that created the checklist has returned the focus to its button.
  useEffect(() => {
    if (!isOpenAtFirst) return;
    button.current?.scrollIntoView({ block: 'center' });
    setIsOpen(true);
  }, [isOpenAtFirst]);

  const add = (names: readonly string[]) => {
    // The field also saves its text when it unmounts. If somebody else has deleted the checklist, which has then left
    // the store, the service returns the text in a notification.
    if (read().cardChecklist.get(checklist.id)?.status === CardCheckListStatus.DELETED) return;
    for (const name of names) createItem({ checklistId: checklist.id, name });
    onAdded();
  };
  const addLines = (lines: readonly string[]) => {
    add(lines);
    analytics?.track('added_multiple', {
      extra_str1: 'checklist',
      extra_str2: read().section.get(sectionId ?? '')?.boardId ?? '',
      extra_str3: checklist.cardId,
      extra_double1: lines.length,
    });
  };
  const close = ({ hasFocus }: { hasFocus: boolean }) => {
    if (!hasFocus) return setIsOpen(false);
    flushSync(() => setIsOpen(false));
    button.current?.focus();
  };

  if (!isOpen) return <NewSubTaskItemButton ref={button} label={label} onClick={() => setIsOpen(true)} />;
  return (
    <NewSubTaskItem
      parentId={checklist.id}
      closesEagerly
      label={label}
      onCreate={(name) => add([name])}
      onCreateMultiple={addLines}
      onClose={close}
    />
  );
}
