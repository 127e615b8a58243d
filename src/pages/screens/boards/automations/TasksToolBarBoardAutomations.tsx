/*
 * Renders the toolbar button for a board's automations together with the dialog that it opens. The
 * dialog is imported through a lazy module, so its code isn't part of the toolbar's own bundle.
 * The parent owns the visibility, and the same toggle function both opens and closes the dialog.
 */
import { Zap } from 'lucide-react';
import { useRef } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { BareButton } from '../../../kit/buttons/BareButton';
import { getButtonLook } from '../../../kit/buttons/buttonLook';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';

/**
 * Stands outside the component, so that one loader outlasts the button's renders and mounts.
 */
const modalModule = new LazyModule(() => import('./BoardAutomationModal'));

interface TasksToolBarBoardAutomationsProps {
  board: BoardRecord;
  isVisible: boolean;
  toggleVisibility: () => void;
  /** "icon" hides the button's text, for narrow toolbars. */
  theme: 'label' | 'icon';
}

/** The button that opens the board's automations. */
export function TasksToolBarBoardAutomations({
  board,
  isVisible,
  toggleVisibility,
  theme,
}: TasksToolBarBoardAutomationsProps) {
  // Serves as tooltip, accessible name and visible text, so the button still has a name when the
  // icon theme drops the text.
  const name = useI18n().formatMessage('TasksToolBarSettings.automations');
  const button = useRef<HTMLButtonElement>(null);
  const { canViewAutomations } = useTeamBoardPermissions(board);
  // Without a loaded module there is nothing to render, so after a first click the dialog appears
  // only once its code has arrived.
  const modal = useLazyModule(modalModule, isVisible);
  return (
    <>
      <TooltipSmallInfo text={name} position="bottom">
        <BareButton
          ref={button}
          className={`${getButtonLook('plain')} TasksToolBar__button`}
          aria-label={name}
          disabled={!canViewAutomations}
          onClick={toggleVisibility}
        >
          <Zap aria-hidden />
          {theme === 'label' && name}
        </BareButton>
      </TooltipSmallInfo>
      {modal && (
        <modal.BoardAutomationModal
          board={board}
          fromRef={button}
          isVisible={isVisible}
          onClose={toggleVisibility}
        />
      )}
    </>
  );
}
