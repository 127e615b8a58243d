import { useI18n } from '../../../i18n/useI18n';
import { SectionLabel } from '../../kit/layout/SectionLabel';
import './SubTaskGroupHeader.css';

interface SubTaskGroupHeaderProps {
  checkedCount: number;
  count: number;
}

export function SubTaskGroupHeader({ checkedCount, count }: SubTaskGroupHeaderProps) {
  const title = useI18n().formatMessage('_.tasks.subtasks');
  const text = `${checkedCount}/${count}`;
  // Any progress shows as at least 1%.
  const percent = checkedCount === 0 ? 0 : Math.max(1, Math.floor((checkedCount * 100) / count));
  return (
    <SectionLabel
      accessory={
        count > 0 && (
          <>
            <span className="SubTaskGroupHeader__count" data-progress-text={text} aria-hidden>
              {text}
            </span>
            <progress
              className="SubTaskGroupHeader__progress"
              aria-label={title}
              aria-valuetext={text}
              max={100}
              value={percent}
            />
          </>
        )
      }
    >
      {title}
    </SectionLabel>
  );
}
