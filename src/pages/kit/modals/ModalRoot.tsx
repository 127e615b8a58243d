import { AnimatePresence } from 'motion/react';
import { type ComponentType, useEffect, useState } from 'react';
import { type ModalDispatcher, type ModalProps, setModalDispatcher } from './openModal';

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
      // Whoever waits for the modal that is replaced must not wait for good.
      closeCurrent();
      return new Promise((resolve) => {
        const id = ++lastId;
        const onClose = (result?: unknown) => {
          resolve(result);
          // Late answers of a replaced modal leave the next one open.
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

/** The place of the page's one modal; `openModal` shows it from anywhere. */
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

  return (
    <AnimatePresence>{request && <request.component key={request.id} {...request.props} />}</AnimatePresence>
  );
}
