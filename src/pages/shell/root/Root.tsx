import { delay } from 'es-toolkit';
import { Component, type ErrorInfo, type ReactNode } from 'react';
import { I18nLocaleProvider } from '../../../i18n/locale/I18nLocaleProvider';
import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';
import { AnalyticsProvider } from '../../analytics/AnalyticsProvider';
import { AuthProviderMemo } from '../../auth/AuthProviderMemo';
import { UserSessionStorageProvider } from '../../auth/UserSessionStorageProvider';
import { AbServiceProvider } from '../../data/experiments/AbServiceProvider';
import { waitForPaint } from '../../kit/utils/afterPaint';
import { ErrorBoundaryFallback } from '../fallbacks/ErrorBoundaryFallback';
import type { PageObjects } from '../start/createPageObjects';
import { DarkModeProvider } from './DarkModeProvider';
import { RootContent } from './RootContent';

/** In milliseconds. A hidden window may never paint. */
const MAX_PAINT_DELAY = 200;

interface RootProps extends PageObjects {
  children?: ReactNode;
}

interface RootState {
  /** The ID of the caught error's report, or null while there is no error. */
  errorId: string | null;
}

/** Mounts the page's providers. It is also the error boundary that shows the crash page. */
export class Root extends Component<RootProps, RootState> {
  static getDerivedStateFromError(): RootState {
    return { errorId: '' };
  }

  override state: RootState = { errorId: null };

  /** The content, or the crash page in its place, is in the document by now. */
  override componentDidMount(): void {
    // A window that is shown before this would flash white in the dark theme.
    void Promise.race([waitForPaint(), delay(MAX_PAINT_DELAY)]).then(this.props.reportRendered);
  }

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo): void {
    VelmoErrorReporter.addBreadcrumb({ category: 'react', level: 'error', data: { componentStack } });
    this.setState({ errorId: VelmoErrorReporter.captureException(error) });
    this.props.sync.disablePersistenceUntilReload();
  }

  override render(): ReactNode {
    const { errorId } = this.state;
    if (errorId !== null) return <ErrorBoundaryFallback errorId={errorId} />;
    const { children, ...pageObjects } = this.props;
    const { abService, analytics, auth, i18nLocaleLoader, userSessionStorage } = pageObjects;
    return (
      <AnalyticsProvider analytics={analytics}>
        <I18nLocaleProvider i18nLocaleLoader={i18nLocaleLoader}>
          <AuthProviderMemo auth={auth}>
            <UserSessionStorageProvider userSessionStorage={userSessionStorage}>
              <AbServiceProvider abService={abService}>
                <DarkModeProvider>
                  <RootContent {...pageObjects}>{children}</RootContent>
                </DarkModeProvider>
              </AbServiceProvider>
            </UserSessionStorageProvider>
          </AuthProviderMemo>
        </I18nLocaleProvider>
      </AnalyticsProvider>
    );
  }
}
