import { type ComponentType, useEffect, useState } from 'react';
import { LazyModule, useLazyModule } from '../hooks/LazyModule';
import { type ModalDispatcher, type ModalProps, setModalDispatcher } from './openModal';

const presenceModule = new LazyModule(() => import('./ModalPresence'));

interface ModalRequest {
  id: number;
  component: ComponentType<ModalProps>;
  props: ModalProps;
}

function createDispatcher(show: (request: ModalRequest | null) => void) {
  let lastId = 0;
  let closeCurrent: (result?: unknown) => void = () => {};
  const dispatcher: ModalDispatcher = {
    openModal(component, initialProps) {
      // Resolve the promise of the modal being replaced, so that its caller doesn't wait forever.
      closeCurrent();
      return new Promise((resolve) => {
        const id = ++lastId;
        const onClose = (result?: unknown) => {
          resolve(result);
          // A late `onClose` call from a replaced modal must not close the current modal.
          if (id === lastId) show(null);
        };
        closeCurrent = onClose;
        const props = { isVisible: true, onClose, ...initialProps };
        show({ id, component: component as ComponentType<ModalProps>, props });
      });
    },
    close: (result) => closeCurrent(result),
  };
  return dispatcher;
}

/** Renders the modal that `openModal` requests. Mount it once per page. */
export function ModalRoot() {
  const [request, setRequest] = useState<ModalRequest | null>(null);

  useEffect(() => {
    const dispatcher = createDispatcher(setRequest);
    const release = setModalDispatcher(dispatcher);
    return () => {
      release();
      dispatcher.close();
    };
  }, []);

  const presence = useLazyModule(presenceModule, request !== null);
  if (!presence) return null;
  return (
    <presence.AnimatePresence>
      {request && <request.component key={request.id} {...request.props} />}
    </presence.AnimatePresence>
  );
}
