import { type ComponentType, useCallback, useEffect, useLayoutEffect, useMemo, useState } from 'react';
import { ModalHostContext } from './ModalHostContext';
import { type ModalDispatcher, type ModalProps, setModalDispatcher } from './openModal';

interface ModalRequest {
  id: number;
  component: ComponentType<ModalProps>;
  props: ModalProps;
  isOpen: boolean;
}

type UpdateRequests = (update: (requests: readonly ModalRequest[]) => readonly ModalRequest[]) => void;

function createDispatcher(updateRequests: UpdateRequests) {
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
          updateRequests((requests) =>
            requests.map((request) => (request.id === id ? { ...request, isOpen: false } : request)),
          );
        };
        closeCurrent = onClose;
        const props = { isVisible: true, onClose, ...initialProps };
        const request = { id, component: component as ComponentType<ModalProps>, props, isOpen: true };
        updateRequests((requests) => [...requests, request]);
      });
    },
    close: (result) => closeCurrent(result),
  };
  return dispatcher;
}

/** Renders the modal that `openModal` requests. Mount it once per page. */
export function ModalRoot() {
  // The closed modals that are still animating out, followed by the open one.
  const [requests, setRequests] = useState<readonly ModalRequest[]>([]);

  useEffect(() => {
    const dispatcher = createDispatcher(setRequests);
    const release = setModalDispatcher(dispatcher);
    return () => {
      release();
      dispatcher.close();
    };
  }, []);

  const remove = useCallback((id: number) => {
    setRequests((current) => current.filter((request) => request.id !== id));
  }, []);
  return requests.map((request) => <HostedModal key={request.id} request={request} onGone={remove} />);
}

function HostedModal({ request, onGone }: { request: ModalRequest; onGone: (id: number) => void }) {
  const { id, component: Component, props, isOpen } = request;
  const [holds, setHolds] = useState(0);
  const hold = useCallback(() => {
    setHolds((count) => count + 1);
    return () => setHolds((count) => count - 1);
  }, []);
  const host = useMemo(() => ({ isOpen, hold }), [isOpen, hold]);

  const isGone = !isOpen && holds === 0;
  useLayoutEffect(() => {
    if (isGone) onGone(id);
  }, [isGone, id, onGone]);

  return (
    <ModalHostContext value={host}>
      <Component {...props} />
    </ModalHostContext>
  );
}
