import { classNames } from '../utils/classNames';
import './LightIcon.css';

const SHAPES = {
  calendar: 'M8 2v3M16 2v3M5 3h14a2 2 0 0 1 2 2v14a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2V5a2 2 0 0 1 2-2zM3 9h18',
  check: 'M20 6 9 17l-5-5',
  'circle-check': 'M2 12a10 10 0 1 0 20 0a10 10 0 1 0-20 0M16 9l-5.5 5.5L8 12',
};

interface LightIconProps {
  name: keyof typeof SHAPES;
  className?: string | undefined;
  /** Without it, the icon is hidden from screen readers. */
  label?: string | undefined;
}

/**
 * The icons that are on almost every tile of a board. They look like those of the icon library, but consist of a single
 * shape and take a fraction of the time to render.
 */
export function LightIcon({ name, className, label }: LightIconProps) {
  return (
    <svg
      role={label ? 'img' : undefined}
      aria-label={label}
      aria-hidden={label ? undefined : true}
      viewBox="0 0 24 24"
      className={classNames('LightIcon', 'lucide', `lucide-${name}`, className)}
    >
      <path d={SHAPES[name]} />
    </svg>
  );
}
