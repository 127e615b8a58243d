import { type Ref, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import {
  type BoardOrganizations,
  type BoardPlan,
  fetchSyncHttpAiBoardOrganizations,
  fetchSyncHttpAiBoardPlan,
} from '../../../data/ai/aiRequests';
import { useAiRequest } from '../../../data/ai/useAiRequest';
import { getPosition } from '../../../data/boards/newBoards';
import { useSyncCreateMultipleBoards } from '../../../data/boards/useSyncCreateMultipleBoards';
import { useKeptState } from '../../../data/settings/useKeptState';
import { useSyncContext } from '../../../data/store/SyncContext';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { useBackdropModalClose } from '../../../kit/modals/BackdropModalContext';
import {
  type ClosableFormHandle,
  closeUnlessRefused,
  DiscardConfirmation,
} from '../../../kit/modals/DiscardConfirmation';
import type { ModalProps } from '../../../kit/modals/openModal';
import { useOpenNewBoard } from '../../../widgets/boardForm/useOpenNewBoard';
import { useAssistantRequest } from '../useAssistantRequest';
import { BoardCreationStep } from './BoardCreationStep';
import { BoardPlanPreview } from './BoardPlanPreview';
import { createPlannedBoard } from './createPlannedBoard';
import { DescriptionForm } from './DescriptionForm';
import './BoardCreationModal.css';

interface BoardCreationModalProps extends ModalProps {
  spaceId: string;
}

/** Creates a board from the user's description. Use with `openModal`, after the workspace's consent. */
export function BoardCreationModal({ spaceId, isVisible, onClose }: BoardCreationModalProps) {
  const form = useRef<ClosableFormHandle>(null);
  return (
    <BackdropCardModal
      isVisible={isVisible}
      onClose={() => closeUnlessRefused(form.current, () => onClose())}
    >
      <BoardCreation ref={form} spaceId={spaceId} close={() => onClose()} />
    </BackdropCardModal>
  );
}

type Step = 'describe' | 'organize' | 'customize' | 'preview';

interface BoardCreationProps {
  ref: Ref<ClosableFormHandle>;
  spaceId: string;
  /** Closes the dialog without a question. */
  close: () => void;
}

function BoardCreation({ ref, spaceId, close }: BoardCreationProps) {
  const { formatMessage } = useI18n();
  const closeByUser = useBackdropModalClose();
  const { read } = useSyncContext();
  const requestOrganizations = useAiRequest(fetchSyncHttpAiBoardOrganizations);
  const requestPlan = useAiRequest(fetchSyncHttpAiBoardPlan);
  const createBoards = useSyncCreateMultipleBoards();
  const openBoard = useOpenNewBoard(close);
  const { isBusy, error, run, abort } = useAssistantRequest();
  // The last step is the current one.
  const [steps, setSteps] = useState<readonly Step[]>(['describe']);
  const [description, setDescription] = useKeptState('board description', '');
  const [customOrganization, setCustomOrganization] = useState('');
  const [chosen, setChosen] = useState('');
  const [found, setFound] = useState<BoardOrganizations | null>(null);
  const [plan, setPlan] = useState<{ content: BoardPlan; board: object } | null>(null);

  const goTo = (step: Step) => setSteps([...steps, step]);
  const goBack = () => {
    // A board that is being created can't be taken back, and another plan would create a second one.
    if (isBusy && steps.at(-1) === 'preview') return;
    abort();
    setSteps(steps.slice(0, -1));
  };
  const findOrganizations = () =>
    run(
      (signal) => requestOrganizations({ spaceId, description }, signal),
      (result) => {
        if (result.organizations.length === 0) return false;
        setFound(result);
        goTo('organize');
        return true;
      },
    );
  const makePlan = (organization: string) => {
    // The user may change their mind while the first choice is being worked on.
    abort();
    setChosen(organization);
    return run(
      (signal) => requestPlan({ spaceId, description, organization }, signal),
      (content) => {
        if (content.sections.length === 0) return false;
        const boards = Array.from(read().board.values()).filter((board) => board.spaceId === spaceId);
        const position = getPosition(new Map(boards.map((board) => [board.id, board])));
        setPlan({ content, board: createPlannedBoard(content, position) });
        goTo('preview');
        return true;
      },
    );
  };
  const create = ({ board }: { board: object }) =>
    run(
      () => createBoards({ spaceRecord: { id: spaceId }, data: [board as Record<string, unknown>] }),
      ([created]) => {
        if (created) openBoard(created);
        return created !== undefined;
      },
    );

  const step = steps.at(-1);
  const stepProps = {
    error,
    onBack: steps.length > 1 ? goBack : undefined,
    onClose: () => closeByUser?.(),
    confirmation: <DiscardConfirmation ref={ref} isModified={description.trim() !== ''} onClose={close} />,
  };
  if (step === 'organize') {
    return (
      <BoardCreationStep {...stepProps} key={step} heading="_.ai.boardCreation.heading.sectionsOrganization">
        <div className="BoardCreationModal__choices">
          {found?.organizations.map((organization, index) => (
            <ConfirmDialogButton
              key={organization}
              fullWidth
              size="large"
              autoFocus={index === 0}
              loading={isBusy && chosen === organization}
              onClick={() => void makePlan(organization)}
            >
              {organization}
            </ConfirmDialogButton>
          ))}
          <ConfirmDialogButton
            fullWidth
            size="large"
            onClick={() => {
              abort();
              goTo('customize');
            }}
          >
            {formatMessage('_.ai.boardCreation.customButton')}
          </ConfirmDialogButton>
        </div>
        {found?.isSample && <p className="BoardCreationModal__note">{formatMessage('_.ai.sampleTexts')}</p>}
      </BoardCreationStep>
    );
  }
  if (step === 'customize') {
    return (
      <BoardCreationStep
        {...stepProps}
        key={step}
        heading="_.ai.boardCreation.heading.customSectionOrganization"
      >
        <DescriptionForm
          text={customOrganization}
          placeholder="_.ai.boardCreation.placeholder.customSectionOrganization"
          isBusy={isBusy}
          onChange={setCustomOrganization}
          onSubmit={() => void makePlan(customOrganization)}
        />
      </BoardCreationStep>
    );
  }
  if (step === 'preview' && plan) {
    return (
      <BoardCreationStep {...stepProps} key={step} heading="_.ai.boardCreation.heading.final">
        <BoardPlanPreview plan={plan.content} />
        <div className="BoardCreationModal__buttons">
          <ConfirmDialogButton autoFocus theme="primary" loading={isBusy} onClick={() => void create(plan)}>
            {formatMessage('_.buttons.create')}
          </ConfirmDialogButton>
        </div>
      </BoardCreationStep>
    );
  }
  return (
    <BoardCreationStep {...stepProps} key={step} heading="_.ai.boardCreation.heading.projectDescription">
      <DescriptionForm
        text={description}
        placeholder="_.ai.boardCreation.placeholder.projectDescription"
        footnote="_.ai.boardCreation.placeholder.dataSharingFootnote"
        isBusy={isBusy}
        onChange={setDescription}
        onSubmit={() => void findOrganizations()}
      />
    </BoardCreationStep>
  );
}
