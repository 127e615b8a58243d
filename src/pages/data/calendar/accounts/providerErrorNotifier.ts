import { createSingleEventEmitter } from '../../../../base/createSingleEventEmitter';

/** The service can't renew the account's token any more, so the user has to connect it again. */
export interface ProviderErrorNotice {
  readonly type: 'token_error';
  readonly payload: { readonly providerId: string };
}

const notices = createSingleEventEmitter<ProviderErrorNotice>();

export const providerErrorNotifier = {
  /** Returns the function that unsubscribes. */
  subscribe: (listener: (notice: ProviderErrorNotice) => void) => notices.on(listener),
  publish: (notice: ProviderErrorNotice) => notices.emit(notice),
};
