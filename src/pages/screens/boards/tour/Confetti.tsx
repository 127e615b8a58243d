/*
 * Renders decorative pieces into document.body, with position, drift, turn, delay and colour
 * computed from each piece's index, so they come out the same on each render.
 */
import { range } from 'es-toolkit';
import type { CSSProperties } from 'react';
import { createPortal } from 'react-dom';
import './Confetti.css';

const PIECE_COUNT = 90;
const COLORS = ['--color-day', '--color-act', '--art-sky-deep', '--art-sun'];

/** Throws confetti over the whole window, once. */
export function Confetti() {
  // Piece 1, for example, gets x 61.8vw, drift -3.54vw, 2 turns, a delay of about 0.41s and the
  // second colour.
  return createPortal(
    <div className="Confetti" aria-hidden="true">
      {range(PIECE_COUNT).map((index) => (
        <span
          key={index}
          style={
            {
              // Multiples of the golden ratio spread evenly, without repeating.
              '--Confetti-x': `${((index * 0.618) % 1) * 100}vw`,
              '--Confetti-drift': `${(((index * 0.382) % 1) - 0.5) * 30}vw`,
              '--Confetti-turn': `${((index * 7) % 11) - 5}turn`,
              animationDelay: `${((index * 0.271) % 1) * 1.5}s`,
              background: `var(${COLORS[index % COLORS.length]})`,
            } as CSSProperties
          }
        />
      ))}
    </div>,
    document.body,
  );
}
