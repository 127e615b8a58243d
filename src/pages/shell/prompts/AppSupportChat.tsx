import { useAtomValue } from 'jotai';
import { supportChatStatusAtom } from '../../data/supportChat/useIntercom';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';

const chatModule = new LazyModule(() => import('../../data/supportChat/SupportChat'));

/** Hosts the support chat once the user has asked for it. */
export function AppSupportChat() {
  const chat = useLazyModule(chatModule, useAtomValue(supportChatStatusAtom) !== 'closed');
  return chat && <chat.SupportChat />;
}
