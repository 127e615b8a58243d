import { createContext, type ReactNode, useContext, useMemo, useState } from 'react';
import { getOutsideOrigin } from '../../../model/config/getOutsideOrigin';
import { serviceUrls } from '../../../model/config/serviceUrls';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { openNewWindowUrl } from '../../kit/utils/openNewWindowUrl';

/** What the offered Zaps are for. */
export type ZapierType = 'personal' | 'workspaces';

interface Integrations {
  readonly chatGPTUrl: string;
  readonly isZapierModalOpen: boolean;
  readonly openZapier: (type: ZapierType) => void;
  readonly openSlack: () => void;
  readonly openGmail: () => void;
}

const IntegrationsContext = createContext<Integrations | null>(null);
const zapierModule = new LazyModule(() => import('./ZapierModal'));

/** The service asks Slack to add the application to the user's workspace there. */
const openSlack = () => openNewWindowUrl(`${serviceUrls.TEAMS_INTEGRATION_API_URL}/slack/install`);
const openGmail = () => openNewWindowUrl(`${getOutsideOrigin('gmail')}/marketplace/app/velmo`);

/** Opens the third-party services that have no settings of their own here, and hosts the list of Zaps. */
export function IntegrationsProvider({ children }: { children: ReactNode }) {
  const [zapier, setZapier] = useState<{ type: ZapierType; isOpen: boolean } | null>(null);
  const isZapierModalOpen = zapier?.isOpen ?? false;
  const modal = useLazyModule(zapierModule, isZapierModalOpen);
  const integrations = useMemo(
    () => ({
      chatGPTUrl: `${getOutsideOrigin('chatgpt')}/g/velmo`,
      isZapierModalOpen,
      openZapier: (type: ZapierType) => setZapier({ type, isOpen: true }),
      openSlack,
      openGmail,
    }),
    [isZapierModalOpen],
  );
  return (
    <IntegrationsContext value={integrations}>
      {children}
      {modal && zapier && (
        <modal.ZapierModal
          type={zapier.type}
          isVisible={zapier.isOpen}
          // The type stays until the dialog has faded out.
          onClose={() => setZapier({ ...zapier, isOpen: false })}
        />
      )}
    </IntegrationsContext>
  );
}

export function useIntegrations(): Integrations {
  const integrations = useContext(IntegrationsContext);
  if (!integrations) throw new Error('useIntegrations(): must be called inside an IntegrationsProvider');
  return integrations;
}
