import type { ScreenDefinition } from '../../navigation/ScreenDefinition';

/** The header mounts the search, which binds the shortcut itself. */
export const searchScreen: ScreenDefinition = {
  name: 'search',
  shortcuts: [
    { name: 'OPEN_SEARCH', help: { section: 'basic', text: 'KeyboardShortcutsModal.keys.SEARCH' } },
  ],
};
