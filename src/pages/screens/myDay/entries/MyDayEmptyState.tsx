import { useI18n } from '../../../../i18n/useI18n';
import { useMyDaySidebarOpenState } from '../../../data/myDay/useMyDaySidebarOpenState';
import { BareButton } from '../../../kit/buttons/BareButton';
import { EmptyStateIllustration } from '../../../kit/placeholders/EmptyStateIllustration';
import './MyDayEmptyState.css';

/** The picture of an empty day. While the suggestions are hidden, it is a button that shows them. */
export function MyDayEmptyState() {
  const { formatMessage } = useI18n();
  const { isSideBarOpen, openSideBar } = useMyDaySidebarOpenState();
  return (
    <div className="MyDayEmptyState">
      {isSideBarOpen ? (
        <EmptyStateIllustration />
      ) : (
        <BareButton aria-label={formatMessage('MyDaySideBar.suggestions')} onClick={openSideBar}>
          <EmptyStateIllustration />
        </BareButton>
      )}
    </div>
  );
}
