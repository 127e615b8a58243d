/*
 * Lets the user pick a workspace and start an import from an external provider into it, or open
 * the dialog for pasted text. A click on a provider's row starts the import, except for
 * monday.com, which first pushes the tab that explains it. When that tab raises the shared flag,
 * the effect here lowers it and starts the import. The running import comes from the sync hook and
 * decides what each row shows and what a click on it does.
 */
import { atom, useAtom } from 'jotai';
import { ClipboardPaste } from 'lucide-react';
import { useEffect } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import {
  type ExternalProvider,
  IMPORTABLE_EXTERNAL_PROVIDERS,
} from '../../../../model/config/EXTERNAL_PROVIDERS';
import { useSyncExternalImport } from '../../../data/integrations/useSyncExternalImport';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { CardMenuSectionItem } from '../../../kit/menus/cardMenu/CardMenuSectionItem';
import { CardMenuSectionItemGroup } from '../../../kit/menus/cardMenu/CardMenuSectionItemGroup';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import { Select } from '../../../kit/selects/Select';
import { ignoreDoubleClick } from '../../../kit/utils/ignoreDoubleClick';
import { IntegrationIcon } from '../../../widgets/integrations/IntegrationIcon';
import { useOpenImportTasksModal } from '../import/useOpenImportTasksModal';
import { useSettingsMenu } from '../SettingsMenuContext';
import { useMondayToggle } from './MondayToggleContext';
import { useImportSpaces } from './useImportSpaces';
import './SettingsMenuImportTab.css';

/** The choice has to survive a visit to the tab that explains monday.com. */
const selectedSpaceAtom = atom<string | null>(null);

/** Imports boards from other task services into a workspace, or tasks from pasted text. */
export function SettingsMenuImportTab() {
  const { formatMessage } = useI18n();
  const { pushTab } = useSettingsMenu();
  const openImportTasksModal = useOpenImportTasksModal();
  const spaces = useImportSpaces();
  const [selectedId, setSelectedId] = useAtom(selectedSpaceAtom);
  // The chosen workspace may no longer be in the list, or nothing may be chosen yet. In both cases
  // the first one is used, and without any importable workspace this is undefined.
  const space = spaces.find(({ id }) => id === selectedId) ?? spaces[0];
  const { running, importFrom, resume, abortConnection } = useSyncExternalImport();
  // Picks up an import when the tab mounts. The void keeps the promise from being returned,
  // because React takes an effect's return value for its cleanup function.
  useEffect(() => void resume(), [resume]);

  const { togglePending, initToggle } = useMondayToggle();
  // Both a click on a row and the monday.com effect start imports here, so the workspace is read
  // at the moment of the start.
  const start = useStableCallback((provider: ExternalProvider) => {
    if (!space) return;
    // The same row cancels the sign-in.
    ignoreDoubleClick();
    void importFrom(provider, space.id);
  });
  useEffect(() => {
    if (!togglePending) return;
    // Lowered first, so that the flag starts one import and isn't still up for the next tab that
    // reads it.
    initToggle();
    start('monday');
  }, [togglePending, initToggle, start]);

  const spaceLabel = formatMessage('SettingsMenuImportTab.workspace');
  return (
    <>
      <p className="SettingsMenu__hint">
        <FormattedMessage id="SettingsMenuImportTab.description" />
      </p>
      {spaces.length > 1 && (
        <CardMenuSectionItem
          accessory={
            <Select
              aria-label={spaceLabel}
              disabled={running !== null}
              options={spaces.map(({ id, name }) => ({ value: id, label: name }))}
              value={space?.id ?? ''}
              onChange={setSelectedId}
            />
          }
        >
          {spaceLabel}
        </CardMenuSectionItem>
      )}
      <CardMenuSectionItemGroup>
        {space &&
          IMPORTABLE_EXTERNAL_PROVIDERS.map((provider) => {
            // At most one import is shown as running. Its row gets the spinner, and the rows of
            // the other providers are disabled until it ends.
            const isRunning = running?.provider === provider;
            // Only the connecting phase can be cancelled. In a later phase the row shows the
            // importing text instead of the cancel text.
            const isConnecting = isRunning && running.phase === 'connecting';
            // The row stays a button while it is busy. Otherwise the focus would leave the menu.
            const handleClick = () => {
              // The order matters: cancelling is tried first, then a click during a running import
              // is ignored, and only an idle row starts something. With monday.com connecting, a
              // click on its row aborts; once it is importing, the same click does nothing.
              if (isConnecting) abortConnection();
              else if (running) return;
              else if (provider === 'monday') pushTab('EXTERNAL_SUGGESTIONS_MONDAY');
              else start(provider);
            };
            return (
              <CardMenuSectionItem
                key={provider}
                icon={<IntegrationIcon name={provider} />}
                disabled={running !== null && !isRunning}
                onClick={handleClick}
                accessory={
                  isRunning && (
                    <span className="SettingsMenuImportTab__state">
                      <LoadingSpinnerIcon />
                      {formatMessage(isConnecting ? '_.buttons.cancel' : 'SettingsMenuImportTab.importing')}
                    </span>
                  )
                }
              >
                {formatMessage(`_.external.${provider}`)}
              </CardMenuSectionItem>
            );
          })}
        <CardMenuSectionItem icon={<ClipboardPaste aria-hidden />} onClick={openImportTasksModal}>
          <FormattedMessage id="_.buttons.clipboard" />
        </CardMenuSectionItem>
      </CardMenuSectionItemGroup>
    </>
  );
}
