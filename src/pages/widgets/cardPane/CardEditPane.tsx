/*
 * Lays out one card as a header, a scrolling column of fields and a pane on the right, all from
 * props. Each optional data object decides whether its field exists, and `isEditable` then decides
 * whether the rendered field accepts input. Values and handlers travel down by spreading those
 * objects into the field components, so an edit goes straight from a field to the handler it was
 * given. The only state held here is whether the pane is in full screen.
 */
import { Maximize2, Minimize2, Paperclip } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { flushSync } from 'react-dom';
import { useI18n } from '../../../i18n/useI18n';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { CloseButton } from '../../kit/buttons/CloseButton';
import { IconButton } from '../../kit/buttons/IconButton';
import { SCROLLABLE_CONTAINER_CLASSNAME } from '../../kit/drag/scrollNearEdges';
import { ErrorBoundary } from '../../kit/placeholders/ErrorBoundary';
import { ErrorFallback } from '../../kit/placeholders/ErrorFallback';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';
import { classNames } from '../../kit/utils/classNames';
import { DialogSearchShortcut } from '../../navigation/shortcuts/DialogSearchShortcut';
import { type CardAssigneeData, CardAssigneesButton } from './fields/CardAssigneesButton';
import { CardButtonDueDate, type CardDueDateData } from './fields/CardButtonDueDate';
import { type CardCustomFieldsData, CardEditPaneCustomFields } from './fields/CardEditPaneCustomFields';
import { CardEditPaneTags, type CardTagsData } from './fields/CardEditPaneTags';
import { CardNote, type CardNoteData } from './fields/CardNote';
import { CardTitle, type CardTitleData } from './fields/CardTitle';
import { type CardSectionData, MoveSectionButton } from './fields/MoveSectionButton';
import './CardEditPane.css';

/**
 * Only `isEditable`, `breadcrumbs` and `titleData` are required. Leaving out one of the other data
 * objects removes its field altogether, which differs from showing it disabled.
 */
export interface CardEditPaneProps {
  /** For usage events. */
  cardId?: string | undefined;
  /** If set, the pane shows a close button. */
  closeModal?: (() => void) | undefined;
  /**
   * Defaults to true. False only takes away the toggle button in the header.
   */
  allowFullScreen?: boolean | undefined;
  /** Fills its container instead of being a window of its own. */
  isEmbedded?: boolean | undefined;
  /**
   * False disables the title, the note and the other fields, and makes the tags read-only. It is
   * passed after the spread data, so it wins over a `disabled` or `readonly` inside a data object.
   * It doesn't reach `headerButtons`, `extraContent` or `rightPane`: whoever builds those nodes
   * has to apply the same rule to them.
   */
  isEditable: boolean;
  breadcrumbs: ReactNode;
  headerButtons?: ReactNode;
  titleAutofocus?: boolean | undefined;
  titleData: CardTitleData;
  assigneeData?: CardAssigneeData | undefined;
  dueDateData?: CardDueDateData | undefined;
  moveSectionData?: CardSectionData | undefined;
  tagsData?: CardTagsData | undefined;
  customFieldsData?: CardCustomFieldsData | undefined;
  noteData?: CardNoteData | undefined;
  /** Checklists and attachments, shown below the note. */
  extraContent?: ReactNode;
  /**
   * Lays a drop hint over the main area. The overlay is a sibling of the scroller, not a child, so
   * it isn't part of the scrolled content.
   */
  isFilesDragOver?: boolean | undefined;
  /**
   * Rendered even while `rightPaneOpen` is false, so its components stay mounted and keep their
   * state when the pane closes.
   */
  rightPane?: ReactNode;
  /**
   * Only switches a class on the root element. Whoever passes it must keep it in step with what
   * `rightPane` really shows.
   */
  rightPaneOpen?: boolean | undefined;
}

/**
 * Shows one card at full size. It writes nothing itself: a connector supplies the values and the handlers.
 * Render it in a `BackdropModal`, with the card's ID as the key.
 */
