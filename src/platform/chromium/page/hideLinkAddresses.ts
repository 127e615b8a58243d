/**
 * Keeps Chromium from showing a link's address in the corner of the window while the pointer is over the link. Chromium
 * shows nothing for an invalid address, so the link has one until something uses it.
 *
 * This function's source is injected into pages, so it must not reference anything outside its own body.
 */
export function hideLinkAddresses(): void {
  /** Without any address, the link could not be focused. */
  const INVALID_ADDRESS = 'https://:';
  let hidden: { link: Element; address: string } | undefined;

  function restoreAddress(): void {
    // The page may have given the link another address meanwhile.
    if (hidden?.link.getAttribute('href') === INVALID_ADDRESS) {
      hidden.link.setAttribute('href', hidden.address);
    }
    hidden = undefined;
  }

  function hideAddress(link: Element | null): void {
    const address = link?.getAttribute('href');
    if (link === hidden?.link && address === INVALID_ADDRESS) return;
    restoreAddress();
    if (!link || !address) return;
    hidden = { link, address };
    link.setAttribute('href', INVALID_ADDRESS);
  }

  function handlePointer({ target }: PointerEvent): void {
    hideAddress(target instanceof Element ? target.closest('a[href]') : null);
  }

  /** Chromium opens or copies the link as soon as all listeners have run. */
  function lendAddress(): void {
    const link = hidden?.link;
    restoreAddress();
    if (link) setTimeout(() => hideAddress(link));
  }

  const options = { capture: true, passive: true };
  for (const type of ['pointerover', 'pointermove'] as const) addEventListener(type, handlePointer, options);
  for (const type of ['click', 'auxclick', 'copy'] as const) addEventListener(type, lendAddress, options);
  document.addEventListener('pointerleave', restoreAddress);
}
