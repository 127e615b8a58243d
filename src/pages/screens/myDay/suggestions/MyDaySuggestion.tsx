/*
 * Renders the two kinds of row in the suggestions list: a single task or card, and a shortcut that
 * stands for a group. Both take the same look properties, so the list and the drag overlay can
 * draw them alike. Adding is left to the `onAdd` callback of the parent. A row for a task or card
 * can also open a menu with choices about future suggestions.
 */
import { Ellipsis, Plus } from 'lucide-react';
import { type KeyboardEvent, type MouseEvent, useId } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { MyDayReferencedObjectType } from '../../../../model/enums/MyDayReferencedObjectType';
import type { MyDayShortcutName, ShownSuggestion } from '../../../data/myDay/myDaySuggestions';
import { IconButton } from '../../../kit/buttons/IconButton';
import { Badge } from '../../../kit/indicators/Badge';
import { useContextMenu } from '../../../kit/menus/useContextMenu';
import { preventParentDrag } from '../../../kit/overlays/preventParentDrag';
import { ErrorBoundaryNotification } from '../../../kit/toasts/ErrorBoundaryNotification';
import { classNames } from '../../../kit/utils/classNames';
import {
  MyDayCardBreadcrumbs,
  MyDayExternalCardBreadcrumbs,
  MyDayTaskBreadcrumbs,
} from '../MyDayBreadcrumbs';
import { MyDaySuggestionActionModal } from './MyDaySuggestionActionModal';
import './MyDaySuggestion.css';

/**
 * Typed by its literal keys, so indexing it with a shortcut name that has no title here fails to
 * compile.
 */
const SHORTCUT_TITLES = {
  from_yesterday: 'MyDayShortcut.fromYesterday',
  due_today: 'MyDayShortcut.dueToday',
} as const;

/**
 * What the surroundings decide about a row, apart from its content. The drag overlay sets only
 * `isDragOverlay`, so its copy is no tab stop and does nothing on a click.
 */
export interface MyDaySuggestionLook {
  isDragging?: boolean | undefined;
  isDragOverlay?: boolean | undefined;
  /**
   * True for at most one row of the list, the current one of the roving focus.
   */
  isTabStop?: boolean | undefined;
  onAdd?: (() => void) | undefined;
}

/**
 * While a row is dragged, the one left in the list becomes a placeholder and the overlay shows the
 * moving copy, so the two modifiers belong to different elements.
 */
function getClassName({ isDragging, isDragOverlay }: MyDaySuggestionLook): string {
  return classNames(
    'MyDaySuggestion',
    isDragging && 'MyDaySuggestion--isPlaceholder',
    isDragOverlay && 'MyDaySuggestion--isDragOverlay',
  );
}

/** The next row takes the focus after each addition, so a held key would add them all. */
function ignoreRepeatedEnter(event: KeyboardEvent): void {
  // Cancelling the keydown also cancels the click that the browser would make of it. The first
  // press has `repeat` set to false and goes through.
  if (event.repeat && event.key === 'Enter') event.preventDefault();
}

/** A task or card that a click adds to the day. */
export function MyDaySuggestion({ model, ...look }: MyDaySuggestionLook & { model: ShownSuggestion }) {
  const { formatMessage } = useI18n();
  // The add button has no text of its own, so it takes its accessible name from the title element
  // through this ID.
  const titleId = useId();
  const { referencedObjectType: type, objectInfo, parentId, title, cause } = model;
  // External cards draw their breadcrumbs from `objectInfo`, not from a parent ID, and get no menu
  // button, because the menu's choices deal with the app's own tasks, cards and their containers.
  const isExternal = type === MyDayReferencedObjectType.EXTERNAL_CARD;
  const menu = useContextMenu();
  // Undefined leaves the controls in the natural tab order, and -1 takes them out of it. The
  // breadcrumbs and the menu button get the same value, so Tab passes through the controls of the
  // current row only.
  const tabIndex = look.isTabStop ? undefined : -1;
  const toggleMenu = (event: MouseEvent) => {
    // Otherwise the click would go on to the row, whose handler adds the suggestion to the day.
    event.stopPropagation();
    menu.open(event);
  };
  // The add button has no click handler: its click, by mouse or keyboard, bubbles to the row,
  // which calls `onAdd` once. A second handler on the button would add twice. The menu is a
  // sibling of the row and not a child, because React passes events up the component tree even out
  // of a portal, and a click on a choice would then add the suggestion.
  return (
    <>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the row only enlarges the button that adds it. */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: that button handles the keyboard. */}
      <div
        className={classNames(getClassName(look), menu.isOpen && 'MyDaySuggestion--hasMenu')}
        onClick={look.onAdd}
      >
        <button
          type="button"
          className="MyDaySuggestion__add"
          data-row-focus
          tabIndex={tabIndex}
          aria-labelledby={titleId}
          aria-description={formatMessage('_.buttons.add-to-my-day')}
          onKeyDown={ignoreRepeatedEnter}
        />
        <Plus className="MyDaySuggestion__plus" aria-hidden />
        <div className="MyDaySuggestion__main">
          <div className="MyDaySuggestion__place">
            {type === MyDayReferencedObjectType.VELMO_TASK && (
              <MyDayTaskBreadcrumbs categoryId={parentId} tabIndex={tabIndex} />
            )}
            {type === MyDayReferencedObjectType.VELMO_CARD && (
              <MyDayCardBreadcrumbs sectionId={parentId} tabIndex={tabIndex} />
            )}
            {isExternal && objectInfo && (
              <MyDayExternalCardBreadcrumbs model={objectInfo} tabIndex={tabIndex} />
            )}
          </div>
          <div id={titleId} className="MyDaySuggestion__title u-cut" dir="auto" data-private="lipsum">
            {title}
          </div>
          {cause && <div className="MyDaySuggestion__cause">{cause}</div>}
        </div>
        {!isExternal && (
          <IconButton
            className="MyDaySuggestion__more"
            size="small"
            tabIndex={tabIndex}
            aria-label={formatMessage('_.buttons.more-options')}
            aria-expanded={menu.isOpen}
            onPointerDown={preventParentDrag}
            onClickNative={toggleMenu}
          >
            <Ellipsis aria-hidden />
          </IconButton>
        )}
      </div>
      {menu.renderMenu(
        <ErrorBoundaryNotification>
          <MyDaySuggestionActionModal model={model} onClose={menu.close} />
        </ErrorBoundaryNotification>,
      )}
    </>
  );
}

/** A group of suggestions that one click adds to the day. */
export function MyDayShortcut({
  name,
  count,
  ...look
}: MyDaySuggestionLook & { name: MyDayShortcutName; count: number }) {
  // Here the button is the whole row, so it handles the click itself. The explicit space in the
  // markup keeps the title and the count apart when they are read as the button's name.
  const { formatMessage } = useI18n();
  return (
    <button
      type="button"
      className={classNames(getClassName(look), 'MyDaySuggestion--isShortcut')}
      data-row-focus
      tabIndex={look.isTabStop ? undefined : -1}
      aria-description={formatMessage('_.buttons.add-to-my-day')}
      onKeyDown={ignoreRepeatedEnter}
      onClick={look.onAdd}
    >
      <Plus className="MyDaySuggestion__plus" aria-hidden />
      <span className="MyDaySuggestion__main">{formatMessage(SHORTCUT_TITLES[name])}</span>{' '}
      <Badge count={count} />
    </button>
  );
}
