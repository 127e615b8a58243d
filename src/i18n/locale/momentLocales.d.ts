/**
 * Lets moment's locale files be imported although they have no types.
 */
declare module 'moment/locale/*';
