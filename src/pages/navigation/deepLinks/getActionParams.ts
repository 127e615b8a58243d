import { type DeepLinkParameters, isActionSupported } from './deepLinkActions';

/** The query parameter of a page URL that holds a link such as velmo://velmo?action=openlist&listid=1. */
export const DEEP_LINK_QUERY_PARAM = 'd';

const PREFIX = 'velmo://velmo?';

/** Parses the deep link in a query string. Returns null if there is none or its action is unknown. */
export function getActionParams(search: string): DeepLinkParameters | null {
  const link = new URLSearchParams(search).get(DEEP_LINK_QUERY_PARAM);
  if (!link?.toLowerCase().startsWith(PREFIX)) return null;
  const parameters = new Map(new URLSearchParams(link.slice(PREFIX.length)));
  return isActionSupported(parameters.get('action')) ? parameters : null;
}
