import { type ReactNode, useState } from 'react';
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import type { OutsideFile, OutsideFileStore } from '../../data/outsideFiles/OutsideFile';
import type { RecordData } from '../../data/rest/RecordData';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';

const lazyPicker = new LazyModule(() => import('./OutsideFilePicker'));

/** Lets the user attach files from a third-party store. Render `picker`; unmounting it closes the picker. */
export function useOutsideFilePicker(createAttachment: (fields: RecordData<'cardAttachment'>) => void): {
  openPicker: (store: OutsideFileStore) => void;
  picker: ReactNode;
} {
  // The key restarts a picker that is opened again while its sign-in window is still waiting.
  const [opened, setOpened] = useState<{ store: OutsideFileStore; key: string } | null>(null);
  const module = useLazyModule(lazyPicker, opened !== null);
  const attach = (file: OutsideFile) =>
    createAttachment({ ...file, id: createGlobalModelId('uuid4'), duration: null, creationDate: Date.now() });
  return {
    openPicker: (store) => setOpened({ store, key: createGlobalModelId() }),
    picker: opened && module && (
      <module.OutsideFilePicker
        key={opened.key}
        store={opened.store}
        onPick={attach}
        onClose={() => setOpened(null)}
      />
    ),
  };
}
