/*
 * Lists the board's archived sections that match the search, each with its name and the number of
 * its cards. It shares `useArchiveList` and the row components with the list of cards, but a
 * section has no preview and its menu offers nothing but restoring. The list's `processingIds`
 * tell a row to show that its restore is under way.
 */
import { ArchiveRestore } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { useArchivedSectionsApi } from '../../../data/boards/useArchiveApi';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { Badge } from '../../../kit/indicators/Badge';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import { ArchiveItem } from './ArchiveItem';
import { ArchiveRows } from './ArchiveRows';
import { useArchiveList } from './useArchiveList';
import './ArchiveDrawerSections.css';

export function ArchiveDrawerSections({ board, search }: { board: BoardRecord; search: string }) {
  const { formatMessage } = useI18n();
  // Restoring a section needs the right to edit the board, and also the right to archive cards if
  // it has cards. Without the latter, a section with `cardCount` 0 can be restored, but one with
  // 45 cannot.
  const { canUserEditBoard, canArchiveCards } = useTeamBoardPermissions(board);
  const list = useArchiveList(useArchivedSectionsApi(), board.id, search);
  return (
    <ArchiveRows
      list={list}
      noMatchesText="ArchiveDrawerSections.noSections"
      renderItem={({ id, name, cardCount }) => (
        <ArchiveItem
          isProcessing={list.processingIds.includes(id)}
          actions={[
            {
              text: formatMessage('_.archive.bringBackToBoard'),
              icon: <ArchiveRestore aria-hidden />,
              isAllowed: canUserEditBoard && (cardCount === 0 || canArchiveCards),
              run: () => list.restore(id),
            },
          ]}
        >
          <div className="ArchiveSection">
            <span className="u-cut" dir="auto" data-private="lipsum">
              {name}
            </span>
            <TooltipSmallInfo text={formatMessage('ArchiveSection.cardCountTooltip')} excludeArrow>
              <span className="ArchiveSection__count">
                <Badge count={cardCount} showZero />
              </span>
            </TooltipSmallInfo>
          </div>
        </ArchiveItem>
      )}
    />
  );
}
