/**
 * Types any import of a moment locale file as `any`.
 */
declare module 'moment/locale/*';
