import { PlatformOs } from '../enums/PlatformOs';
import { PlatformConfig } from '../PlatformConfig';
import { VelmoErrorReporter } from '../VelmoErrorReporter';

/** The main process passes "main", like the main window. */
export function initErrorReporting(window: 'main' | 'new_task' | 'preferences' | 'time_tracker'): void {
  VelmoErrorReporter.init({
    app_platform: 'desktop',
    app_os: PlatformConfig.os === PlatformOs.WINDOWS ? 'windows' : 'mac_os',
    app_window: window,
  });
}
