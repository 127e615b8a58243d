import { classNames } from '../../kit/utils/classNames';
import './ItemsProgress.css';

interface ItemsProgressProps {
  label: string;
  checkedCount: number;
  count: number;
  /** Shows a longer bar before the figures, instead of a short one at the end of the line. */
  isWide?: boolean | undefined;
}

/** How many sub-tasks or checklist items are checked, as figures and as a bar. Place it in a flex container. */
export function ItemsProgress({ label, checkedCount, count, isWide = false }: ItemsProgressProps) {
  const text = `${checkedCount}/${count}`;
  // Any progress shows as at least 1%.
  const percent = checkedCount === 0 ? 0 : Math.max(1, Math.floor((checkedCount * 100) / count));
  const figures = (
    <span className="ItemsProgress__count" data-progress-text={text} aria-hidden>
      {text}
    </span>
  );
  return (
    <>
      {!isWide && figures}
      <progress
        className={classNames('ItemsProgress', isWide && 'ItemsProgress--isWide')}
        aria-label={label}
        aria-valuetext={text}
        max={100}
        value={percent}
      />
      {isWide && figures}
    </>
  );
}
