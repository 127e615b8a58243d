/** Where a workspace's cards show a completion checkbox. `Inside` means only in the card's menu and pane. */
export enum ShowCardCheckboxMode {
  Never = 0,
  Inside = 1,
  Everywhere = 2,
}
