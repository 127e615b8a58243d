import { Provider } from 'jotai';
import type { ReactNode } from 'react';
import { useAuth } from '../../auth/useAuth';
import { SyncPageStateWithAuth } from '../account/SyncPageStateWithAuth';
import { SyncPageStateWithAbService } from '../experiments/SyncPageStateWithAbService';
import { SyncPageStateWithStore } from './SyncPageStateWithStore';

/**
 * Provides the window's atom store. When a different user signs in, the store and all components below are replaced. A
 * new e-mail address must not do that, because what is being typed would be lost.
 */
export function PageState({ children }: { children?: ReactNode }) {
  const { userDetails } = useAuth();
  return (
    <Provider key={userDetails?.id}>
      <SyncPageStateWithAuth>
        <SyncPageStateWithStore>
          <SyncPageStateWithAbService>{children}</SyncPageStateWithAbService>
        </SyncPageStateWithStore>
      </SyncPageStateWithAuth>
    </Provider>
  );
}
