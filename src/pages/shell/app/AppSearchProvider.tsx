import type { ReactNode } from 'react';
import { useAuth } from '../../auth/useAuth';
import type { RecentSearchStorage } from '../../data/search/recentSearches';
import { UserSearchProvider } from '../../data/search/UserSearchProvider';
import { useSyncContext } from '../../data/store/SyncContext';
import { useRouteParams } from '../../navigation/routes/useRouteParams';
import { RouteSearchEffect } from '../../screens/search/RouteSearchEffect';

/** Provides the search, ranks the board or list on screen first, and opens the result that is picked. */
export function AppSearchProvider({
  storage,
  children,
}: {
  storage: RecentSearchStorage;
  children: ReactNode;
}) {
  const { selectedBoardId: boardId, selectedCategoryId: categoryId } = useRouteParams();
  return (
    <UserSearchProvider
      storage={storage}
      getStoreState={useSyncContext().read}
      isAuthLoggedIn={useAuth().isLoggedIn}
      boostConfig={boardId ? { boardId } : categoryId ? { categoryId } : undefined}
    >
      {children}
      <RouteSearchEffect />
    </UserSearchProvider>
  );
}
