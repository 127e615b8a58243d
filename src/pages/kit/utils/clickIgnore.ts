/** A click on or inside an element with this class doesn't open the card or row around it. */
export const CARD_CLICK_IGNORE_CLASSNAME = 'cardClickIgnore';

export function hasIgnoreAncenster(target: EventTarget): boolean {
  return target instanceof Element && target.closest(`.${CARD_CLICK_IGNORE_CLASSNAME}`) !== null;
}
