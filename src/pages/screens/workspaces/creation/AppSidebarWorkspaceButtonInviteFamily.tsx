/*
 * Collects email addresses in a wizard step and then sets up the family's workspace. Typed text
 * lives in `fields`, from which the cleaned list and its validity are derived on each render.
 * Continuing and finishing later both pass through `run` into `setUp`, and differ in the list they
 * hand over and the event they track. `setUp` works in a fixed order: members first, because the
 * board's permissions are keyed by their ids, then the boards, then opening the grocery list.
 */
import { Check, X } from 'lucide-react';
import { type ReactNode, useId, useRef, useState } from 'react';
import { createGlobalModelId } from '../../../../base/createGlobalModelId';
import { useI18n } from '../../../../i18n/useI18n';
import { FAMILY_GROCERY_BOARD_TEMPLATE_ID } from '../../../../model/config/boardTemplates';
import { BoardPermissionLevel } from '../../../../model/enums/BoardPermissionLevel';
import { WorkspacePermissionLevel } from '../../../../model/enums/WorkspacePermissionLevel';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useAuth } from '../../../auth/useAuth';
import { useSyncCreateBoardsFromTemplates } from '../../../data/boards/useSyncCreateBoardsFromTemplates';
import { useSyncAddWorkspaceMembers } from '../../../data/workspaces/useSyncAddWorkspaceMembers';
import { ButtonInlineText } from '../../../kit/buttons/ButtonInlineText';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { isValidEmail } from '../../../kit/fields/isValidEmail';
import { TextField, type TextFieldProps } from '../../../kit/fields/TextField';
import { unwrapEmail } from '../../../kit/fields/unwrapEmail';
import { focusNextEmptyField } from '../../../kit/focus/focusNextEmptyField';
import { useOpenNewGroceryBoard } from '../../../widgets/boardForm/useOpenNewBoard';
import { useStepRequest } from './useStepRequest';
import { WizardStep } from './WizardStep';
import './AppSidebarWorkspaceButtonInviteFamily.css';

interface AppSidebarWorkspaceButtonInviteFamilyProps {
  workspace: SpaceRecord;
  /** Includes the signed-in user. */
  maxMembers: number;
  source: string;
  /**
   * Handed to the hook that opens the grocery board, not called by this component itself.
   */
  onDone: () => void;
}

