import { createLucideIcon } from 'lucide-react';
import './MyDayIcon.css';

const Icon = createLucideIcon('MyDay', [
  ['path', { d: 'M3 18h18', key: 'horizon' }],
  ['path', { d: 'M7 18a5 5 0 0 1 10 0', key: 'sun' }],
  ['path', { d: 'M12 6.5V8.5M5 10l1.4 1.4M19 10l-1.4 1.4', key: 'rays' }],
]);

/** A sun on the horizon. With `isLit` the sun has the colour of today. */
export function MyDayIcon({ isLit = false }: { isLit?: boolean }) {
  return <Icon className="MyDayIcon" data-lit={isLit || undefined} aria-hidden />;
}
