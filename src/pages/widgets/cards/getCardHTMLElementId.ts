/** The ID of a card's tile in the document. Screens use it to scroll to the tile. */
export function getCardHTMLElementId(cardId: string): string {
  return `card-${cardId}`;
}
