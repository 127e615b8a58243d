/** Events that Google creates and that can't be edited. */
export const GoogleEventType = { Birthday: 'birthday', WorkingLocation: 'workingLocation' } as const;

/** The ID under which the user hides the birthdays, which Google mixes into other calendars. */
export const GoogleStandardCalendars = { Birthdays: 'birthdays' } as const;
