import { App } from './App';
import { Root } from './Root';
import { useStartObjects } from './StartObjectsContext';

/** Stands around every screen, so that its error boundary catches what any of them throws. */
export function RootLayout() {
  const startObjects = useStartObjects();
  return (
    <Root {...startObjects}>
      <App storage={startObjects.storage} sync={startObjects.sync} />
    </Root>
  );
}
