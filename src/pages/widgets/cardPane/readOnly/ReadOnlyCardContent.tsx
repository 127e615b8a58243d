/*
 * Converts the raw data of checklists, items and attachments into records and passes them to the
 * components that display them. The data comes from the props alone, and items and attachments
 * that do not belong in the view are dropped on the way.
 */
import { CardAttachmentStatus } from '../../../../model/enums/CardAttachmentStatus';
import { CardAttachmentRecord } from '../../../../model/records/CardAttachmentRecord';
import { CardChecklistItemRecord } from '../../../../model/records/CardChecklistItemRecord';
import { CardChecklistRecord } from '../../../../model/records/CardChecklistRecord';
import type { RecordData } from '../../../data/rest/RecordData';
import { FileAttachments } from '../../attachments/FileAttachments';
import { ReadOnlyCheckLists } from '../../checklists/ReadOnlyCheckLists';

/**
 * Plain data as both connectors hold it. It is turned into records only while rendering.
 */
export interface ReadOnlyCardContentProps {
  checklistsData: readonly RecordData<'cardChecklist'>[];
  /** May include the items of other cards' checklists. */
  checklistItemsData: readonly RecordData<'checklistItem'>[];
  /**
   * May include deleted ones. They are dropped by the status of the finished record, after the
   * conversion.
   */
  attachmentsData: readonly RecordData<'cardAttachment'>[];
}

/** The checklists and attachments of a card that is not in the store. */
export function ReadOnlyCardContent({
  sectionId,
  checklistsData,
  checklistItemsData,
  attachmentsData,
}: ReadOnlyCardContentProps & { sectionId: string | null }) {
  // With a single checklist `list`, an item of `list` passes and an item of `other` does not. The
  // element type `unknown` lets `has` take a `checklistId` whatever its declared type is.
  const checklistIds = new Set<unknown>(checklistsData.map(({ id }) => id));
  return (
    <>
      <ReadOnlyCheckLists
        sectionId={sectionId}
        checklists={checklistsData.map((data) => CardChecklistRecord.create(data))}
        items={checklistItemsData
          .filter(({ checklistId }) => checklistIds.has(checklistId))
          .map((data) => CardChecklistItemRecord.create(data))}
      />
      <FileAttachments
        alwaysAsRows
        displayThumbnail={false}
        fileAttachments={attachmentsData
          .map((data) => CardAttachmentRecord.create(data))
          .filter(({ status }) => status !== CardAttachmentStatus.DELETED)}
      />
    </>
  );
}
