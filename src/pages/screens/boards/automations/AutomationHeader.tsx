import type { ReactNode } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { useBackdropModalHeaderId } from '../../../kit/modals/BackdropModalContext';
import { BoardName } from '../../../widgets/boardIcon/BoardName';
import './AutomationHeader.css';

interface AutomationHeaderProps {
  board: BoardRecord;
  /** Rendered before the title. */
  back?: ReactNode;
  /** Rendered at the end. */
  children?: ReactNode;
}

/** The header of the list and of the editor. It is also the accessible name of the dialog. */
export function AutomationHeader({ board, back, children }: AutomationHeaderProps) {
  return (
    <header className="AutomationHeader">
      {back}
      <h2 id={useBackdropModalHeaderId()} className="u-cut">
        <FormattedMessage
          id="_.boardAutomations.header"
          values={{
            boardName: board.emoji ? (
              <BoardName board={board} />
            ) : (
              <bdi data-private="lipsum">{board.name}</bdi>
            ),
          }}
        />
      </h2>
      {children}
    </header>
  );
}
