/*
 * Shows a rating as stars with a native slider that takes the presses and keys. The slider counts
 * in positions from 0 to 100, which getStars turns into stars, while keys bypass the positions and
 * change the rating by whole stars. A preview under the pointer covers the stored rating until the
 * pointer leaves or a key is used.
 */
import { type KeyboardEvent, type PointerEvent, useState } from 'react';
import type { FieldEditorProps } from './FieldEditorProps';
import { FieldFrame, FieldLead } from './FieldFrame';
import { getStars, MAX_STARS } from './getStars';
import { Stars } from './Stars';
import './RatingField.css';

/** The slider's range. Its steps are finer than a star, so that a press at the very start clears the rating. */
const MAX_POSITION = 100;

/**
 * The result can lie outside the range, such as 6 after 5, so the caller has to check it.
 * Undefined means that the key isn't for the rating.
 */
function getRatingByKey(event: KeyboardEvent<HTMLInputElement>, rating: number): number | undefined {
  const forward = event.currentTarget.matches(':dir(rtl)') ? 'ArrowLeft' : 'ArrowRight';
  switch (event.key) {
    case 'ArrowLeft':
    case 'ArrowRight':
      return rating + (event.key === forward ? 1 : -1);
    case 'ArrowUp':
    case 'PageUp':
      return rating + 1;
    case 'ArrowDown':
    case 'PageDown':
      return rating - 1;
    case 'Home':
      return 0;
    case 'End':
      return MAX_STARS;
    default:
      return undefined;
  }
}

/**
 * Uses getStars like a press does, so the preview matches the result. At 45 of 100 pixels the
 * position is 45, which gives 3 stars, and at 4 pixels it gives 0.
 */
function getPointedRating({ currentTarget, clientX }: PointerEvent<HTMLElement>): number {
  const { left, right, width } = currentTarget.getBoundingClientRect();
  const offset = currentTarget.matches(':dir(rtl)') ? right - clientX : clientX - left;
  return getStars(Math.round((MAX_POSITION * Math.max(0, Math.ceil(offset))) / width));
}

export function RatingField({ value, onChange, disabled = false, ...frame }: FieldEditorProps<number>) {
  const rating = value ?? 0;
  const [preview, setPreview] = useState<number | null>(null);
  return (
    <FieldFrame {...frame} disabled={disabled} isEmpty={false}>
      <div className="FieldFrame__control">
        <FieldLead {...frame} isEmpty={false} />
        <span
          className="RatingField"
          onPointerMove={(event) => {
            if (!disabled) setPreview(getPointedRating(event));
          }}
          onPointerLeave={() => setPreview(null)}
        >
          <Stars count={disabled ? rating : (preview ?? rating)} />
          <input
            className="RatingField__slider"
            type="range"
            min={0}
            max={MAX_POSITION}
            step={1}
            value={rating * (MAX_POSITION / MAX_STARS)}
            disabled={disabled}
            aria-label={frame.label}
            aria-valuetext={String(rating)}
            onChange={({ target }) => onChange(getStars(target.valueAsNumber))}
            onKeyDown={(event) => {
              const next = getRatingByKey(event, rating);
              if (next === undefined) return;
              // Otherwise the slider would also take its own step. From 3 stars that leads from 60
              // to 59, which still counts as 3 stars.
              event.preventDefault();
              event.stopPropagation();
              // A pointer resting on the stars would otherwise hide the new rating.
              setPreview(null);
              // At either end the key is used up, but nothing is saved.
              if (next >= 0 && next <= MAX_STARS) onChange(next);
            }}
          />
        </span>
      </div>
    </FieldFrame>
  );
}
