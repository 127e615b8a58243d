export function isMacOs(): boolean {
  return navigator.platform.startsWith('Mac');
}
