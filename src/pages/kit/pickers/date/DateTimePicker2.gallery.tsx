import { useState } from 'react';
import type { GallerySection } from '../../gallery/GallerySection';
import { DateTimePicker2, type DateTimePicker2Props } from './DateTimePicker2';
import type { RangeTimestamps } from './dayRange';

const TODAY = Date.now();
const DAY = 24 * 60 * 60 * 1000;

function Example(props: Partial<DateTimePicker2Props>) {
  const [timestamp, setTimestamp] = useState(TODAY + 2 * DAY);
  return (
    <DateTimePicker2
      now={TODAY}
      isoWeekStartDay={1}
      timestamp={timestamp}
      onChange={setTimestamp}
      {...props}
    />
  );
}

function RangeExample() {
  const [range, setRange] = useState<RangeTimestamps>([TODAY - 3 * DAY, TODAY + 2 * DAY]);
  return <Example rangeTimestamps={range} onRangeTimestampsChange={setRange} theme="filter" />;
}

export default {
  title: 'DateTimePicker2',
  examples: {
    plain: () => <Example />,
    'past days blocked': () => <Example blockPastDays onChangeByToday={() => {}} />,
    'with text fields': () => <Example hasTextFields canSetTime />,
    'a week at a time': () => <Example supportWeeklyView onChangeByToday={() => {}} />,
    range: RangeExample,
  },
} satisfies GallerySection;