/** Invites the family, creates its first board and grocery list, and opens the latter. */
export function AppSidebarWorkspaceButtonInviteFamily({
  workspace,
  maxMembers,
  source,
  onDone,
}: AppSidebarWorkspaceButtonInviteFamilyProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const { userDetails } = useAuth();
  const openBoard = useOpenNewGroceryBoard(onDone);
  const addMembers = useSyncAddWorkspaceMembers(workspace.id);
  const createBoardsFromTemplates = useSyncCreateBoardsFromTemplates();
  const { isBusy, run } = useStepRequest('_.errors.unknown.error-occoured');
  // Created once per mount, so another attempt after a failure sends the same two board ids
  // instead of asking for boards under new ones.
  const [{ boardId, groceryBoardId }] = useState(() => ({
    boardId: createGlobalModelId('uuid4'),
    groceryBoardId: createGlobalModelId('uuid4'),
  }));
  // One field for each member besides the user: a `maxMembers` of 6 gives 5 fields. The value must
  // be at least 1, because a negative array length throws. The count is fixed at mount and doesn't
  // follow later changes of the prop.
  const [fields, setFields] = useState(() => Array<string>(maxMembers - 1).fill(''));
  // Blank fields are dropped and duplicates merged after lowercasing, so two fields that differ
  // only in case plus an empty one give a single entry.
  const addresses = [...new Set(fields.map((text) => unwrapEmail(text).toLowerCase()).filter(Boolean))];
  // Also true for an empty list, so the user can continue without inviting anyone.
  const isValid = addresses.every(isValidEmail);

  // Any rejected step ends the sequence, so the grocery list is opened only after both members and
  // boards are in place. With an empty list no invitation request is made, and the members already
  // in `workspace` are used.
  const setUp = async (emails: readonly string[]) => {
    const invitees = emails.map((memberEmail) => ({
      memberEmail,
      permission: WorkspacePermissionLevel.MEMBER,
    }));
    // An earlier attempt may have added people before it failed.
    const members = invitees.length > 0 ? await addMembers(invitees) : workspace.members;
    analytics?.track('family_default_board_creation_started', { extra_str1: source });
    // Everyone in `members` becomes an admin of the new boards, including people who are invited
    // to the workspace only with the `MEMBER` level.
    const { sortedGroceryBoards } = await createBoardsFromTemplates({
      workspace,
      templates: [FAMILY_GROCERY_BOARD_TEMPLATE_ID],
      boardIds: [boardId],
      groceryBoards: [{ id: groceryBoardId, name: formatMessage('_.groceryList.defaultBoardName') }],
      members: new Map(
        Object.keys(members).map((id) => [id, { permissionLevel: BoardPermissionLevel.ADMIN }]),
      ),
    });
    const [groceryBoard] = sortedGroceryBoards;
    // Rejects the whole attempt, so `openBoard` never receives undefined.
    if (!groceryBoard) throw new Error('The response contains no grocery list');
    openBoard(groceryBoard);
  };
  const rows = useRef<HTMLDivElement>(null);
  // Submitting doubles as moving through the form: while `focusNextEmptyField` reports that it has
  // moved on, nothing is sent, even if the addresses so far are valid. With invalid input the
  // focus may still move, but no request starts.
  const submit = () => {
    const goesOn = rows.current !== null && focusNextEmptyField(rows.current);
    if (isValid && !goesOn) void run(invite);
  };
  const invite = () => {
    analytics?.track('invite_family_members_screen_continued_tapped', {
      extra_str1: source,
      extra_double1: addresses.length,
    });
    // Sends the cleaned list, so the number tracked above counts distinct addresses, not filled
    // fields.
    return setUp(addresses);
  };
  // Whatever has been typed is disregarded, valid or not, but the boards are still created and the
  // grocery list opened.
  const skip = () => {
    analytics?.track('invite_family_members_screen_skipped', { extra_str1: source });
    return setUp([]);
  };

  return (
    <WizardStep
      title={formatMessage('AppSidebarWorkspaceButtonInviteFamily.heading')}
      footnote={
        <ButtonInlineText theme="secondary" aria-disabled={isBusy} onClick={() => run(skip)}>
          {formatMessage('AppSidebarWorkspaceButtonInviteFamily.finishLater')}
        </ButtonInlineText>
      }
      submitButton={
        <ConfirmDialogButton type="submit" theme="primary" size="large" disabled={!isValid} loading={isBusy}>
          {formatMessage('_.buttons.continue')}
        </ConfirmDialogButton>
      }
      onSubmit={submit}
    >
      <p className="AppSidebarWorkspaceButtonInviteFamily__text">
        {formatMessage('AppSidebarWorkspaceButtonInviteFamily.teaserText')}
        <span>{formatMessage('AppSidebarWorkspaceButtonInviteFamily.memberCountInfo', { maxMembers })}</span>
      </p>
      <div ref={rows} className="AppSidebarWorkspaceButtonInviteFamily__fields">
        <EmailRow
          readOnly
          label={formatMessage('AppSidebarWorkspaceButtonInviteFamily.you')}
          value={userDetails?.email ?? ''}
        />
        {fields.map((text, index) => (
          <EmailRow
            // biome-ignore lint/suspicious/noArrayIndexKey: the number and order of the fields never change.
            key={index}
            label={formatMessage('AppSidebarWorkspaceButtonInviteFamily.familyMemberX', { index: index + 1 })}
            value={text}
            autoFocus={index === 0}
            readOnly={isBusy}
            onChange={(typed) => setFields(fields.with(index, typed))}
          />
        ))}
      </div>
    </WizardStep>
  );
}

/**
 * `onChange` is optional here, which lets the user's own read-only row leave it out.
 */
interface EmailRowProps extends Pick<TextFieldProps, 'autoFocus' | 'readOnly' | 'onChange'> {
  label: string;
  value: string;
}

/**
 * Renders a label and a field as siblings in a fragment, without a wrapper, so both become direct
 * children of the parent's fields container. The generated id ties them together.
 */
function EmailRow({ label, ...fieldProps }: EmailRowProps) {
  const { formatMessage } = useI18n();
  const id = useId();
  // The mark judges the unwrapped text, as the form's own check does. When that text is empty,
  // `text && mark` shows neither icon, so an untouched row isn't flagged as invalid.
  const text = unwrapEmail(fieldProps.value);
  // Only the cross has a label for screen readers; the tick is hidden from them, so a valid
  // address is not announced.
  const mark: ReactNode = isValidEmail(text) ? (
    <Check className="AppSidebarWorkspaceButtonInviteFamily__valid" aria-hidden />
  ) : (
    <X
      className="AppSidebarWorkspaceButtonInviteFamily__invalid"
      role="img"
      aria-label={formatMessage('_.errors.invalid-email')}
    />
  );
  return (
    <>
      <label htmlFor={id}>{label}</label>
      <TextField
        {...fieldProps}
        id={id}
        inputMode="email"
        placeholder={formatMessage('BoardFormEditor.form.placeholder.email')}
        privateInSessionReplay
        endElement={text && mark}
      />
    </>
  );
}
