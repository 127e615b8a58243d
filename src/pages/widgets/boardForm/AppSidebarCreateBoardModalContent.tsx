/*
 * Collects a board's name, members, invitations and privacy, and hands them to `onContinue` as one
 * result. The name gates the rest: the member manager appears, and submitting becomes possible,
 * once the trimmed name isn't empty and the workspace record is there. Members and invitations
 * live here in `people`, which `NewBoardMembers` updates through the state setter. Passing an
 * earlier result back as `initialResult` restores the choices when the form is mounted again.
 */
import { type FormEvent, useEffect, useId, useState } from 'react';
import { capitalize } from '../../../base/capitalize';
import { useI18n } from '../../../i18n/useI18n';
import { BOARD_NAME_MAX_LENGTH } from '../../../model/config/limits';
import type { SpaceRecord } from '../../../model/records/SpaceRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useKeptState } from '../../data/settings/useKeptState';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { CloseButton } from '../../kit/buttons/CloseButton';
import { ConfirmDialogButton } from '../../kit/buttons/ConfirmDialogButton';
import { TextField } from '../../kit/fields/TextField';
import { useBackdropModalHeaderId } from '../../kit/modals/BackdropModalContext';
import { Breadcrumbs } from '../../kit/navigation/Breadcrumbs';
import { Switch } from '../../kit/toggles/Switch';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';
import { NewBoardMembers, type NewBoardPeople } from './NewBoardMembers';
import './AppSidebarCreateBoardModalContent.css';

export interface BoardFormResult extends NewBoardPeople {
  readonly spaceRecord: SpaceRecord;
  readonly isPrivate: boolean;
  /** Trimmed, and never empty. */
  readonly boardName: string;
}

interface AppSidebarCreateBoardModalContentProps {
  /**
   * Selects the workspace record that the form shows and returns. The form offers no way to choose
   * another one.
   */
  initialSpaceId: string;
  /** What the user entered before, when they return to the form. */
  initialResult?: BoardFormResult | null;
  /**
   * Adds a heading, which then takes over the modal's header ID from the breadcrumbs, so that only
   * one element carries the ID.
   */
  createFirstBoard?: boolean | undefined;
  hideCloseButton?: boolean | undefined;
  /**
   * Removes only the switch. The result still has `isPrivate`, with the value from `initialResult`
   * or else false.
   */
  hideMakePrivate?: boolean | undefined;
  hidePermissions?: boolean | undefined;
  autoFocus?: boolean | undefined;
  disabled?: boolean | undefined;
  loading?: boolean | undefined;
  onContinue: (result: BoardFormResult) => void;
  /**
   * Without this callback there is no close button, whatever `hideCloseButton` says.
   */
  onClose?: (() => void) | undefined;
}

/** Asks for the name, the members and the privacy of a new board. The caller creates the board. */
export function AppSidebarCreateBoardModalContent({
  initialSpaceId,
  initialResult = null,
  createFirstBoard = false,
  hideCloseButton = false,
  hideMakePrivate = false,
  hidePermissions = false,
  autoFocus = true,
  disabled = false,
  loading = false,
  onContinue,
  onClose,
}: AppSidebarCreateBoardModalContentProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  // While this is missing, the first breadcrumb is empty, the member manager stays away and the
  // form can't be submitted.
  const spaceRecord = useSyncQueryModelById('space', initialSpaceId);
  const headerId = useBackdropModalHeaderId();
  // The submit button sits in the footer, outside the form element, and belongs to the form only
  // through this ID. Without the link, neither a click on it nor the Enter key in the name field
  // would go through that button.
  const formId = useId();
  const [text, setText] = useKeptState('new board', initialResult?.boardName ?? '');
  const [isPrivate, setIsPrivate] = useState(initialResult?.isPrivate ?? false);
  // An `initialResult` is stored whole, so at run time this object may also hold an older name,
  // privacy and workspace record, although its type doesn't show them.
  const [people, setPeople] = useState<NewBoardPeople>(
    initialResult ?? { boardMembers: new Map(), spaceInvites: [] },
  );

  // The field keeps the raw text, so that a space typed between two words isn't swallowed. " Road
  // map " becomes "Road map" here, and a text of spaces only counts as no name.
  const boardName = text.trim();
  const hasName = boardName !== '';
  const canSubmit = hasName && !!spaceRecord && !disabled;
  // Depends on whether there is a name, not on the name itself, so typing further letters doesn't
  // track again. Clearing the field and starting over does.
  useEffect(() => {
    if (hasName) analytics?.track('board_member_management_entered', { extra_str2: 'board_menu' });
  }, [hasName, analytics]);

  function handleSubmit(event: FormEvent) {
    // Keeps the browser from submitting the form itself, which would load a new page.
    event.preventDefault();
    // `people` must be spread first: it may carry outdated fields from `initialResult`, which the
    // current values then replace.
    if (canSubmit) onContinue({ ...people, spaceRecord, isPrivate, boardName });
  }

  const namePlaceholder = formatMessage('AppSidebarCreateBoardModalContent.input.placeholder');
  const privateLabel = formatMessage('_.make-private');
  return (
    <div className="AppSidebarCreateBoardModalContent">
      <form id={formId} className="AppSidebarCreateBoardModalContent__name" onSubmit={handleSubmit}>
        <div
          id={createFirstBoard ? undefined : headerId}
          className="AppSidebarCreateBoardModalContent__path"
          data-private="lipsum"
        >
          <Breadcrumbs>
            <Breadcrumbs.Item>{spaceRecord?.name}</Breadcrumbs.Item>
            <Breadcrumbs.Item>
              {boardName || `(${formatMessage('AppSidebarCreateBoardModalContent.breadcrumb.placeholder')})`}
            </Breadcrumbs.Item>
          </Breadcrumbs>
        </div>
        {createFirstBoard && (
          <h2 id={headerId}>{formatMessage('AppSidebarCreateBoardModalContent.create-first-board')}</h2>
        )}
        <TextField
          privateInSessionReplay
          autoFocus={autoFocus}
          autoComplete="off"
          value={text}
          maxLength={BOARD_NAME_MAX_LENGTH}
          placeholder={namePlaceholder}
          aria-label={namePlaceholder}
          disabled={disabled}
          onChange={(value) => setText(capitalize(value))}
        />
      </form>
      {hasName && spaceRecord && (
        <NewBoardMembers
          key={spaceRecord.id}
          space={spaceRecord}
          boardMembers={people.boardMembers}
          isChangePermissionsHidden={hidePermissions}
          onChange={setPeople}
        />
      )}
      <div className="AppSidebarCreateBoardModalContent__footer">
        {!hideMakePrivate && (
          <TooltipSmallInfo
            className="AppSidebarCreateBoardModalContent__private"
            position="bottom"
            text={formatMessage('AppSidebarCreateBoardModalContent.private-toggle.tooltip', {
              newLine: <br />,
            })}
          >
            <label className="AppSidebarCreateBoardModalContent__privateSwitch">
              <Switch label={privateLabel} checked={isPrivate} disabled={disabled} onChange={setIsPrivate} />
              {privateLabel}
            </label>
          </TooltipSmallInfo>
        )}
        <ConfirmDialogButton
          type="submit"
          form={formId}
          theme="primary"
          disabled={!canSubmit}
          loading={loading}
        >
          {formatMessage('_.buttons.create')}
        </ConfirmDialogButton>
      </div>
      {!hideCloseButton && onClose && (
        <CloseButton className="AppSidebarCreateBoardModalContent__close" onClick={() => onClose()} />
      )}
    </div>
  );
}
