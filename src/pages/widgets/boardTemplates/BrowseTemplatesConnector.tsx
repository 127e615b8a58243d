import { type ReactNode, useEffect, useId, useRef, useState } from 'react';
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import type { BoardRecord } from '../../../model/records/BoardRecord';
import type { SpaceRecord } from '../../../model/records/SpaceRecord';
import { captureException } from '../../../model/utils/captureException';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import type { BoardTemplate } from '../../data/boards/boardTemplateRequests';
import type { ChosenMembers } from '../../data/boards/newBoards';
import { useSyncCreateBoard } from '../../data/boards/useSyncCreateBoard';
import { isHttpError } from '../../data/rest/createHttpError';
import { RequestErrorMessage } from '../../data/rest/RequestErrorMessage';
import { errorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { trackBoardCreated } from './trackBoardCreated';
import { type TemplateData, useTemplateData } from './useTemplateData';

interface TemplateCreation extends TemplateData {
  /** Without arguments, creates a blank board. */
  readonly onCreate: (template?: BoardTemplate, templateDataKey?: string, isWithoutContent?: boolean) => void;
  /** The template from which a board is being created. */
  readonly selectedTemplate: BoardTemplate | undefined;
  readonly isCreatingBlankBoard: boolean;
}

interface BrowseTemplatesConnectorProps {
  spaceRecord: SpaceRecord;
  boardName: string | ((template: BoardTemplate | undefined) => string);
  boardMembers: ChosenMembers;
  spaceInvites?: readonly string[] | undefined;
  isPrivate?: boolean | undefined;
  /** Each time this turns true, one more board can be created. */
  isInActiveFlow: boolean;
  onBoardCreated: (
    space: SpaceRecord,
    board: BoardRecord,
    template: BoardTemplate | undefined,
    isWithoutContent: boolean,
  ) => void;
  /** Called when the templates could not be loaded or the board not created. The user sees a message. */
  onError?: (() => void) | undefined;
  children: (creation: TemplateCreation) => ReactNode;
}

/** Loads a workspace's templates and creates one board from the user's choice. */
export function BrowseTemplatesConnector({
  spaceRecord,
  boardName,
  boardMembers,
  spaceInvites = [],
  isPrivate = false,
  isInActiveFlow,
  onBoardCreated,
  onError,
  children,
}: BrowseTemplatesConnectorProps) {
  const data = useTemplateData(spaceRecord.id, onError);
  const createBoard = useSyncCreateBoard();
  const analytics = useAnalytics();
  const toasts = useMiniToastNotifications();
  const toastId = useId();
  // Set from the start of the creation on. Without a template, the board is blank.
  const [choice, setChoice] = useState<{ readonly template: BoardTemplate | undefined } | null>(null);
  const flow = useRef<{ readonly boardId: string; readonly choiceKey: string; hasStarted: boolean }>(null);

  useEffect(() => {
    if (!isInActiveFlow) return;
    flow.current = null;
    setChoice(null);
  }, [isInActiveFlow]);

  async function create(template?: BoardTemplate, templateDataKey?: string, isWithoutContent = false) {
    if (flow.current?.hasStarted) return;
    // If a response was lost, the board may exist. Only the same choice may lead to it.
    const choiceKey = JSON.stringify([template?.id, isWithoutContent]);
    const boardId =
      flow.current?.choiceKey === choiceKey ? flow.current.boardId : createGlobalModelId('uuid4');
    const current = { boardId, choiceKey, hasStarted: true };
    flow.current = current;
    analytics?.track('added_board');
    setChoice({ template });
    let board: BoardRecord;
    try {
      board = await createBoard({
        spaceRecord,
        id: boardId,
        name: typeof boardName === 'string' ? boardName : boardName(template),
        members: boardMembers,
        isPrivate,
        spaceInvites,
        templateDataKey,
        excludeCardsFromTemplateData: isWithoutContent,
      });
    } catch (error) {
      captureException(error);
      current.hasStarted = false;
      setChoice(null);
      toasts.set({ ...errorNotification(<RequestErrorMessage error={error} />), id: toastId });
      onError?.();
      // Another member has deleted the template.
      if (isHttpError(error) && error.status === 404) data.refetch();
      return;
    }
    toasts.delete(toastId);
    const memberCount = boardMembers.size;
    trackBoardCreated(analytics, { boardId: board.id, template, isWithoutContent, memberCount });
    onBoardCreated(spaceRecord, board, template, isWithoutContent);
  }

  return children({
    ...data,
    selectedTemplate: choice?.template,
    isCreatingBlankBoard: choice !== null && !choice.template,
    onCreate: (...values) => void create(...values),
  });
}
