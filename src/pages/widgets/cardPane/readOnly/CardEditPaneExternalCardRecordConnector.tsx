/*
 * Turns the stored object info of a My Day entry into the props of a pane that cannot be edited,
 * and hands them to the `children` render function. The stored data is displayed at once, while
 * `useExternalCardRefresh` asks the parent to fetch more in the background; its loading flag only
 * adds a spinner to the header. Tags and owners come in looser shapes than the pane takes, so both
 * are first converted into objects, from which the selected ids and the lookup lists are derived.
 * No board is involved, hence the null board ids.
 */
import { ExternalLink, SquareKanban } from 'lucide-react';
import type { ReactNode } from 'react';
import { EMPTY } from '../../../../base/EMPTY';
import { useI18n } from '../../../../i18n/useI18n';
import { EXTERNAL_OBJECT_INFO_OWNER_CURRENT_USER_KEY as CURRENT_USER } from '../../../../model/config/EXTERNAL_PROVIDERS';
import { BoardPermissionLevel } from '../../../../model/enums/BoardPermissionLevel';
import { MyDayReferencedObjectType } from '../../../../model/enums/MyDayReferencedObjectType';
import type { MyDayEntryRecord, MyDayObjectInfo } from '../../../../model/records/MyDayEntryRecord';
import { useAuthUserDetailsSelector } from '../../../auth/useAuthUserDetailsSelector';
import { IconButton } from '../../../kit/buttons/IconButton';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import { openNewWindowUrl } from '../../../kit/utils/openNewWindowUrl';
import type { BoardTag } from '../../boardTags/tagSelection';
import { useCardDates } from '../../cardDates/useCardDates';
import type { Person } from '../../members/memberSearch';
import { getExternalCardPath, getExternalCardUrl, useProviderName } from '../../myDay/externalCards';
import { MyDayAddButton } from '../../myDay/MyDayAddButton';
import { PaneBreadcrumbs } from '../../paneFields/PaneBreadcrumbs';
import type { CardEditPaneProps } from '../CardEditPane';
import { ReadOnlyCardContent, type ReadOnlyCardContentProps } from './ReadOnlyCardContent';
import { useExternalCardRefresh } from './useExternalCardRefresh';

/** Providers name no assignee but the user, so the others are placeholders. */
const OTHER_OWNER = 'fake_user_id';
/** Keeps a wrong count from allocating without bounds. */
const MAX_OWNERS = 1000;

/**
 * Each field may be missing or null, so each read of one below brings its own fallback.
 */
interface ExternalCard extends MyDayObjectInfo {
  readonly startDate?: string | null;
  readonly dueDate?: string | null;
  /**
   * A plain string serves as both the id and the name of its tag.
   */
  readonly tags?: readonly (BoardTag | string)[] | null;
  readonly owners?: readonly string[] | null;
  /**
   * Includes the current user. It is read only if that user comes first in `owners`.
   */
  readonly ownerCount?: number | null;
  readonly cardChecklist?: ReadOnlyCardContentProps['checklistsData'] | null;
  readonly checklistItem?: ReadOnlyCardContentProps['checklistItemsData'] | null;
  readonly cardAttachment?: ReadOnlyCardContentProps['attachmentsData'] | null;
}

interface ExternalConnectorProps {
  /** Must have `objectInfo`. */
  myDayEntry: MyDayEntryRecord;
  /**
   * The resolved value is ignored, but a rejection matters: it is what brings up the toast with
   * the retry button.
   */
  fetchAndUpdateExtendedObjectInfo: (entryId: string, objectInfo: MyDayObjectInfo) => Promise<unknown>;
  onRemoveFromMyDay?: (() => void) | undefined;
  children: (props: CardEditPaneProps) => ReactNode;
}

