import { DEEP_LINK_QUERY_PARAM } from './getActionParams';

/** Whether the window's real URL, as opposed to the router's, carries a deep link. */
export function isDeepLinkUrl(): boolean {
  return new URLSearchParams(location.search).has(DEEP_LINK_QUERY_PARAM);
}

export function useIsDeepLink(): boolean {
  return isDeepLinkUrl();
}
