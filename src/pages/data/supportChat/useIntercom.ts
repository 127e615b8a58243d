import { atom, useAtom } from 'jotai';

/** "opening" until the third party's script has loaded. */
export const supportChatStatusAtom = atom<'closed' | 'opening' | 'open'>('closed');

/** Shows and hides the support chat. Its script loads when the user first asks for it. */
export function useIntercom() {
  const [status, setStatus] = useAtom(supportChatStatusAtom);
  return {
    status,
    show: () => setStatus((current) => (current === 'open' ? 'open' : 'opening')),
    hide: () => setStatus('closed'),
  };
}
