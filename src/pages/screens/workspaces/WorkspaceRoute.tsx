import { useEffect } from 'react';
import { Navigate, useLocation } from 'react-router';
import { usePushDeepLink } from '../../navigation/deepLinks/usePushDeepLink';
import { appendSearchToUrl } from '../../navigation/routes/urls';
import { useRouteParams } from '../../navigation/routes/useRouteParams';

/** A workspace has no view of its own: its address opens its list of boards over the default view. */
export function WorkspaceRoute() {
  const { search } = useLocation();
  const { selectedWorkspaceId } = useRouteParams();
  const pushDeepLink = usePushDeepLink();
  useEffect(() => {
    if (!selectedWorkspaceId) return;
    pushDeepLink(new Map(Object.entries({ action: 'openbrowseboards', spaceid: selectedWorkspaceId })));
  }, [pushDeepLink, selectedWorkspaceId]);
  return <Navigate replace to={appendSearchToUrl(search, '/')} />;
}
