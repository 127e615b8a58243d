/*
 * Connects the template browser to the connector that creates boards, so that choosing a template
 * is already the last step. The connector supplies the templates, the current selection and
 * `onCreate`; the browser calls `onCreate` with a template, or without one for a blank board. The
 * name is never asked for: it is the template's trimmed title in the user's language, or a
 * translated default.
 */
import type { ComponentProps } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { BrowseTemplates } from '../../widgets/boardTemplates/BrowseTemplates';
import { BrowseTemplatesConnector } from '../../widgets/boardTemplates/BrowseTemplatesConnector';
import { toTemplateEntry } from '../../widgets/boardTemplates/templateEntries';

type ConnectorProps = ComponentProps<typeof BrowseTemplatesConnector>;

/**
 * The first group of props goes to the connector. The second reaches the browser through
 * `browserProps`, which is spread before `templateData`, so the connector's data wins if both have
 * a prop of the same name.
 */
interface FirstBoardTemplatesProps
  extends Pick<ConnectorProps, 'spaceRecord' | 'boardMembers' | 'onBoardCreated' | 'onError'>,
    Pick<
      ComponentProps<typeof BrowseTemplates>,
      'title' | 'subtitle' | 'analyticsSource' | 'initialTag' | 'teamType'
    > {}

/** Creates a board from the chosen template, or a blank one, without further questions. */
export function FirstBoardTemplates({
  spaceRecord,
  boardMembers,
  onBoardCreated,
  onError,
  ...browserProps
}: FirstBoardTemplatesProps) {
  const { formatMessage, locale } = useI18n();
  return (
    <BrowseTemplatesConnector
      spaceRecord={spaceRecord}
      boardMembers={boardMembers}
      onBoardCreated={onBoardCreated}
      onError={onError}
      boardName={(template) =>
        template ? toTemplateEntry(template, locale).title.trim() : formatMessage('Onboarding.myNewBoard')
      }
      isInActiveFlow
    >
      {({ templateData, refetch, selectedTemplate, isCreatingBlankBoard, onCreate }) => (
        <BrowseTemplates
          {...browserProps}
          {...templateData}
          refetch={refetch}
          selectedTemplateId={selectedTemplate?.id}
          isCreatingBlankBoard={isCreatingBlankBoard}
          onSelectTemplate={onCreate}
          onCreateBlankTemplateClick={() => onCreate()}
        />
      )}
    </BrowseTemplatesConnector>
  );
}
