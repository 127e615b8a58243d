import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { Drawer } from '../../kit/layout/Drawer';
import { SuggestionButtons } from './SuggestionButtons';
import { SuggestionList } from './SuggestionList';
import type { Suggestions } from './useSuggestions';

/** Shows suggestions beside the content of a pane. Mount it only while they are open. */
export function DrawerCommon({ close, ...suggestions }: Suggestions & { close: () => void }) {
  return (
    <Drawer
      isVisible
      asPortal={false}
      closeOnOutsideClick={false}
      close={close}
      title={<FormattedMessage id="_.ai.title.suggestions" />}
      footer={<SuggestionButtons {...suggestions} />}
    >
      <SuggestionList {...suggestions} />
    </Drawer>
  );
}
