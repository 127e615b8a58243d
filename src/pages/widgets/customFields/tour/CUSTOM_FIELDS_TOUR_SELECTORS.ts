/** The values of the `data-tour` attribute on the elements that the tour points at. */
export const CUSTOM_FIELDS_TOUR_SELECTORS = {
  TableViewMenuButton: 'customFields.addButton',
  ViewSwitcher: 'customFields.viewSwitcher',
} as const;
