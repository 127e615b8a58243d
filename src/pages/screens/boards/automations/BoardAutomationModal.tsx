import { useSetAtom } from 'jotai';
import { type RefObject, Suspense, useLayoutEffect, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { requestIdState } from '../../../data/automations/boardAutomationsListQuery';
import { UnsafeHeightTransition } from '../../../kit/animation/UnsafeHeightTransition';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { ErrorBoundary } from '../../../kit/placeholders/ErrorBoundary';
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
    <BackdropCardModal {...modalProps} frameLess>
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
  // Each opening loads the list again. The content must not read the previous one first.
  useLayoutEffect(() => {
    reload();
    setIsReset(true);
  }, [reload]);
  if (!isReset) return null;
  return (
    <ErrorBoundary
      fallback={
        <p className="BoardAutomationModal__error">
          <FormattedMessage id="_.errors.unknown.please-try-again" />
        </p>
      }
    >
      <Suspense fallback={<WelcomeScreen isLoading />}>
        <BoardAutomationContent board={board} onReset={reload} />
      </Suspense>
    </ErrorBoundary>
  );
}
