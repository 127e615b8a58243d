import { Star } from 'lucide-react';
import { MAX_STARS } from './getStars';
import './Stars.css';

interface StarsProps {
  /** How many of the five stars are filled. */
  count: number;
}

export function Stars({ count }: StarsProps) {
  return (
    <span className="Stars">
      {Array.from({ length: MAX_STARS }, (_, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the stars never move
        <Star key={index} className={index < count ? 'Stars__star--filled' : undefined} aria-hidden />
      ))}
    </span>
  );
}
