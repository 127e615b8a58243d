import { useContext } from 'react';
import { ScreensContext } from '../ScreensContext';

/** Mounts the deep-link handlers of all screens. */
export function AppDeepLinks() {
  return useContext(ScreensContext).map(({ name, DeepLinks }) => DeepLinks && <DeepLinks key={name} />);
}
