import { useI18n } from '../../../../i18n/useI18n';
import { useMyDaySidebarOpenState } from '../../../data/myDay/useMyDaySidebarOpenState';
import { BareButton } from '../../../kit/buttons/BareButton';
import { EmptyPicture } from '../../../kit/placeholders/EmptyPicture';
import './MyDayEmptyState.css';

/** The picture of an empty day. While the suggestions are hidden, it is a button that shows them. */
export function MyDayEmptyState() {
  const { formatMessage } = useI18n();
  const { isSideBarOpen, openSideBar } = useMyDaySidebarOpenState();
  return (
    <div className="MyDayEmptyState">
      {isSideBarOpen ? (
        <Valley />
      ) : (
        <BareButton aria-label={formatMessage('MyDaySideBar.suggestions')} onClick={openSideBar}>
          <Valley />
        </BareButton>
      )}
    </div>
  );
}

/** The sun rolls into a valley. */
function Valley() {
  return (
    <EmptyPicture>
      <circle cx="140" cy="78" r="30" fill="var(--art-sun)" />
      <path d="M0 60C60 64 96 96 140 122 184 96 220 64 280 60V160H0z" fill="var(--art-sky-deep)" />
      <path d="M0 112C70 106 190 150 280 118V160H0z" fill="var(--art-land-deep)" />
    </EmptyPicture>
  );
}
