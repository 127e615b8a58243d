import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { EmptyPicture } from '../../../kit/placeholders/EmptyPicture';
import './TaskGroupsEmpty.css';

/** The three task rows of the illustration. The middle row has a sun in place of its checkbox. */
const LINES = [
  { y: 20, width: 78 },
  { y: 63, width: 112 },
  { y: 106, width: 56 },
];

/** The empty state of a task list. */
export function TaskGroupsEmpty({ isFiltered }: { isFiltered: boolean }) {
  return (
    <div className="TaskGroupsEmpty">
      <EmptyPicture>
        {LINES.map(({ y, width }, index) => (
          <g key={y}>
            <rect x="52" y={y} width="176" height="34" rx="10" fill="var(--art-paper)" />
            {index === 1 ? (
              <circle cx="73" cy={y + 17} r="8" fill="var(--art-sun)" />
            ) : (
              <circle cx="73" cy={y + 17} r="7.2" fill="none" stroke="var(--art-line)" strokeWidth="1.6" />
            )}
            <rect x="92" y={y + 14} width={width} height="6" rx="3" fill="var(--art-land-deep)" />
          </g>
        ))}
      </EmptyPicture>
      <p>
        <FormattedMessage id={isFiltered ? 'AppHeaderSearch.titles.noResults' : 'TaskGroupsEmpty.text'} />
      </p>
    </div>
  );
}
