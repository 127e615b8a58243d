import { Lightbulb } from 'lucide-react';
import { type ReactNode, type Ref, useEffect, useId, useRef } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useI18n } from '../../../i18n/useI18n';
import { AnimatedInOut } from '../../kit/animation/AnimatedInOut';
import { BareButton } from '../../kit/buttons/BareButton';
import { CloseButton } from '../../kit/buttons/CloseButton';
import { SearchField } from '../../kit/fields/SearchField';
import { Badge } from '../../kit/indicators/Badge';
import { useNotificationBarVisibility } from '../../kit/toasts/NotificationBarContext';
import { classNames } from '../../kit/utils/classNames';
import './CalendarSidePanel.css';

/** The inline space that a view leaves free at its end while the panel is open. */
export const CALENDAR_SIDE_PANEL_WIDTH = '378px';

/** For views that look for the drop target under the pointer themselves. */
export function isOverSidePanel(element: Element): boolean {
  return element.closest('.CalendarSidePanel') !== null;
}

interface CalendarSidePanelProps {
  title: string;
  /** The number of listed items. */
  count: number;
  searchText: string;
  onSearchTextChange: (text: string) => void;
  isOpen: boolean;
  onOpenChange: (isOpen: boolean) => void;
  /** Whether something that can be dropped here is being dragged over the list. */
  isOver?: boolean | undefined;
  /** Receives the element that scrolls the list, which is also the drop target. */
  dropRef?: Ref<HTMLDivElement> | undefined;
  isEmpty: boolean;
  children: ReactNode;
}

/** A panel at the end edge of the window for what has no place in a calendar yet, and the button that opens it. */
export function CalendarSidePanel(props: CalendarSidePanelProps) {
  const { title, count, isOpen, onOpenChange } = props;
  const toggle = useRef<HTMLButtonElement>(null);
  const closeButton = useRef<HTMLButtonElement>(null);
  const wasOpen = useRef(isOpen);

  // The button that was pressed disappears, so its counterpart takes over the focus.
  useEffect(() => {
    if (wasOpen.current === isOpen) return;
    wasOpen.current = isOpen;
    const { activeElement } = document;
    const isFree = activeElement === document.body || activeElement?.closest('.CalendarSidePanel');
    if (isFree) (isOpen ? closeButton : toggle).current?.focus({ preventScroll: true });
  }, [isOpen]);

  return (
    <>
      {!isOpen && (
        <BareButton
          ref={toggle}
          className="CalendarSidePanelToggle"
          aria-expanded={false}
          onClick={() => onOpenChange(true)}
        >
          <Lightbulb aria-hidden />
          <span className="u-visually-hidden">{title}</span>
          {count > 0 && (
            <span className="CalendarSidePanelToggle__count" aria-hidden>
              <Badge count={count} isActive />
            </span>
          )}
        </BareButton>
      )}
      <AnimatedInOut
        isVisible={isOpen}
        render={({ props: animation, isEntering, isLeaving }) => (
          <PanelContent
            {...props}
            closeButtonRef={closeButton}
            animation={animation}
            className={classNames(
              isEntering && 'CalendarSidePanel--isEntering',
              isLeaving && 'CalendarSidePanel--isLeaving',
            )}
          />
        )}
      />
    </>
  );
}

interface PanelContentProps extends CalendarSidePanelProps {
  closeButtonRef: Ref<HTMLButtonElement>;
  animation: object | null;
  className: string;
}

function PanelContent({
  title,
  count,
  searchText,
  onSearchTextChange,
  isOpen,
  onOpenChange,
  isOver = false,
  dropRef,
  isEmpty,
  children,
  closeButtonRef,
  animation,
  className,
}: PanelContentProps) {
  const { formatMessage } = useI18n();
  const titleId = useId();
  return (
    <aside
      {...animation}
      className={classNames('CalendarSidePanel', className)}
      style={{ inlineSize: CALENDAR_SIDE_PANEL_WIDTH }}
      data-has-notification-bar={useNotificationBarVisibility() || undefined}
      aria-labelledby={titleId}
      inert={!isOpen}
    >
      <header className="CalendarSidePanel__header">
        <Lightbulb aria-hidden />
        <h2 id={titleId} className="u-cut">
          {title}
        </h2>
        <Badge count={count} showZero />
        <CloseButton ref={closeButtonRef} onClick={() => onOpenChange(false)} />
      </header>
      <SearchField
        className="CalendarSidePanel__search"
        value={searchText}
        onChange={onSearchTextChange}
        placeholder={formatMessage('MyDaySuggestions.search')}
      />
      <div className="CalendarSidePanel__body">
        <div
          ref={dropRef}
          className={classNames('CalendarSidePanel__list', isOver && 'CalendarSidePanel__list--isCovered')}
        >
          {isEmpty && searchText.trim() ? (
            <p className="CalendarSidePanel__empty">
              <FormattedMessage id="BrowseBoards.messages.not-found" />
            </p>
          ) : (
            children
          )}
        </div>
        {isOver && (
          <div className="CalendarSidePanel__dropHere">
            <FormattedMessage id="GroupRenderer.dropHere" />
          </div>
        )}
      </div>
    </aside>
  );
}
