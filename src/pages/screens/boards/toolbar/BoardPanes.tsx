import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useSyncTags } from '../../../data/tags/useSyncTags';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { useBoardRouter } from '../../../navigation/routes/useBoardRouter';
import { TagsDialog } from '../../../widgets/boardTags/TagsDialog';

const sectionsModule = new LazyModule(() => import('../sections/SectionsTooltip'));

/** The dialogs that manage the board's tags and sections. Each has a path of its own. */
export function BoardPanes({ boardId, readonly }: { boardId: string; readonly: boolean }) {
  const { openPane, closePane } = useBoardRouter();
  const { sortedTagsList, ...tagOperations } = useSyncTags(boardId);
  const sections = useLazyModule(sectionsModule, openPane === 'sections');
  return (
    <>
      <TagsDialog
        {...tagOperations}
        isVisible={openPane === 'tags'}
        possibleTags={sortedTagsList}
        shouldDisallowSelection
        readonly={readonly}
        alternateListTitle={<FormattedMessage id="TasksToolBarBoardTagsTooltip.board-tags" />}
        onClose={() => closePane('tags')}
      />
      {sections && (
        <sections.SectionsTooltip
          boardId={boardId}
          isVisible={openPane === 'sections'}
          readonly={readonly}
          onClose={() => closePane('sections')}
        />
      )}
    </>
  );
}
