import { useSetAtom } from 'jotai';
import { type RefObject, Suspense, useLayoutEffect, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { requestIdState } from '../../../data/automations/boardAutomationsListQuery';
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
  const reload = useStableCallback(() => setRequestId((id) => id + 1));
  const [isReset, setIsReset] = useState(false);
  const [retries, setRetries] = useState(0);
  // Each opening loads the list again. The content must not read the previous one first.
  useLayoutEffect(() => {
    reload();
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
            reload();
            setRetries((count) => count + 1);
          }}
        />
      }
    >
      <Suspense fallback={<WelcomeScreen isLoading />}>
        <BoardAutomationContent board={board} onReset={reload} />
      </Suspense>
    </ErrorBoundary>
  );
}

function LoadError({ board, onRetry }: { board: BoardRecord; onRetry: () => void }) {
  const close = useBackdropModalClose();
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
