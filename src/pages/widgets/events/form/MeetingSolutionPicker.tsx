/*
 * Shows the chosen meeting service on a button and offers the calendar's services in a menu. The
 * parent owns the value, and picks and removals reach it through onChange. Zoom is the exception:
 * while no Zoom provider is known, picking it starts the connection and leaves the value as it
 * was. The list of connected providers therefore decides both what a click does and which item is
 * marked as needing setup.
 */
import { ChevronDown } from 'lucide-react';
import { useEffect } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useMeetingProvidersState } from '../../../data/integrations/useMeetingProvidersState';
import { UserAbortError, useConnectZoom } from '../../../data/integrations/zoomConnection';
import { useDialogRequest } from '../../../data/rest/useDialogRequest';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { DropdownMenu } from '../../../kit/menus/dropdown/DropdownMenu';
import { useContextMenu } from '../../../kit/menus/useContextMenu';
import { Delayed } from '../../../kit/placeholders/Delayed';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import { FormButton } from './FormButton';
import { getSolutionView } from './solutionViewData';

interface MeetingSolutionPickerProps {
  value: string | undefined;
  onChange: (solution: string | undefined) => void;
  /** The services that the calendar offers. */
  meetingSolutions: readonly string[];
  /** Clears a value that the calendar doesn't offer. */
  resetOnNonMatchingValue?: boolean | undefined;
  disabled?: boolean | undefined;
}

/** Chooses the service with which a video meeting is created for an event. */
export function MeetingSolutionPicker({
  value,
  onChange,
  meetingSolutions,
  resetOnNonMatchingValue = false,
  disabled = false,
}: MeetingSolutionPickerProps) {
  const menu = useContextMenu({ enabled: false, position: 'bottom-start' });
  const [providers, , isLoading, failure] = useMeetingProvidersState();
  const connectZoom = useConnectZoom();
  const connection = useDialogRequest(() => {});
  // If that is unknown, creating the meeting asks the user to connect Zoom if necessary.
  const needsZoom = !failure && !providers?.some(({ provider }) => provider === 'zoom');
  // With the value "zoom" and only "hangoutsMeet" on offer this is true, and the effect clears the
  // value. An undefined value never counts, so clearing happens once and doesn't repeat. An empty
  // list clears the value too, because the effect comes before the early return below.
  const isUnavailable = resetOnNonMatchingValue && value !== undefined && !meetingSolutions.includes(value);
  // Keeps the effect from depending on onChange, which a parent may create anew on each render.
  const clear = useStableCallback(() => onChange(undefined));
  useEffect(() => {
    if (isUnavailable) clear();
  }, [isUnavailable, clear]);

  const pick = (solution: string | undefined) => {
    menu.close();
    // Removing the meeting passes undefined, which also takes this direct way.
    if (solution !== 'zoom' || !needsZoom) return onChange(solution);
    // The user connects Zoom in the browser and then chooses it again.
    void connection.run(() =>
      connectZoom().catch((error: unknown) => {
        // A user who cancels has not met an error, so the request ends normally. Other errors are
        // passed on to the dialog request.
        if (!(error instanceof UserAbortError)) throw error;
      }),
    );
  };

  if (meetingSolutions.length === 0) {
    return (
      <FormButton disabled>
        <FormattedMessage id="_.calendar.modalFlow.videoConferencing.noAvailableSolutions" />
      </FormButton>
    );
  }
  const chosen = value === undefined ? null : getSolutionView(value);
  // Until the providers arrive, needsZoom is true even for a user who has connected Zoom. The
  // button is disabled for that time, but not during a later reload, when the earlier list is
  // still there.
  const isFirstLoad = isLoading && providers === null;
  return (
    <>
      <FormButton
        icon={
          isFirstLoad ? (
            <Delayed>
              <LoadingSpinnerIcon />
            </Delayed>
          ) : (
            chosen?.icon
          )
        }
        disabled={disabled || isFirstLoad}
        aria-expanded={menu.isOpen}
        onClickNative={menu.open}
      >
        {chosen ? chosen.title : <FormattedMessage id="_.calendar.modalFlow.videoConferencing.add" />}
        <ChevronDown className="CalendarPicker__chevron u-small-icon" aria-hidden />
      </FormButton>
      {menu.renderMenu(
        <>
          {meetingSolutions.map((solution) => {
            const { title, icon } = getSolutionView(solution);
            const needsSetup = solution === 'zoom' && needsZoom;
            return (
              <DropdownMenu.Item
                key={solution}
                icon={icon}
                selected={solution === value}
                accessory={needsSetup && <FormattedMessage id="_.calendar.setup-required" />}
                onClick={() => pick(solution)}
              >
                {title}
              </DropdownMenu.Item>
            );
          })}
          {chosen && (
            <DropdownMenu.Item withDivider onClick={() => pick(undefined)}>
              <FormattedMessage id="_.buttons.remove" />
            </DropdownMenu.Item>
          )}
        </>,
      )}
    </>
  );
}
