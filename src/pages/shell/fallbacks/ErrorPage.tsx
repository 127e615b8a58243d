import type { ReactNode } from 'react';
import { BareButton } from '../../kit/buttons/BareButton';
import { VelmoMark } from '../../screens/login/VelmoMark';
import './ErrorPage.css';

interface ErrorPageProps {
  title?: string;
  /** Defaults to a breathing exercise. */
  picture?: ReactNode;
  children: ReactNode;
}

/** The layout for fatal errors. It renders outside all providers, so its text cannot be translated. */
export function ErrorPage({ title, picture, children }: ErrorPageProps) {
  return (
    <main className="ErrorPage" lang="en" dir="ltr">
      <BareButton className="ErrorPage__home" aria-label="Velmo" onClick={() => location.reload()}>
        <VelmoMark />
      </BareButton>
      {picture ?? (
        <div className="ErrorPage__picture" aria-hidden="true">
          <i />
          <span>Inhale</span>
          <span>Exhale</span>
        </div>
      )}
      <div>
        {title && <h1 className="ErrorPage__title">{title}</h1>}
        {children}
      </div>
    </main>
  );
}
