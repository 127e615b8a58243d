/** The id of a record that has not been given one. */
export const NOT_INITIALIZED_ID = 'NOT_INITIALIZED_ID';
