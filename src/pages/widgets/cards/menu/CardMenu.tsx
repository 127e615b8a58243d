/*
 * Assembles the context menu of a card from the handlers its caller supplies. Editing handlers
 * pass through one filter that empties them all if the user can't edit the card, and an item
 * without a handler disappears. The remaining items go through a helper that closes the menu and
 * then runs the action, except for a few components that receive `hideMenu` and handle closing
 * themselves. Commenting and copying the link need no edit rights.
 */
import { useAtomValue, useSetAtom } from 'jotai';
import {
  Archive,
  ArrowUpToLine,
  Calendar,
  Circle,
  CircleCheck,
  Columns3,
  Hash,
  Link,
  type LucideIcon,
  MessageCircle,
  Pin,
  PinOff,
  UserPlus,
} from 'lucide-react';
import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import { MyDayReferencedObjectType } from '../../../../model/enums/MyDayReferencedObjectType';
import { ShowCardCheckboxMode } from '../../../../model/enums/ShowCardCheckboxMode';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { commentedCardState } from '../../../data/cards/commentedCardState';
import type { DuplicateCard } from '../../../data/cards/useSyncDuplicateCard';
import { spaceSelectors } from '../../../data/workspaces/spaceSelectors';
import { useLazyModule } from '../../../kit/hooks/LazyModule';
import { DropdownMenu } from '../../../kit/menus/dropdown/DropdownMenu';
import { briefErrorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { MyDayMenuItem } from '../../myDay/MyDayMenuItem';
import { TrackTimeMenuItem } from '../../timeTracking/TrackTimeMenuItem';
import { cardDialogsModule } from '../cardDialogAtom';
import { DuplicateCardMenuItem } from './DuplicateCardMenuItem';
import { useCopyCardLink } from './useCopyCardLink';

/**
 * Undefined means that the item isn't rendered.
 */
type Action = (() => void) | undefined;

/** An item whose handler is omitted is not shown. */
export interface CardMenuProps {
  model: CardRecord;
  canUserEditCard: boolean;
  /**
   * Doesn't hide the archive item. An editor without this right still sees it, but gets an error
   * toast instead of archiving.
   */
  canUserArchiveCard: boolean;
  showMyDay?: boolean | undefined;
  isPinned?: boolean | undefined;
  hideMenu: () => void;
  /**
   * Required, because the comment item is shown to everyone.
   */
  openActivity: () => void;
  updateChecked?: ((checked: boolean) => void) | undefined;
  duplicateCard?: DuplicateCard | undefined;
  openCalendar?: Action;
  openAssign?: Action;
  openSection?: Action;
  openTags?: Action;
  archiveCard?: Action;
  moveToTop?: Action;
  /**
   * Read directly from the props, so pinning is offered even to users who can't edit the card.
   */
  pinItem?: Action;
}

/** The items of a card's context menu. Render them inside a `DropdownMenu`, which also handles Escape. */
export function CardMenu(props: CardMenuProps) {
  const { model, canUserEditCard, canUserArchiveCard, showMyDay = true, isPinned = false, hideMenu } = props;
  const { id, isChecked } = model;
  const { formatMessage } = useI18n();
  const toasts = useMiniToastNotifications();
  const copyLink = useCopyCardLink();
  const setCommentedId = useSetAtom(commentedCardState);
  const space = useAtomValue(spaceSelectors.byCardId(id));
  // The result is ignored because the menu renders none of these dialogs itself. Users who can't
  // edit have no items that lead to them.
  useLazyModule(cardDialogsModule, false, canUserEditCard);
  // Also false while the card's space isn't available, so the check item stays hidden until its
  // mode is known.
  const hasCheckbox = !!space && space.showCheckboxForCards !== ShowCardCheckboxMode.Never;
  // The single gate for editing. New editing items must take their handler from `edits`, since one
  // taken from `props` would show up for users who may only read.
  const edits: Partial<CardMenuProps> = canUserEditCard ? props : {};
  const { updateChecked, duplicateCard, archiveCard } = edits;
  // Used only if an archive handler exists. Without one, the item is missing and there is nothing
  // to refuse.
  const refuseArchive = () => toasts.set(briefErrorNotification(formatMessage('_.errors.archiveAdmin')));

  // Returns undefined for a missing action, which React renders as nothing. That lets the list
  // below call it without conditions.
  const renderItem = (Icon: LucideIcon, text: MessageId, action: Action) =>
    action && (
      <DropdownMenu.Item
        icon={<Icon aria-hidden />}
        onClick={() => {
          // Closing comes first, so that the menu is already told to hide when the action opens a
          // dialog or another view.
          hideMenu();
          action();
        }}
      >
        {formatMessage(text)}
      </DropdownMenu.Item>
    );

  return (
    <>
      {hasCheckbox &&
        renderItem(
          isChecked ? Circle : CircleCheck,
          isChecked ? '_.buttons.mark-as-unchecked' : '_.buttons.mark-as-checked-2',
          updateChecked && (() => updateChecked(!isChecked)),
        )}
      {showMyDay && (
        <MyDayMenuItem
          id={id}
          type={MyDayReferencedObjectType.VELMO_CARD}
          source="card_view"
          hideMenu={hideMenu}
        />
      )}
      {renderItem(Calendar, '_.tasks.dueDate', edits.openCalendar)}
      {renderItem(UserPlus, '_.sharing.assign', edits.openAssign)}
      {renderItem(MessageCircle, '_.tasks.comment', () => {
        // Set before the activity opens, so that the state already names this card by then.
        setCommentedId(id);
        props.openActivity();
      })}
      {renderItem(Columns3, '_.section', edits.openSection)}
      {renderItem(Hash, '_.tags.title', edits.openTags)}
      {canUserEditCard && <TrackTimeMenuItem cardId={id} hideMenu={hideMenu} />}
      {duplicateCard && (
        <DuplicateCardMenuItem
          card={model}
          spaceId={space?.id}
          duplicateCard={duplicateCard}
          hideMenu={hideMenu}
        />
      )}
      {renderItem(Link, '_.buttons.copyLink', () => copyLink(id))}
      {renderItem(
        Archive,
        '_.buttons.archive',
        archiveCard && (canUserArchiveCard ? archiveCard : refuseArchive),
      )}
      {renderItem(ArrowUpToLine, '_.buttons.move-top', edits.moveToTop)}
      {renderItem(isPinned ? PinOff : Pin, isPinned ? '_.buttons.unpin' : '_.buttons.pin', props.pinItem)}
    </>
  );
}
