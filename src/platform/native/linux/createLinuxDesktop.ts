import type { NativeDesktop, NativeDesktopOptions } from '../NativeDesktop';
import { AutostartEntry } from './AutostartEntry';

export async function createLinuxDesktop({ launchCommand }: NativeDesktopOptions): Promise<NativeDesktop> {
  return { loginItem: new AutostartEntry(launchCommand), destroy() {} };
}
