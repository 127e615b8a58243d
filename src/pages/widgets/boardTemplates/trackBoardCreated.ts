/*
 * Reports a new board as one or two analytics events: first whether it came from a template or
 * started blank, then the added members, if there are any. With a null tracker, nothing is sent.
 */
import { WORKSPACE_TEMPLATES_TAG_ID } from '../../../model/config/boardTemplates';
import type { AnalyticsTracker } from '../../analytics/AnalyticsProvider';
import type { BoardTemplate } from '../../data/boards/boardTemplateRequests';

interface CreatedBoard {
  readonly boardId: string;
  /** Undefined for a blank board. */
  readonly template: BoardTemplate | undefined;
  /**
   * Reported only together with a template; for a blank board it has no effect.
   */
  readonly isWithoutContent: boolean;
  readonly memberCount: number;
}

/** Sends the usage events for a board that was created from the template browser. */
export function trackBoardCreated(
  analytics: Pick<AnalyticsTracker, 'track'> | null,
  { boardId, template, isWithoutContent, memberCount }: CreatedBoard,
): void {
  if (template) {
    // The number is 1 if the template carries the workspace tag, otherwise 0.
    analytics?.track('template_selected', {
      extra_str1: boardId,
      extra_str2: template.id,
      extra_str3: isWithoutContent ? 'without_content' : 'with_content',
      extra_double1: Number(template.tags.includes(WORKSPACE_TEMPLATES_TAG_ID)),
    });
  } else {
    analytics?.track('template_screen_create_empty', { extra_str1: boardId });
  }
  if (memberCount > 0) {
    // One event carries the whole count: three members give a single event with 3.
    analytics?.track('board_member_added', {
      extra_str1: boardId,
      extra_str2: 'board_create',
      extra_double1: memberCount,
    });
  }
}
