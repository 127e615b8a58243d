import type { ReactNode } from 'react';
import { BareButton } from '../../kit/buttons/BareButton';
import { VelmoMark } from '../../screens/login/VelmoMark';
import './ErrorPage.css';

/** The layout for fatal errors. It renders outside all providers, so its text cannot be translated. */
export function ErrorPage({ children }: { children: ReactNode }) {
  return (
    <main className="ErrorPage">
      <BareButton className="ErrorPage__home" aria-label="Velmo" onClick={() => location.reload()}>
        <VelmoMark />
      </BareButton>
      <div className="ErrorPage__picture" aria-hidden="true">
        <i />
        <span>Inhale</span>
        <span>Exhale</span>
      </div>
      {children}
    </main>
  );
}