export function CardEditPane({
  cardId = '',
  closeModal,
  allowFullScreen = true,
  isEmbedded = false,
  isEditable,
  breadcrumbs,
  headerButtons,
  titleAutofocus = false,
  titleData,
  assigneeData,
  dueDateData,
  moveSectionData,
  tagsData,
  customFieldsData,
  noteData,
  extraContent,
  isFilesDragOver = false,
  rightPane,
  rightPaneOpen = false,
}: CardEditPaneProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  // Starts as false on each mount, so a pane that is keyed by card leaves full screen when another
  // card is opened.
  const [isFullScreen, setIsFullScreen] = useState(false);
  // Names what the next click will do, not the present state: in full screen it is the exit text.
  // The tooltip and the button's accessible name share it, so they can't drift apart.
  const fullScreenText = formatMessage(
    isFullScreen ? 'CardEditPane.exit-full-screen' : 'CardEditPane.full-screen',
  );
  const toggleFullScreen = () => {
    // The browser takes its picture of the new state once this callback has returned. React would
    // normally apply the state later, and the transition would then find nothing changed, so
    // `flushSync` forces the DOM update to happen inside the callback. The updater form reads the
    // latest value, so two quick clicks end where they began.
    const update = () => flushSync(() => setIsFullScreen((current) => !current));
    // A second click skips the first transition, whose promise then rejects.
    document.startViewTransition(update).ready.catch(() => {});
  };

  // `data-covers-window` becomes undefined rather than false because React would write `false` out
  // as the text "false", and a selector that tests for the attribute's presence would still match.
  // The error boundary surrounds `extraContent` alone: if a checklist or an attachment throws
  // while rendering, the fallback takes its place and the title, fields and note stay usable.
  return (
    <div
      className={classNames(
        'CardEditPane',
        isFullScreen && 'CardEditPane--isFullScreen',
        isEmbedded && 'CardEditPane--isEmbedded',
        rightPaneOpen && 'CardEditPane--rightPaneOpen',
      )}
      data-covers-window={isFullScreen || undefined}
    >
      {closeModal && <DialogSearchShortcut />}
      <div className="CardEditPane__frame">
        <div className="CardEditPane__header">
          {breadcrumbs}
          <div className="CardEditPane__headerButtons">
            {headerButtons}
            {allowFullScreen && (
              <TooltipSmallInfo text={fullScreenText} position="bottom">
                <IconButton aria-label={fullScreenText} onClick={toggleFullScreen}>
                  {isFullScreen ? <Minimize2 aria-hidden /> : <Maximize2 aria-hidden />}
                </IconButton>
              </TooltipSmallInfo>
            )}
            {closeModal && (
              <CloseButton aria-label={formatMessage('_.buttons.dismiss')} onClick={() => closeModal()} />
            )}
          </div>
        </div>
        <div className="CardEditPane__main">
          <div className={`CardEditPane__scroller ${SCROLLABLE_CONTAINER_CLASSNAME}`}>
            <div className="CardEditPane__column">
              <CardTitle {...titleData} cardId={cardId} autoFocus={titleAutofocus} disabled={!isEditable} />
              <div className="CardEditPane__fields">
                {assigneeData && <CardAssigneesButton {...assigneeData} disabled={!isEditable} />}
                {dueDateData && (
                  <CardButtonDueDate
                    {...dueDateData}
                    disabled={!isEditable}
                    onOpen={() => analytics?.track('card_time_date_picker_tapped', { extra_str1: cardId })}
                  />
                )}
                {moveSectionData && (
                  <MoveSectionButton {...moveSectionData} theme="board" disabled={!isEditable} />
                )}
                {tagsData && <CardEditPaneTags {...tagsData} readonly={!isEditable} />}
                {customFieldsData && (
                  <CardEditPaneCustomFields {...customFieldsData} disabled={!isEditable} />
                )}
              </div>
              {noteData && <CardNote {...noteData} disabled={!isEditable} />}
              <ErrorBoundary
                fallback={<ErrorFallback>{formatMessage('_.errors.unknown.error-occoured')}</ErrorFallback>}
              >
                {extraContent}
              </ErrorBoundary>
            </div>
          </div>
          {isFilesDragOver && (
            <div className="CardEditPane__dropOverlay">
              <Paperclip aria-hidden />
              {formatMessage('CardEditPane.dropHere')}
            </div>
          )}
        </div>
        <div className="CardEditPane__rightPane">{rightPane}</div>
      </div>
    </div>
  );
}
