import { useEffect, useRef } from 'react';
import { truncateText } from '../../../base/truncateText';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { BoardRecord } from '../../../model/records/BoardRecord';
import { briefNotification } from '../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { MAX_NAME_LENGTH } from './closedPlaceNotification';

/**
 * Says why all controls for editing disappear, perhaps with a half-typed task, when another member makes the user a
 * viewer of the open board.
 */
export function useExplainReadOnlyBoard({ name }: BoardRecord, isEditable: boolean): void {
  const toasts = useMiniToastNotifications();
  const wasEditable = useRef(isEditable);
  useEffect(() => {
    if (wasEditable.current && !isEditable) {
      const values = { name: truncateText(name, MAX_NAME_LENGTH) };
      toasts.set(
        briefNotification('DEFAULT', <FormattedMessage id="ClosedPlace.readOnly" values={values} />),
      );
    }
    wasEditable.current = isEditable;
  }, [isEditable, name, toasts]);
}
