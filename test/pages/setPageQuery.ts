// An inline script of each window's HTML does this in the application.
Object.assign(globalThis, { _INITIALIZE_LOCATION_SEARCH_: '' });
