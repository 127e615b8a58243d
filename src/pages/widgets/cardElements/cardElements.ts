/** Marks a control inside a card's tile or row whose clicks must not open the card. */
export const CARD_CLICK_IGNORE_CLASSNAME = 'cardClickIgnore';

/** Returns the element ID of the card's tile or row. */
export function getCardHTMLElementId(cardId: string): string {
  return `card-${cardId}`;
}

/** Returns whether a click on `target` belongs to a control, and so must not open the card. */
export function hasIgnoreAncenster(target: unknown): boolean {
  return target instanceof Element && target.closest(`.${CARD_CLICK_IGNORE_CLASSNAME}`) !== null;
}
