/** The locale files load the package's other build: without this the pages hold two copies, one of them English only. */
export const momentAlias = [{ find: /^moment$/, replacement: 'moment/moment.js' }];
