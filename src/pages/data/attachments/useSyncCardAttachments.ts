import { useMemo } from 'react';
import { areArraysShallowEqual } from '../../../base/areArraysShallowEqual';
import type { CardAttachmentRecord } from '../../../model/records/CardAttachmentRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { createDerivedSelector } from '../store/createDerivedSelector';
import { getChildren } from '../store/getChildren';
import { useSyncStoreSubscription } from '../store/useSyncStoreSubscription';
import { useAttachmentUploads } from '../uploads/AttachmentsContext';
import { useSyncRemoveCardAttachment } from './useSyncRemoveCardAttachment';

/** Returns a card's attachments, oldest first, and its pending uploads. */
export function useSyncCardAttachments(cardId: string) {
  const analytics = useAnalytics();
  const { attachmentsUploadStates: states, abortAttachmentUpload } = useAttachmentUploads();
  const remove = useSyncRemoveCardAttachment();
  const selector = useMemo(
    () =>
      createDerivedSelector<readonly CardAttachmentRecord[]>(
        ['cardAttachment'],
        (store) =>
          getChildren(store.cardsAttachmentIds, cardId, store.cardAttachment).sort(
            (a, b) => a.creationDate - b.creationDate,
          ),
        areArraysShallowEqual,
      ),
    [cardId],
  );
  return {
    attachments: useSyncStoreSubscription(selector),
    attachmentsUploadStates: useMemo(
      () => [...states.values()].filter(({ taskId }) => taskId === cardId),
      [states, cardId],
    ),
    abortAttachmentUpload,
    removeAttachment(id: string): void {
      analytics?.track('removed_attachment', { extra_str1: cardId });
      remove({ id });
    },
  };
}
