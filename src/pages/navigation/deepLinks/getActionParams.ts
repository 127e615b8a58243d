import { type DeepLinkParameters, isActionSupported } from './deepLinkActions';

/** Of a page's address: holds a link such as velmo://velmo?action=openlist&listid=1. */
export const DEEP_LINK_QUERY_PARAM = 'd';

const PREFIX = 'velmo://velmo?';

/** Reads the link that a page's query carries. */
export function getActionParams(search: string): DeepLinkParameters | null {
  const link = new URLSearchParams(search).get(DEEP_LINK_QUERY_PARAM);
  if (!link?.toLowerCase().startsWith(PREFIX)) return null;
  const parameters = new Map(new URLSearchParams(link.slice(PREFIX.length)));
  return isActionSupported(parameters.get('action')) ? parameters : null;
}
