import { useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import type { BoardTemplate } from '../../data/boards/boardTemplateRequests';
import { type NewBoard, useSyncCreateBoard } from '../../data/boards/useSyncCreateBoard';
import { isHttpError } from '../../data/rest/createHttpError';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { BackdropCardModal } from '../../kit/modals/BackdropCardModal';
import { AppSidebarCreateBoardModalContent } from '../../widgets/boardForm/AppSidebarCreateBoardModalContent';
import { useOpenNewBoard } from '../../widgets/boardForm/useOpenNewBoard';
import { BrowseTemplates } from '../../widgets/boardTemplates/BrowseTemplates';
import { BrowseTemplatesModalContent } from '../../widgets/boardTemplates/BrowseTemplatesModalContent';
import { toTemplateEntry } from '../../widgets/boardTemplates/templateEntries';
import { trackBoardCreated } from '../../widgets/boardTemplates/trackBoardCreated';
import { useTemplateData } from '../../widgets/boardTemplates/useTemplateData';
import { type CreationFlowProps, useCreationFlow } from './useCreationFlow';

/**
 * The dialog that starts with the templates. Choosing one creates the board at once, under the template's
 * name; only a blank board asks for a name.
 */
export function CreateBoardTemplateFirst({ isVisible, ...props }: CreationFlowProps) {
  return (
    <BackdropCardModal frameLess isVisible={isVisible} onClose={props.onClose}>
      <TemplateFirstSteps {...props} />
    </BackdropCardModal>
  );
}

function TemplateFirstSteps({ spaceId, onClose }: Omit<CreationFlowProps, 'isVisible'>) {
  const { locale } = useI18n();
  const analytics = useAnalytics();
  const spaceRecord = useSyncQueryModelById('space', spaceId);
  const { isCreating, run } = useCreationFlow();
  const createBoard = useSyncCreateBoard();
  const { templateData, refetch } = useTemplateData(spaceId);
  const openBoard = useOpenNewBoard(onClose);
  const [isNaming, setIsNaming] = useState(false);
  const [chosenTemplateId, setChosenTemplateId] = useState<string>();

  function create(values: Omit<NewBoard, 'id' | 'spaceRecord'>, template?: BoardTemplate) {
    if (!spaceRecord) return;
    void run(async (id) => {
      setChosenTemplateId(template?.id);
      const board = await createBoard({ ...values, spaceRecord, id }).catch((error) => {
        VelmoErrorReporter.addBreadcrumb({
          type: 'createBoardTemplateFirst',
          message: 'failed to create a board',
        });
        // Another member has deleted the template.
        if (isHttpError(error) && error.status === 404) refetch();
        throw error;
      });
      trackBoardCreated(analytics, {
        boardId: board.id,
        template,
        isWithoutContent: values.excludeCardsFromTemplateData ?? false,
        memberCount: values.members.size,
      });
      openBoard(board);
    });
  }

  if (isNaming) {
    return (
      <AppSidebarCreateBoardModalContent
        initialSpaceId={spaceId}
        disabled={isCreating}
        loading={isCreating}
        onClose={onClose}
        onContinue={({ boardName: name, boardMembers: members, isPrivate, spaceInvites }) =>
          create({ name, members, isPrivate, spaceInvites })
        }
      />
    );
  }
  return (
    <BrowseTemplatesModalContent onClose={onClose}>
      <BrowseTemplates
        {...templateData}
        refetch={refetch}
        analyticsSource="new_board_template_first"
        selectedTemplateId={isCreating ? chosenTemplateId : undefined}
        onCreateBlankTemplateClick={() => setIsNaming(true)}
        onSelectTemplate={(template, templateDataKey, excludeCardsFromTemplateData) => {
          const name = toTemplateEntry(template, locale).title.trim();
          create({ name, members: new Map(), templateDataKey, excludeCardsFromTemplateData }, template);
        }}
      />
    </BrowseTemplatesModalContent>
  );
}
