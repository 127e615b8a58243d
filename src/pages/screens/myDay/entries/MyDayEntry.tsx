import { Check, Pin, X } from 'lucide-react';
import { type DragEvent, type MouseEvent, type ReactNode, useId, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { MyDayEntryRecord } from '../../../../model/records/MyDayEntryRecord';
import { IconButton } from '../../../kit/buttons/IconButton';
import { MoreButton } from '../../../kit/menus/MoreButton';
import { preventParentDrag } from '../../../kit/overlays/preventParentDrag';
import { LinkifiedText } from '../../../kit/text/LinkifiedText';
import { classNames } from '../../../kit/utils/classNames';
import { TaskItemCheckbox } from '../../../widgets/checkbox/TaskItemCheckbox';
import { useHoldTimer } from './useHoldTimer';
import type { MyDayRow } from './useMyDayRow';
import './MyDayEntry.css';

/** How long, in milliseconds, the pointer or the focus must rest on a row before it shows its details. */
const DETAILS_HOVER_DELAY = 400;
/** How long, in milliseconds, files must be held over a row before it opens. */
const FILE_HOVER_DELAY = 700;

export interface MyDayRowProps {
  model: MyDayEntryRecord;
  /** The row is the placeholder of the dragged entry. */
  isDragging?: boolean | undefined;
  /** The row is the copy that follows the pointer. */
  isDragOverlay?: boolean | undefined;
  /** Only one row is in the tab order; the arrow keys move between rows. */
  isTabStop?: boolean | undefined;
}

interface MyDayEntryProps extends MyDayRowProps {
  row: MyDayRow;
  title: string;
  breadcrumbs: ReactNode;
  /** The card is completed on its board. The row says so until the user checks the entry, too. */
  isDoneOnBoard?: boolean | undefined;
  /** Rendered after the title. */
  badge?: ReactNode;
  /** Mounted only while the pointer or the focus rests on the row. */
  details?: ReactNode;
  /** Replaces the row's text while it asks what else to do with a checked card. */
  followUp?: ReactNode;
  /** Replaces the checkbox. */
  lead?: ReactNode;
  hasMenu?: boolean | undefined;
  /** A further button, shown until the entry is checked. */
  button?: ReactNode;
  /** Called when the pointer or the focus enters the row. */
  onApproach?: (() => void) | undefined;
  onCheck: (checked: boolean) => void;
  onOpen: () => void;
  onFileDragOver?: (() => void) | undefined;
}

const stopPropagation = (event: MouseEvent) => event.stopPropagation();

/** The frame of every row of My Day: checkbox, text, details and buttons. */
export function MyDayEntry({
  model,
  isDragging = false,
  isDragOverlay = false,
  isTabStop = false,
  row: { menu, isChecked, isPinned, togglePin, dismiss },
  title,
  breadcrumbs,
  isDoneOnBoard = false,
  badge,
  details,
  followUp,
  lead,
  hasMenu = false,
  button,
  onApproach,
  onCheck,
  onOpen,
  onFileDragOver,
}: MyDayEntryProps) {
  const { formatMessage } = useI18n();
  const titleId = useId();
  const placeId = useId();
  const doneId = useId();
  const detailsId = useId();
  const openButton = useRef<HTMLButtonElement>(null);
  const tabIndex = isTabStop ? undefined : -1;
  const [isResting, setIsResting] = useState(false);
  const [hasFilesOver, setHasFilesOver] = useState(false);
  const areDetailsShown = isResting && !isDragging;
  const detailsTimer = useHoldTimer(DETAILS_HOVER_DELAY, () => setIsResting(true));
  const fileTimer = useHoldTimer(FILE_HOVER_DELAY, () => onFileDragOver?.());

  const restartDetailsTimer = () => {
    detailsTimer.stop();
    detailsTimer.start();
  };
  const hideDetails = () => {
    detailsTimer.stop();
    setIsResting(false);
  };
  const handleDragOver = (event: DragEvent) => {
    if (!onFileDragOver || !event.dataTransfer.types.includes('Files')) return;
    event.preventDefault();
    setHasFilesOver(true);
    fileTimer.start();
  };
  const handleDragEnd = (event: DragEvent) => {
    // Without this, the window would navigate to a dropped file.
    event.preventDefault();
    if (event.currentTarget.contains(event.relatedTarget as Node | null)) return;
    setHasFilesOver(false);
    fileTimer.stop();
  };

  const open = () => {
    // The pane returns the focus to what was focused before, which must be this row after a click beside the button.
    openButton.current?.focus({ preventScroll: true });
    onOpen();
  };

  const pinText = formatMessage(isPinned ? '_.buttons.unpin' : '_.buttons.pin');
  const dismissText = formatMessage('_.buttons.remove-from-my-day');
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the row only enlarges the button that opens it.
    // biome-ignore lint/a11y/useKeyWithClickEvents: that button handles the keyboard.
    <div
      {...(hasMenu && menu.rootProps)}
      id={isDragOverlay ? undefined : `myday-${model.id}`}
      className={classNames(
        'MyDayEntry',
        isChecked && !followUp && 'MyDayEntry--isChecked',
        isDoneOnBoard && 'MyDayEntry--isDoneOnBoard',
        !!followUp && 'MyDayEntry--hasFollowUp',
        isDragging && 'MyDayEntry--isPlaceholder',
        isDragOverlay && 'MyDayEntry--isDragOverlay',
        hasFilesOver && 'MyDayEntry--hasFilesOver',
        menu.isOpen && 'MyDayEntry--hasMenu',
        areDetailsShown && 'MyDayEntry--hasDetails',
      )}
      onClick={followUp ? undefined : open}
      onPointerMove={({ buttons }) => buttons === 0 && restartDetailsTimer()}
      onPointerEnter={onApproach}
      onPointerLeave={hideDetails}
      onFocus={({ target }) => {
        onApproach?.();
        if (target.matches(':focus-visible')) restartDetailsTimer();
      }}
      onBlur={({ currentTarget, relatedTarget }) => {
        if (currentTarget.contains(relatedTarget)) return;
        hideDetails();
      }}
      onDragEnter={handleDragOver}
      onDragOver={handleDragOver}
      onDragLeave={handleDragEnd}
      onDrop={handleDragEnd}
    >
      <span className="MyDayEntry__lead" onPointerDown={preventParentDrag}>
        {lead ?? (
          <TaskItemCheckbox theme="secondary" checked={isChecked} tabIndex={tabIndex} onClick={onCheck} />
        )}
      </span>
      <div className="MyDayEntry__main">
        {followUp ?? (
          <>
            {/* The title may contain links, so it can't be the button itself. */}
            <button
              ref={openButton}
              type="button"
              className="MyDayEntry__open"
              data-row-focus
              tabIndex={tabIndex}
              aria-labelledby={titleId}
              aria-describedby={`${placeId} ${doneId} ${detailsId}`}
            />
            <div id={placeId}>{breadcrumbs}</div>
            <div className="MyDayEntry__line">
              <span id={titleId} className="MyDayEntry__title u-cut" dir="auto">
                <LinkifiedText text={title} />
              </span>
              {isDoneOnBoard && !isChecked && (
                <span id={doneId} className="MyDayEntry__done">
                  <Check className="u-small-icon" aria-hidden />
                  {formatMessage('_.buttons.completed')}
                </span>
              )}
              {badge}
            </div>
            <div id={areDetailsShown ? detailsId : undefined} className="MyDayEntry__details">
              {areDetailsShown && details}
            </div>
            {/* Screen readers read them out as soon as the row has the focus. */}
            {isTabStop && !areDetailsShown && (
              <div id={detailsId} className="u-visually-hidden">
                {details}
              </div>
            )}
          </>
        )}
      </div>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: only keeps the buttons' clicks from the row. */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the buttons handle the keyboard. */}
      <div className="MyDayEntry__buttons" onPointerDown={preventParentDrag} onClick={stopPropagation}>
        {!isChecked && (
          <IconButton
            className={classNames('MyDayEntry__button', isPinned && 'MyDayEntry__button--isPinned')}
            tabIndex={tabIndex}
            aria-label={pinText}
            title={pinText}
            onClick={togglePin}
          >
            <Pin aria-hidden />
          </IconButton>
        )}
        {!isChecked && button}
        {!isChecked && hasMenu && (
          <MoreButton menu={menu} className="MyDayEntry__button" tabIndex={tabIndex} />
        )}
        <IconButton
          className="MyDayEntry__button"
          tabIndex={tabIndex}
          aria-label={dismissText}
          title={dismissText}
          onClick={dismiss}
        >
          <X aria-hidden />
        </IconButton>
      </div>
    </div>
  );
}
