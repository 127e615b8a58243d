import type { ReactNode } from 'react';
import './StickyOffer.css';

interface StickyOfferProps {
  picture: ReactNode;
  title: ReactNode;
  /** A button, or the text that leads to the rest of the offer. */
  action: ReactNode;
}

/** The small form of an offer: a picture with a question below it. */
export function StickyOffer({ picture, title, action }: StickyOfferProps) {
  return (
    <div className="StickyOffer">
      <div className="StickyOffer__picture">{picture}</div>
      <p className="StickyOffer__title">{title}</p>
      <div className="StickyOffer__action">{action}</div>
    </div>
  );
}
