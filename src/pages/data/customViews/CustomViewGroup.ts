import type { CustomViewType } from '../../../model/enums/CustomViewType';
import type { BoardRecord } from '../../../model/records/BoardRecord';
import type { CardRecord } from '../../../model/records/CardRecord';
import type { Member } from '../../../model/records/Member';
import type { SectionRecord } from '../../../model/records/SectionRecord';
import type { TimeTracker } from '../timeTracking/timeTrackerRequests';

/** A period of whole days. `from` is its first millisecond. */
export interface CustomViewInterval {
  readonly from: number;
  readonly to: number;
  readonly title: string;
  readonly subTitle?: string | undefined;
}

/** A member of one of the view's boards, or a former member with tracked time. */
export type CustomViewMember = Member<unknown>;

export type CustomViewGroupHeading =
  /** Null stands for the cards without an assignee. */
  | { readonly type: CustomViewType.PEOPLE; readonly member: CustomViewMember | null }
  | { readonly type: CustomViewType.DUE_DATE; readonly interval: CustomViewInterval }
  | {
      readonly type: CustomViewType.BOARDS_AND_SECTIONS;
      readonly board: BoardRecord;
      readonly section: SectionRecord;
    }
  | { readonly type: 'BOARDS'; readonly board: BoardRecord };

/** One card in a column. A card with several assignees has an entry in the column of each. */
export interface CustomViewCardEntry {
  /** The card's ID. */
  readonly id: string;
  readonly board: BoardRecord;
  readonly section: SectionRecord;
  readonly card: CardRecord;
  /** The start of the day, week or month under which a completed card is listed in its column. */
  readonly subGroup?: { readonly type: 'time'; readonly value: number } | undefined;
  readonly timesheet?: readonly TimeTracker[] | undefined;
}

/** One column of a custom view. */
export interface CustomViewGroup {
  readonly id: string;
  readonly heading: CustomViewGroupHeading;
  readonly cards: readonly CustomViewCardEntry[];
}
