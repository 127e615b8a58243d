/*
 * Renders the row of an entry whose card lives in an external service, using the details stored on
 * the entry itself. Checking it starts a countdown and asks the list to keep the row in place as a
 * ghost with a follow-up panel. When the ring has run out or is clicked, the list is told to drop
 * the ghost.
 */
import { X } from 'lucide-react';
import { useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { BareButton } from '../../../kit/buttons/BareButton';
import { ButtonRounded } from '../../../kit/buttons/ButtonRounded';
import { RoundProgress } from '../../../kit/indicators/RoundProgress';
import { openNewWindowUrl } from '../../../kit/utils/openNewWindowUrl';
import { getExternalCardUrl, useProviderName } from '../../../widgets/myDay/externalCards';
import { MyDayExternalCardBreadcrumbs } from '../MyDayBreadcrumbs';
import { MyDayEntry, type MyDayRowProps } from './MyDayEntry';
import { MyDayFollowUp } from './MyDayFollowUp';
import { useMyDayRow } from './useMyDayRow';

/** How long the follow-up panel stays, in seconds. */
const COUNTDOWN_DURATION = 5;

/** The row of a card in an external service. Once checked, it offers for a while to update the card there. */
export function MyDayEntryExternalCard(props: MyDayRowProps) {
  const { formatMessage } = useI18n();
  const { id, objectInfo, isGhost } = props.model;
  const row = useMyDayRow(props.model);
  const provider = useProviderName(objectInfo?.provider);
  const [countdown, setCountdown] = useState<'idle' | 'running' | 'paused'>('idle');
  const tabIndex = props.isTabStop ? undefined : -1;

  // The follow-up is requested on each check, with no look at permissions. The ring needs both the
  // ghost and a countdown that is not idle, so the two are started together.
  const check = (checked: boolean) => {
    setCountdown(checked ? 'running' : 'idle');
    row.setChecked(checked, checked);
  };
  // Going idle removes the ring and so the automatic closing, which leaves the panel open after
  // the visit. This happens even if there is no URL to open.
  const openAtProvider = () => {
    setCountdown('idle');
    const url = getExternalCardUrl(objectInfo);
    if (url) openNewWindowUrl(url);
  };
  // Without the idle test, moving the pointer off the buttons after `openAtProvider` would start
  // the countdown again.
  const pause = (isPaused: boolean) => countdown !== 'idle' && setCountdown(isPaused ? 'paused' : 'running');

  // The animation is the timer: its end closes the panel, so pausing the ring also postpones the
  // closing.
  const ring = (
    <RoundProgress
      size={18}
      duration={COUNTDOWN_DURATION}
      paused={countdown === 'paused'}
      onAnimationEnd={row.closeFollowUp}
    >
      <BareButton
        aria-label={formatMessage('_.buttons.close')}
        tabIndex={tabIndex}
        onClick={row.closeFollowUp}
      >
        <X className="u-small-icon" aria-hidden />
      </BareButton>
    </RoundProgress>
  );
  const followUp = (
    <MyDayFollowUp
      caption={<span className="u-cut">{objectInfo?.name}</span>}
      question={formatMessage('MyDayEntry.cardCompleteTitle')}
      onButtonsHover={pause}
    >
      <ButtonRounded size="small" data-row-focus tabIndex={tabIndex} onClick={openAtProvider}>
        {formatMessage('_.external.update-on-provider', { provider })}
      </ButtonRounded>
    </MyDayFollowUp>
  );
  return (
    <MyDayEntry
      {...props}
      row={row}
      title={objectInfo?.name ?? ''}
      breadcrumbs={objectInfo && <MyDayExternalCardBreadcrumbs model={objectInfo} tabIndex={tabIndex} />}
      lead={isGhost && countdown !== 'idle' ? ring : undefined}
      followUp={isGhost ? followUp : undefined}
      onCheck={check}
      onOpen={() => row.list?.onSelectExternal(id)}
    />
  );
}