/** Supplies the props of a read-only `CardEditPane` for a third-party service's card in My Day. */
export function CardEditPaneExternalCardRecordConnector({
  myDayEntry,
  fetchAndUpdateExtendedObjectInfo,
  onRemoveFromMyDay,
  children,
}: ExternalConnectorProps) {
  // The cast checks nothing. It only makes the optional fields readable, so an entry without
  // `objectInfo` would throw at the first field read.
  const card = myDayEntry.objectInfo as ExternalCard;
  const { formatMessage } = useI18n();
  const user = useAuthUserDetailsSelector(['name', 'profilePicture']);
  // This closure is new on each render. That starts no further fetch, because the effect inside
  // the hook does not depend on it.
  const isLoading = useExternalCardRefresh(() => fetchAndUpdateExtendedObjectInfo(myDayEntry.id, card));
  const dates = useCardDates({
    startDate: card.startDate ?? null,
    dueDate: card.dueDate ?? null,
    recurrence: null,
    userReminders: null,
  });

  // With `||`, an empty name also falls back to the provider's key, so the texts built from it are
  // not left blank.
  const providerName = useProviderName(card.provider) || card.provider;
  // If this is falsy, the header has no button for opening the card.
  const url = getExternalCardUrl(card);
  const openText = formatMessage('_.buttons.open-in', { name: providerName });
  const tags = (card.tags ?? []).map((tag) =>
    typeof tag === 'string' ? { id: tag, name: tag, color: '' } : tag,
  );
  // Without the current user in first place there are no owners at all. A missing or zero count
  // becomes 1, since the user is one of them; a count of 3 gives three persons, and 5000 is cut to
  // 1000.
  const ownerCount = card.owners?.[0] === CURRENT_USER ? Math.min(card.ownerCount || 1, MAX_OWNERS) : 0;
  const owners = Array.from({ length: ownerCount }, (_, index): Person => {
    const person = { email: '', permissionLevel: BoardPermissionLevel.MEMBER };
    // The index keeps the ids apart: a count of 3 gives the user, `fake_user_id1` and
    // `fake_user_id2`. Equal ids would collapse into one entry of the `boardMembers` map.
    if (index > 0) return { ...person, publicUserId: `${OTHER_OWNER}${index}`, name: providerName };
    return {
      ...person,
      publicUserId: CURRENT_USER,
      name: user?.name ?? '',
      profilePicture: user?.profilePicture ?? null,
    };
  });

  return children({
    isEditable: false,
    breadcrumbs: (
      <PaneBreadcrumbs
        isExternal
        icon={<SquareKanban className="u-small-icon" aria-hidden />}
        text={getExternalCardPath(card) ?? [providerName]}
        link={url}
      />
    ),
    headerButtons: (
      <>
        {isLoading && <LoadingSpinnerIcon />}
        <MyDayAddButton
          id={myDayEntry.referencedObjectId}
          type={MyDayReferencedObjectType.VELMO_CARD}
          source="card_view"
          onRemoveFromMyDay={onRemoveFromMyDay}
        />
        {url && (
          <TooltipSmallInfo text={openText} position="bottom">
            <IconButton aria-label={openText} onClick={() => openNewWindowUrl(url)}>
              <ExternalLink className="rtl-mirror-icon" aria-hidden />
            </IconButton>
          </TooltipSmallInfo>
        )}
      </>
    ),
    titleData: { title: card.name },
    assigneeData: {
      boardId: null,
      owners: owners.map(({ publicUserId }) => publicUserId),
      boardMembers: new Map(owners.map((owner) => [owner.publicUserId, owner])),
      displayName: true,
      maxMembers: 1,
      sortAlphabetically: false,
    },
    dueDateData: dates,
    tagsData: { boardId: null, selectedTags: tags.map(({ id }) => id), possibleTags: tags },
    noteData: { note: card.note ?? '' },
    extraContent: (
      <ReadOnlyCardContent
        sectionId={null}
        checklistsData={card.cardChecklist ?? EMPTY}
        checklistItemsData={card.checklistItem ?? EMPTY}
        attachmentsData={card.cardAttachment ?? EMPTY}
      />
    ),
  });
}
