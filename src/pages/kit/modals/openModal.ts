import { type ComponentType, createContext, useContext } from 'react';

/** The props that `ModalRoot` passes to every modal, in addition to those given to `openModal`. */
export interface ModalProps<Result = unknown> {
  isVisible: boolean;
  onClose: (result?: Result) => void;
}

type OwnProps<Props> = Omit<Props, keyof ModalProps> & Partial<Pick<Props, keyof Props & keyof ModalProps>>;

type ResultOf<Props> = Props extends { onClose: (result?: infer Result) => void } ? Result : undefined;

/** Implemented by `ModalRoot`, which shows one modal at a time. */
export interface ModalDispatcher {
  openModal(component: ComponentType<never>, initialProps: object): Promise<unknown>;
  close(result?: unknown): void;
}

let dispatcher: ModalDispatcher | null = null;

/** Returns a function that unregisters the dispatcher, unless another one has replaced it in the meantime. */
export function setModalDispatcher(next: ModalDispatcher): () => void {
  dispatcher = next;
  return () => {
    if (dispatcher === next) dispatcher = null;
  };
}

function getDispatcher(caller: string): ModalDispatcher {
  if (!dispatcher) throw new Error(`${caller}(): there is no ModalRoot on this page`);
  return dispatcher;
}

/**
 * Shows the component as the page's modal. Resolves with the value passed to its `onClose`, or with undefined
 * if another modal replaces it.
 */
export function openModal<Props extends object>(
  component: ComponentType<Props>,
  ...[initialProps]: object extends OwnProps<Props> ? [OwnProps<Props>?] : [OwnProps<Props>]
): Promise<ResultOf<Props> | undefined> {
  const result = getDispatcher('openModal').openModal(component as ComponentType<never>, initialProps ?? {});
  // The result type is inferred from the component's `onClose` prop.
  return result as Promise<ResultOf<Props> | undefined>;
}

const ModalContext = createContext({
  close: (result?: unknown) => getDispatcher('useModal').close(result),
});

/** Lets a component shown by `openModal` close the modal. */
export function useModal(): { close: (result?: unknown) => void } {
  return useContext(ModalContext);
}
