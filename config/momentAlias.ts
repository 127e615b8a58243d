/**
 * Moment's locale files import its CommonJS build. Without this alias our own imports resolve to the ES build,
 * and the bundle contains two copies, one of them without any locale.
 */
export const momentAlias = [{ find: /^moment$/, replacement: 'moment/moment.js' }];
