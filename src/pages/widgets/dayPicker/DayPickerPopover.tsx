import type { ComponentProps } from 'react';
import { useUserSettingsIsoWeekStartDay } from '../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import { useNow2 } from '../../kit/hooks/useNow2';
import { DateTimePicker2 } from '../../kit/pickers/date/DateTimePicker2';
import { PickerPopover } from '../../kit/tooltips/PickerPopover';

interface DayPickerPopoverProps extends Omit<ComponentProps<typeof PickerPopover>, 'children'> {
  /** In epoch milliseconds. Today if undefined. */
  day: number | undefined;
  /** The picked day, at the same time of day. */
  onChange: (day: number) => void;
  blockPastDays?: boolean | undefined;
  /** Rendered below the calendar. */
  children?: ComponentProps<typeof PickerPopover>['children'];
}

/** A calendar that opens at a button, and closes once a day is picked. */
export function DayPickerPopover({
  day,
  onChange,
  blockPastDays,
  children,
  ...popoverProps
}: DayPickerPopoverProps) {
  const now = useNow2();
  const isoWeekStartDay = useUserSettingsIsoWeekStartDay();
  return (
    <PickerPopover {...popoverProps}>
      <DateTimePicker2
        now={now}
        timestamp={day}
        isoWeekStartDay={isoWeekStartDay}
        blockPastDays={blockPastDays}
        onChange={(picked) => {
          popoverProps.onClose();
          onChange(picked);
        }}
      />
      {children}
    </PickerPopover>
  );
}
