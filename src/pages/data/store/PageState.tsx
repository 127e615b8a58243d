import { Provider } from 'jotai';
import type { ReactNode } from 'react';
import { useAuth } from '../../auth/useAuth';
import { SyncPageStateWithAuth } from '../account/SyncPageStateWithAuth';
import { SyncPageStateWithAbService } from '../experiments/SyncPageStateWithAbService';
import { SyncPageStateWithStore } from './SyncPageStateWithStore';

/** Provides the window's atom store. The store is replaced when a different user signs in. */
export function PageState({ children }: { children?: ReactNode }) {
  const { userEmail } = useAuth();
  return (
    <Provider key={userEmail}>
      <SyncPageStateWithAuth>
        <SyncPageStateWithStore>
          <SyncPageStateWithAbService>{children}</SyncPageStateWithAbService>
        </SyncPageStateWithStore>
      </SyncPageStateWithAuth>
    </Provider>
  );
}
