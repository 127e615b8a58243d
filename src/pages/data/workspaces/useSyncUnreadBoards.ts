/*
 * Tells a component which boards hold unread cards and how many mentions each has. `getValue`
 * fills a private map of unread cards from the whole store, and `getUpdatedValue` then patches
 * that map from the changed cards alone, so it relies on `getValue` having run first. Both end in
 * `sumByBoard`, which finds a card's board through its section.
 */
import { useMemo } from 'react';
import { CardStatus } from '../../../model/enums/CardStatus';
import { SectionStatus } from '../../../model/enums/SectionStatus';
import type { CardRecord } from '../../../model/records/CardRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { areMapsEqual } from '../store/areMapsEqual';
import { type SyncStoreSelector, useSyncStoreSubscription } from '../store/useSyncStoreSubscription';

/** The number of unread mentions by board ID. A board with other unread activity only has the value 0. */
export type UnreadBoards = ReadonlyMap<string, number>;

export function useSyncUnreadBoards(): UnreadBoards {
  // The selector carries its own map of cards, so it must stay the same one across renders.
  return useSyncStoreSubscription(useMemo(createUnreadBoardsSelector, []));
}

function isUnread({ status, hasUnreadActivity, unreadChatMentionCount }: CardRecord): boolean {
  return status === CardStatus.ACTIVE && Boolean(hasUnreadActivity || unreadChatMentionCount);
}

/** The selector remembers the unread cards, so an edit never makes it look at all cards. */
function createUnreadBoardsSelector(): SyncStoreSelector<UnreadBoards> {
  const unreadCards = new Map<string, CardRecord>();

  function sumByBoard(store: SyncStoreSnapshot): UnreadBoards {
    const mentions = new Map<string, number>();
    for (const { sectionId, unreadChatMentionCount } of unreadCards.values()) {
      const section = store.section.get(sectionId);
      if (section?.status !== SectionStatus.ACTIVE) continue;
      // A card with 2 mentions and one with only other activity give 2. The second card alone
      // gives 0, which still lists the board.
      mentions.set(section.boardId, (mentions.get(section.boardId) ?? 0) + (unreadChatMentionCount ?? 0));
    }
    return mentions;
  }

  return {
    getValue(store) {
      unreadCards.clear();
      for (const card of store.card.values()) if (isUnread(card)) unreadCards.set(card.id, card);
      return sumByBoard(store);
    },
    getUpdatedValue(previous, { changes, store }) {
      // A section can change its status or board, which alters the sums without any card changing.
      let isStale = changes.section.size > 0;
      // A card that is gone or no longer unread matters only if it was in the map, because
      // `delete` returns false otherwise.
      for (const [id, card] of changes.card) {
        if (card && isUnread(card)) unreadCards.set(id, card);
        else if (!unreadCards.delete(id)) continue;
        isStale = true;
      }
      if (!isStale) return previous;
      const value = sumByBoard(store);
      // Equal sums keep the previous map, so its identity changes only with its content.
      return areMapsEqual(previous, value) ? previous : value;
    },
  };
}
