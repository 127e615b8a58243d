import { DEEP_LINK_QUERY_PARAM } from './getActionParams';

/** Whether the window itself was opened with a link. */
export function useIsDeepLink(): boolean {
  return new URLSearchParams(location.search).has(DEEP_LINK_QUERY_PARAM);
}
