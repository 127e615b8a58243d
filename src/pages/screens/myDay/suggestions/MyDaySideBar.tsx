/*
 * Draws the collapsible panel beside the day and decides when its content exists. The shared open
 * state drives the layout, while a local flag keeps the suggestions mounted during the closing
 * transition. The suggestions come from a lazily loaded module. The panel is also a drop target:
 * an entry dragged over it sees a zone that offers to remove it from the day.
 */
import { ChevronRight, Sparkles } from 'lucide-react';
import { memo, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useMyDaySidebarOpenState } from '../../../data/myDay/useMyDaySidebarOpenState';
import { IconButton } from '../../../kit/buttons/IconButton';
import { useLazyModule } from '../../../kit/hooks/LazyModule';
import { useIsPainted } from '../../../kit/hooks/useIsPainted';
import { useMyDayDrag } from '../drag/MyDayDragContext';
import { MyDayDropZone } from '../drag/MyDayDropZone';
import { suggestionsModule } from './suggestionsModule';
import './MyDaySideBar.css';

/** The frame of the suggestions. Closed, it is a narrow strip with the button that opens it. */
export const MyDaySideBar = memo(function MyDaySideBar() {
  const { formatMessage } = useI18n();
  // The ref is attached only while the panel is open, so the closed strip is not registered as the
  // suggestions area.
  const { drag, suggestionsRef } = useMyDayDrag();
  const { isSideBarOpen, openSideBar, closeSideBar } = useMyDaySidebarOpenState();
  // The content stays until it has slid out.
  const [hasContent, setHasContent] = useState(isSideBarOpen);
  // Setting state during rendering makes React render again at once, so the content is there when
  // the panel starts to open. The condition prevents a loop. The reverse step waits for the end of
  // the panel's own transition; those of its children bubble up too and are ignored by comparing
  // the targets.
  if (isSideBarOpen && !hasContent) setHasContent(true);
  const isPainted = useIsPainted();
  // The first paint gets the frame alone, and a panel that has not been opened does not ask for
  // the module.
  const content = useLazyModule(suggestionsModule, hasContent && isPainted);
  const title = formatMessage('MyDaySideBar.suggestions');
  const isDragOver = drag?.area === 'suggestions';
  return (
    <aside
      ref={isSideBarOpen ? suggestionsRef : undefined}
      className="MyDaySideBar"
      aria-label={title}
      data-open={isSideBarOpen || undefined}
      onTransitionEnd={({ target, currentTarget }) =>
        target === currentTarget && setHasContent(isSideBarOpen)
      }
    >
      <div className="MyDaySideBar__head">
        {isSideBarOpen && (
          <h2 className="MyDaySideBar__title">
            <Sparkles aria-hidden />
            <span className="u-cut">{title}</span>
          </h2>
        )}
        <IconButton
          size={isSideBarOpen ? 'small' : 'default'}
          aria-label={title}
          aria-expanded={isSideBarOpen}
          className="MyDaySideBar__toggle"
          title={isSideBarOpen ? formatMessage('_.buttons.close') : title}
          onClick={isSideBarOpen ? closeSideBar : openSideBar}
        >
          {isSideBarOpen ? (
            <ChevronRight className="rtl-mirror-icon" aria-hidden />
          ) : (
            <Sparkles className="rtl-mirror-icon" aria-hidden />
          )}
        </IconButton>
      </div>
      <div className="MyDaySideBar__content" inert={!isSideBarOpen}>
        {hasContent && content && <content.MyDaySuggestions />}
        <MyDayDropZone isVisible={isDragOver} isOver>
          {formatMessage('_.buttons.remove-from-my-day')}
        </MyDayDropZone>
      </div>
    </aside>
  );
});
