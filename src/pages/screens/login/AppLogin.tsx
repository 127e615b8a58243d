import { useEffect, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useFocusFallback } from '../../kit/focus/useFocusFallback';
import { classNames } from '../../kit/utils/classNames';
import { AppLoginDots } from './AppLoginDots';
import { SessionEndNotice } from './SessionEndNotice';
import { AppLoginTabs } from './steps/AppLoginTabs';
import { VelmoMark } from './VelmoMark';
import './AppLogin.css';

function useIsFontsLoaded(): boolean {
  const [isLoaded, setIsLoaded] = useState(false);
  useEffect(() => {
    document.fonts.ready.then(() => setIsLoaded(true));
  }, []);
  return isLoaded;
}

/** The sign-in screen. */
export function AppLogin() {
  const analytics = useAnalytics();
  const isFontsLoaded = useIsFontsLoaded();
  useFocusFallback(({ nearestInPane }) => nearestInPane ?? null);
  useEffect(() => analytics?.track('funnel_login_main'), [analytics]);

  return (
    <div className="AppLogin">
      <header className="AppLogin__visual">
        <p className="AppLogin__visual__logo">
          <VelmoMark />
          Velmo
        </p>
        <h1
          className={classNames(
            'AppLogin__visual__title',
            isFontsLoaded && 'AppLogin__visual__title--isFontsLoaded',
          )}
        >
          <FormattedMessage id="AppLogin.visual.title" />
        </h1>
        <AppLoginDots className="AppLogin__visual__dots" />
      </header>
      <main className="AppLogin__form" data-focus-scope>
        <SessionEndNotice />
        <AppLoginTabs />
      </main>
    </div>
  );
}
