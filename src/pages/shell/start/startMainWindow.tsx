import { lazy, Suspense } from 'react';
import { createRoot } from 'react-dom/client';
import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import { PlatformOs } from '../../../model/enums/PlatformOs';
import { PlatformConfig } from '../../../model/PlatformConfig';
import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';
import { FullWindowLoader } from './FullWindowLoader';
import { loadApplication } from './loadApplication';

/** Turns the empty page of the main window into the application. */
export function startMainWindow(bridge: VelmoDesktopBridge): void {
  VelmoErrorReporter.init({
    app_platform: 'desktop',
    app_os: PlatformConfig.os === PlatformOs.WINDOWS ? 'windows' : 'mac_os',
    app_window: 'main',
  });
  const root = document.getElementById('root');
  if (!root) throw new ReferenceError("#root element wasn't found");

  const Application = lazy(() => loadApplication(bridge));
  createRoot(root).render(
    <Suspense fallback={<FullWindowLoader />}>
      <Application />
    </Suspense>,
  );
}
