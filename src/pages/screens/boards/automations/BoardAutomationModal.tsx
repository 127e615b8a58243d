/*
 * Shows the automations of one board in a modal dialog and handles the loading and retrying of
 * their list. The dialog first mounts a loader that raises a shared request id before anything
 * reads the list, and then renders the content inside an error boundary. The content reads the
 * list through an atom and shows the welcome screen in its loading state until there is a first
 * result. A failed load ends in the boundary, whose retry raises the id again and remounts the
 * content.
 */
import { useAtomValue, useSetAtom } from 'jotai';
import { unwrap } from 'jotai/utils';
import { type RefObject, useLayoutEffect, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import type { BoardAutomation } from '../../../data/automations/BoardAutomation';
import {
  boardAutomationsListQuery,
  requestIdState,
} from '../../../data/automations/boardAutomationsListQuery';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { LoadErrorMessage } from '../../../data/rest/LoadErrorMessage';
import { useRetryOnline } from '../../../data/rest/useRetryOnline';
import { UnsafeHeightTransition } from '../../../kit/animation/UnsafeHeightTransition';
import { ButtonRounded } from '../../../kit/buttons/ButtonRounded';
import { CloseButton } from '../../../kit/buttons/CloseButton';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { useBackdropModalClose } from '../../../kit/modals/BackdropModalContext';
import { ErrorBoundary } from '../../../kit/placeholders/ErrorBoundary';
import { AutomationHeader } from './AutomationHeader';
import { BoardAutomationContent } from './BoardAutomationContent';
import { WelcomeScreen } from './WelcomeScreen';
import './BoardAutomationModal.css';

interface BoardAutomationModalProps {
  board: BoardRecord;
  /** The button that the dialog animates from. */
  fromRef: RefObject<Element | null>;
  isVisible: boolean;
  onClose: () => void;
}

/** The board's automations, in a dialog over the board. */
export function BoardAutomationModal({ board, ...modalProps }: BoardAutomationModalProps) {
  return (
    <BackdropCardModal {...modalProps} frameLess position="top">
      <UnsafeHeightTransition>
        <LoadedContent board={board} />
      </UnsafeHeightTransition>
    </BackdropCardModal>
  );
}

function LoadedContent({ board }: { board: BoardRecord }) {
  const setRequestId = useSetAtom(requestIdState);
  // The identity has to stay the same, because the layout effect below depends on it. A function
  // that changed with each render would start another load each time.
  const reload = useStableCallback(() => setRequestId((id) => id + 1));
  const [isReset, setIsReset] = useState(false);
  // Serves as the key of the error boundary. Going from 0 to 1 replaces the boundary, which would
  // otherwise hold on to the error it has caught.
  const [retries, setRetries] = useState(0);
  // Each opening loads the list again. The content must not read the previous one first.
  useLayoutEffect(() => {
    reload();
    // An update in a layout effect is rendered before the browser paints, so the empty first
    // render isn't seen.
    setIsReset(true);
  }, [reload]);
  if (!isReset) return null;
  return (
    <ErrorBoundary
      key={retries}
      fallback={
        <LoadError
          board={board}
          onRetry={() => {
            // The remounted content has to find a new request id, or it could read the failed
            // result again.
            reload();
            setRetries((count) => count + 1);
          }}
        />
      }
    >
      <CurrentContent board={board} onReset={reload} />
    </ErrorBoundary>
  );
}

/** React would show a Suspense fallback for at least 300 ms, and the dialog would then change its size in full view. */
function CurrentContent({ board, onReset }: { board: BoardRecord; onReset: () => void }) {
  const { canViewAutomations } = useTeamBoardPermissions(board);
  const query = boardAutomationsListQuery(canViewAutomations ? board.id : null);
  // After a change, the previous list stays until the new one has loaded.
  const [keepPrevious] = useState(() => (previous?: readonly BoardAutomation[]) => previous);
  // unwrap caches its atom by the query and the fallback function. The fallback therefore lives in
  // state, since an inline function would lead to a new atom in every render. If the query fails,
  // the error is thrown here during the render, which is how it reaches the error boundary.
  const automations = useAtomValue(unwrap(query, keepPrevious));
  // There is no list before the first result. An empty list is truthy and goes on to the content.
  if (!automations) return <WelcomeScreen isLoading />;
  return <BoardAutomationContent board={board} automations={automations} onReset={onReset} />;
}

function LoadError({ board, onRetry }: { board: BoardRecord; onRetry: () => void }) {
  const close = useBackdropModalClose();
  // The hook gets the same handler as the button, so both ways of retrying also remount the
  // content.
  useRetryOnline(onRetry);
  return (
    <div className="BoardAutomationModal__error">
      <AutomationHeader board={board}>{close && <CloseButton onClick={close} />}</AutomationHeader>
      <p role="alert">
        <LoadErrorMessage />
      </p>
      <ButtonRounded theme="secondary" onClick={onRetry}>
        <FormattedMessage id="_.buttons.retry" />
      </ButtonRounded>
    </div>
  );
}
