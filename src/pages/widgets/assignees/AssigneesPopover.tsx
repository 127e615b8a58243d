/*
 * Anchors `BoardAssigneeManager` to an element given by the caller, who also owns the visibility.
 * The popover and the picker share one `onClose`, so both report to the same handler.
 */
import { useI18n } from '../../../i18n/useI18n';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import type { ElementRef } from '../../kit/overlays/useOutSideEvent';
import { PickerPopover } from '../../kit/tooltips/PickerPopover';
import type { BoardAssigneeManagerProps } from './BoardAssigneeManager';

const pickerModule = new LazyModule(() => import('./BoardAssigneeManager'));

interface AssigneesPopoverProps extends BoardAssigneeManagerProps {
  from: ElementRef;
  isVisible: boolean;
}

/** The assignee picker below a button. The picker is loaded on first use. */
export function AssigneesPopover({ from, isVisible, ...pickerProps }: AssigneesPopoverProps) {
  const { formatMessage } = useI18n();
  const picker = useLazyModule(pickerModule, isVisible);
  // Nothing shows between the first opening and the arrival of the module. The caller's
  // `isVisible` is true during that time.
  if (!picker) return null;
  return (
    <PickerPopover
      closeOnWheel
      from={from}
      isVisible={isVisible}
      label={formatMessage('_.sharing.assign')}
      onClose={pickerProps.onClose}
    >
      <picker.BoardAssigneeManager {...pickerProps} />
    </PickerPopover>
  );
}
