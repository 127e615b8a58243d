/*
 * Joins DropDown and OptionList into a field that offers each CustomViewDuration value. The chosen
 * duration comes from the parent and nothing is stored here: a click reports the new value, and
 * the text changes once the parent passes it back.
 */
import { useI18n } from '../../../../i18n/useI18n';
import { CustomViewDuration } from '../../../../model/enums/CustomViewDuration';
import type { CustomViewMetadata } from '../../../data/customViews/CustomViewMetadata';
import { getCustomViewDurationIntlKey } from './customViewLabels';
import { DropDown } from './DropDown';
import { OptionList } from './OptionList';

const DURATIONS = Object.values(CustomViewDuration);

interface DurationPickerProps {
  /**
   * May be missing or hold no offered value. Then `find` below gives undefined and no option is
   * marked.
   */
  selectedDuration: CustomViewMetadata['duration'];
  onChange: (duration: CustomViewDuration) => void;
}

/** The field for how far ahead a view by due date looks. */
export function DurationPicker({ selectedDuration, onChange }: DurationPickerProps) {
  const { formatMessage } = useI18n();
  // Used for both the field and its options, so the two show the same wording for a duration.
  const formatDuration = (duration: CustomViewMetadata['duration']) => {
    const { id, values } = getCustomViewDurationIntlKey(duration);
    return formatMessage(id, values ?? {});
  };
  return (
    <DropDown
      label={formatMessage('AppSidebarCreateCustomViewModal.dropDown.duration.label')}
      text={formatDuration(selectedDuration)}
    >
      {(close) => (
        <OptionList
          options={DURATIONS.map((value) => ({ value, text: formatDuration(value) }))}
          selected={DURATIONS.find((value) => value === selectedDuration)}
          onChange={(duration) => {
            onChange(duration);
            close();
          }}
        />
      )}
    </DropDown>
  );
}
