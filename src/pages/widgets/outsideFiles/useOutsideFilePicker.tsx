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
  const [store, setStore] = useState<OutsideFileStore | null>(null);
  const module = useLazyModule(lazyPicker, store !== null);
  const attach = (file: OutsideFile) =>
    createAttachment({ ...file, id: createGlobalModelId('uuid4'), duration: null, creationDate: Date.now() });
  return {
    openPicker: setStore,
    picker: store && module && (
      <module.OutsideFilePicker store={store} onPick={attach} onClose={() => setStore(null)} />
    ),
  };
}
