/*
 * Shows a sticky that imports boards from an external task service into the workspace. The service
 * comes from the external_providers list in the workspace's metadata, and emptying that list is
 * what ends the offer. As the list can be empty while an import still runs, the prompt reports the
 * running state to its parent, which keeps it mounted, and takes the provider from the running
 * import. getExternalProviders reads the list for both the prompt and the parent.
 */
import { useEffect } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import { IMPORTABLE_EXTERNAL_PROVIDERS } from '../../../../model/config/EXTERNAL_PROVIDERS';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { useSyncExternalImport } from '../../../data/integrations/useSyncExternalImport';
import { useSyncUpdateSpaces } from '../../../data/workspaces/useSyncUpdateSpaces';
import { ButtonBlock } from '../../../kit/buttons/ButtonBlock';
import { ButtonInlineText } from '../../../kit/buttons/ButtonInlineText';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { Sticky } from '../../../kit/sticky/Sticky';
import { IntegrationIcon } from '../../../widgets/integrations/IntegrationIcon';
import './WorkspaceImportPrompt.css';

/** The space that the button of the voice mode takes in the same corner, in pixels. */
const VOICE_BUTTON_SPACE = 76;

interface WorkspaceImportPromptProps {
  space: SpaceRecord;
  /** The prompt has to stay while it imports, although the offer ends as soon as the import has started. */
  onRunningChange: (isRunning: boolean) => void;
}

/** Offers to import the boards of the first task service that the workspace's team has named. */
export function WorkspaceImportPrompt({ space, onRunningChange }: WorkspaceImportPromptProps) {
  const { formatMessage } = useI18n();
  const updateSpaces = useSyncUpdateSpaces();
  // Empties the list and keeps the other metadata keys. It serves the close button as well as the
  // import hook, which receives it as its callback.
  const dismiss = useStableCallback(() =>
    updateSpaces([{ id: space.id, key: 'metadata', value: { ...space.metadata, external_providers: [] } }]),
  );
  const { running, importFrom, abortConnection } = useSyncExternalImport(dismiss);
  const isRunning = running !== null;
  // Reports on mount and on each change. There is no cleanup, so unmounting alone doesn't tell the
  // parent that the import has ended.
  useEffect(() => onRunningChange(isRunning), [isRunning, onRunningChange]);
  const [named] = getExternalProviders(space);
  // The running import comes first, because named is undefined once the list is empty. The search
  // also turns an unknown metadata value into one of the known provider keys, or into undefined if
  // none matches.
  const provider = running?.provider ?? IMPORTABLE_EXTERNAL_PROVIDERS.find((key) => key === named);
  // Without a known provider, or without the permission to import, there is nothing to offer.
  if (!provider || !space.spacePermissions.includes('import_space')) return null;
  const title = formatMessage('WorkspaceImportPrompt.cta', {
    provider: formatMessage(`_.external.${provider}`),
  });
  return (
    <Sticky
      label={title}
      width={240}
      height={135}
      maximizedWidth={424}
      maximizedHeight={320}
      bottomDistance={VOICE_BUTTON_SPACE}
      initialPosition="bottom-right"
      onClose={() => {
        dismiss();
        // During an import the emptied list isn't enough to end the offer, as the parent still
        // holds true from the effect above.
        onRunningChange(false);
      }}
    >
      {{
        thumbnail: (
          <div className="WorkspaceImportPrompt">
            <IntegrationIcon name={provider} size={36} />
            <b>{title}</b>
          </div>
        ),
        maximized: (
          <div className="WorkspaceImportPrompt">
            <IntegrationIcon name={provider} size={64} />
            <b>{title}</b>
            <p>{formatMessage('SettingsMenuImportTab.description')}</p>
            <ButtonBlock
              theme="primary"
              isLoading={isRunning}
              onClick={() => void importFrom(provider, space.id)}
            >
              <FormattedMessage id="_.import" />
            </ButtonBlock>
            {running?.phase === 'connecting' && (
              <ButtonInlineText theme="action" onClick={abortConnection}>
                <FormattedMessage id="_.buttons.cancel" />
              </ButtonInlineText>
            )}
          </div>
        ),
      }}
    </Sticky>
  );
}

/**
 * The metadata value may be missing or of another type, and both give an empty list. The entries
 * stay unknown, so callers have to compare them before use.
 */
export function getExternalProviders({ metadata }: SpaceRecord): readonly unknown[] {
  const providers = metadata?.external_providers;
  return Array.isArray(providers) ? providers : [];
}
