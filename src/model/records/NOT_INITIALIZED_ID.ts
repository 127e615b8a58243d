/** The placeholder for an ID that has not been set. */
export const NOT_INITIALIZED_ID = 'NOT_INITIALIZED_ID';
