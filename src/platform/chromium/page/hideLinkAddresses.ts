/**
 * Keeps Chromium from showing a link's address in the corner of the window while the link has the focus or the pointer
 * is over it. Chromium shows nothing for an invalid address, so the link has one until something uses it.
 *
 * This function's source is injected into pages, so it must not reference anything outside its own body.
 */
export function hideLinkAddresses(): void {
  /** Without any address, the link could not be focused. */
  const INVALID_ADDRESS = 'https://:';
  let hovered: Element | null = null;
  let focused: Element | null = null;
  /** The real addresses of the links that have the invalid one. */
  const addresses = new Map<Element, string>();

  function findLink({ target }: Event): Element | null {
    return target instanceof Element ? target.closest('a[href]') : null;
  }

  function restoreAddress(link: Element): void {
    // The page may have given the link another address meanwhile.
    if (link.getAttribute('href') === INVALID_ADDRESS) link.setAttribute('href', addresses.get(link) ?? '');
    addresses.delete(link);
  }

  function update(): void {
    for (const link of addresses.keys()) if (link !== hovered && link !== focused) restoreAddress(link);
    for (const link of [hovered, focused]) {
      const address = link?.getAttribute('href');
      if (!link || !address || address === INVALID_ADDRESS) continue;
      addresses.set(link, address);
      link.setAttribute('href', INVALID_ADDRESS);
    }
  }

  function handlePointer(event: Event): void {
    hovered = findLink(event);
    update();
  }

  function handleFocus(event: Event): void {
    focused = event.type === 'focusin' ? findLink(event) : null;
    update();
  }

  /** Chromium opens or copies the link as soon as all listeners have run. */
  function lendAddresses(): void {
    for (const link of addresses.keys()) restoreAddress(link);
    setTimeout(update);
  }

  /** A link that the page has handled itself hides its address before the page is drawn again. */
  function handleUsed({ defaultPrevented }: Event): void {
    if (defaultPrevented) update();
  }

  const options = { capture: true, passive: true };
  for (const type of ['pointerover', 'pointermove'] as const) addEventListener(type, handlePointer, options);
  for (const type of ['focusin', 'focusout'] as const) addEventListener(type, handleFocus, options);
  for (const type of ['click', 'auxclick', 'copy'] as const) addEventListener(type, lendAddresses, options);
  for (const type of ['click', 'auxclick'] as const) addEventListener(type, handleUsed);
  document.addEventListener('pointerleave', () => {
    hovered = null;
    update();
  });
}
