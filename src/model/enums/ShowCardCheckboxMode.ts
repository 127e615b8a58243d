/** Where a workspace's cards offer a completion check: inside means only in a card's own menu and pane. */
export enum ShowCardCheckboxMode {
  Never = 0,
  Inside = 1,
  Everywhere = 2,
}
