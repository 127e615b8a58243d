/*
 * Switches a board's e-mail address on or off and selects the section for incoming mails. The
 * address on the board record is the only sign of whether the feature is on, so the switch, the
 * copy button and the sample text follow from it. The section comes from the board, unless the
 * user has just picked another one. Both controls send their request through the same dialog
 * request, which locks them and the closing of the dialog while it runs.
 */
import { useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { useSyncToggleBoardEmail } from '../../../data/boards/useSyncToggleBoardEmail';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { useDialogRequest } from '../../../data/rest/useDialogRequest';
import { useSyncSectionsByBoard } from '../../../data/sections/useSyncSectionsByBoard';
import { ButtonsBar } from '../../../kit/buttons/ButtonsBar';
import { CopyButton } from '../../../kit/buttons/copy/CopyButton';
import { useCopyLink } from '../../../kit/buttons/copy/useCopyLink';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { CardModalContent } from '../../../kit/modals/CardModalContent';
import { CardModalContentBody } from '../../../kit/modals/CardModalContentBody';
import { CardModalContentHeader } from '../../../kit/modals/CardModalContentHeader';
import { Select } from '../../../kit/selects/Select';
import { Switch } from '../../../kit/toggles/Switch';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import './TasksToolbarEmailModal.css';

/** Shown while the board has no address of its own. */
const SAMPLE_ADDRESS = 'my-board@mail.velmo.example';

/**
 * The bar has this one button, and the same list disables it while a request runs.
 */
const BUTTONS = ['close'];

interface TasksToolbarEmailModalProps {
  board: BoardRecord;
  isVisible: boolean;
  onClose: () => void;
}

/** Gives the board an e-mail address whose mails become cards. */
export function TasksToolbarEmailModal({ board, isVisible, onClose }: TasksToolbarEmailModalProps) {
  // The success callback is empty on purpose: the dialog stays open after switching, so the user
  // can copy the new address.
  const request = useDialogRequest(() => {}, '_.auth.errors.unknown');
  return (
    <BackdropCardModal isVisible={isVisible} onClose={request.isBusy ? undefined : onClose}>
      <EmailSettings board={board} onClose={onClose} {...request} />
    </BackdropCardModal>
  );
}

type EmailSettingsProps = Pick<TasksToolbarEmailModalProps, 'board' | 'onClose'> &
  ReturnType<typeof useDialogRequest>;

function EmailSettings({ board, onClose, isBusy, run }: EmailSettingsProps) {
  const { formatMessage } = useI18n();
  const { enable, disable } = useSyncToggleBoardEmail();
  // Users without this permission still see the address and can copy it, but the select and the
  // switch are disabled and a tooltip says why.
  const { canToggleEmailToBoard: canToggle } = useTeamBoardPermissions(board);
  const copyLink = useCopyLink();
  const sections = useSyncSectionsByBoard(board.id);
  const address = board.emailToBoardAddress;
  // Null matches no section, so a board without a stored section takes the same fallback as one
  // whose section is gone. If 'c' is stored and the sections are 'a' and 'b', 'a' is used; without
  // any sections the result is null, which replaces the select with a text and disables the
  // switch.
  const isSection = (id: string | null) => sections.some((section) => section.id === id);
  // The stored section may have been archived, and mails would then land where nobody sees them.
  const storedId = isSection(board.emailToBoardDefaultSection)
    ? board.emailToBoardDefaultSection
    : (sections[0]?.id ?? null);
  // Remembers which stored section was in force when the user picked. With 'a' stored, picking 'b'
  // gives { storedId: 'a', id: 'b' }, and 'b' is shown. When the board later stores 'b' or 'c',
  // storedId no longer matches and the stored one is shown. A picked section that disappears is
  // dropped in the same way.
  const [choice, setChoice] = useState<{ storedId: string | null; id: string } | null>(null);
  // The stored section replaces a choice that was made before it changed.
  const sectionId = choice?.storedId === storedId && isSection(choice.id) ? choice.id : storedId;

  // With an address the pick is sent at once, by enabling again with the new section. Without one
  // it is only remembered, and toggle uses it when the address is switched on.
  const choose = (id: string) => {
    setChoice({ storedId, id });
    if (address) void run(() => enable(board, id));
  };
  // Goes by the address rather than by the value the switch reports. Enabling needs a section, so
  // without one nothing is sent.
  const toggle = () => {
    if (address) void run(() => disable(board));
    else if (sectionId) void run(() => enable(board, sectionId));
  };
  // Serves as the dialog's header and as the accessible name of the switch.
  const title = formatMessage('_.emailToBoard.title');
  const label = formatMessage('_.emailToBoard.label');
  return (
    <CardModalContent>
      <div className="TasksToolbarEmailModal">
        <CardModalContentHeader>{title}</CardModalContentHeader>
        <CardModalContentBody>
          <p>{formatMessage('_.emailToBoard.body')}</p>
          <h3>{label}</h3>
          {sectionId ? (
            <Select
              aria-label={label}
              options={sections.map(({ id, name }) => ({ value: id, label: name }))}
              value={sectionId}
              disabled={isBusy || !canToggle}
              onChange={choose}
            />
          ) : (
            <p>{formatMessage('_.emailToBoard.noSections')}</p>
          )}
          <div className="TasksToolbarEmailModal__address">
            <span className="u-cut" dir="ltr" data-sample={address ? undefined : ''}>
              {address ?? SAMPLE_ADDRESS}
            </span>
            {address && (
              <CopyButton
                link={address}
                label={formatMessage('_.buttons.copy')}
                onClick={() => void copyLink(address, '_.email-copied')}
              />
            )}
            <TooltipSmallInfo
              as="span"
              position="top"
              text={canToggle ? undefined : formatMessage('_.emailToBoard.notAllowed')}
            >
              <Switch
                label={title}
                checked={!!address}
                disabled={isBusy || !canToggle || !sectionId}
                onChange={toggle}
              />
            </TooltipSmallInfo>
          </div>
          <ButtonsBar
            ids={BUTTONS}
            disabledIds={isBusy ? BUTTONS : []}
            renderButton={() => formatMessage('_.buttons.close')}
            onClick={onClose}
          />
        </CardModalContentBody>
      </div>
    </CardModalContent>
  );
}
