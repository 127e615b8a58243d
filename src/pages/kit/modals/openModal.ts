import { type ComponentType, createContext, useContext } from 'react';

/** What the host gives to every modal, beside the properties of its opener. */
export interface ModalProps<Result = unknown> {
  isVisible: boolean;
  onClose: (result?: Result) => void;
}

type OwnProps<Props> = Omit<Props, keyof ModalProps> & Partial<Pick<Props, keyof Props & keyof ModalProps>>;

type ResultOf<Props> = Props extends { onClose: (result?: infer Result) => void } ? Result : undefined;

/** The component that shows the page's one modal. */
export interface ModalDispatcher {
  openModal(component: ComponentType<never>, initialProps: object): Promise<unknown>;
  close(result?: unknown): void;
}

let dispatcher: ModalDispatcher | null = null;

/** Gives a function that takes the host away again, unless another one has come since. */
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
 * Shows the component as the page's modal and gives what it closes with; nothing when another one takes its place.
 */
export function openModal<Props extends object>(
  component: ComponentType<Props>,
  ...[initialProps]: object extends OwnProps<Props> ? [OwnProps<Props>?] : [OwnProps<Props>]
): Promise<ResultOf<Props> | undefined> {
  const result = getDispatcher('openModal').openModal(component as ComponentType<never>, initialProps ?? {});
  // The component's own `onClose` says what it closes with.
  return result as Promise<ResultOf<Props> | undefined>;
}

const ModalContext = createContext({
  close: (result?: unknown) => getDispatcher('useModal').close(result),
});

/** Lets what the host shows close itself. */
export function useModal(): { close: (result?: unknown) => void } {
  return useContext(ModalContext);
}
