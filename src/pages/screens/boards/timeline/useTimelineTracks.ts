import { useAtom } from 'jotai';
import { atomWithStorage } from 'jotai/utils';
import { atomFamily } from 'jotai-family';
import { useMemo } from 'react';
import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import type { CardRecord } from '../../../../model/records/CardRecord';
import type { SectionRecord } from '../../../../model/records/SectionRecord';
import type { TeamsTagRecord } from '../../../../model/records/TeamsTagRecord';
import {
  FILTER_UNASSIGNED_SEARCH_PARAM_NAME,
  FILTER_UNTAGGED_SEARCH_PARAM_NAME,
} from '../../../data/filters/FilterState';
import { useSyncBoardSortedMembers } from '../../../data/members/useSyncBoardSortedMembers';
import { getMemberName } from '../../../widgets/members/memberSearch';
import { createTracks, getCardSpan, getTimelineRange, type TrackType } from './timelineTracks';

export const trackOptions: readonly { readonly value: TrackType; readonly label: MessageId }[] = [
  { value: 'sections', label: '_.sections' },
  { value: 'people', label: '_.people' },
  { value: 'tags', label: '_.tags.title' },
];

/** How the bars of a board are grouped on this computer. */
export const timelineTrackState = atomFamily((boardId: string) =>
  atomWithStorage<TrackType>(`timelineView/timelineTrackState/${boardId}`, 'sections', undefined, {
    getOnInit: true,
  }),
);

interface TimelineTracksOptions {
  boardId: string;
  sections: readonly SectionRecord[];
  cards: readonly CardRecord[];
  tags: readonly TeamsTagRecord[];
  today: number;
}

/** Returns the tracks of the board's timeline with their bars, and the days that they cover. */
export function useTimelineTracks({ boardId, sections, cards, tags, today }: TimelineTracksOptions) {
  const { formatMessage } = useI18n();
  const [stored, setType] = useAtom(timelineTrackState(boardId));
  const type = trackOptions.find(({ value }) => value === stored)?.value ?? 'sections';
  const { sortedBoardMembers: members } = useSyncBoardSortedMembers(boardId);
  const unassigned = formatMessage('_.unassigned');
  const untagged = formatMessage('_.untagged');

  const frames = useMemo(() => {
    if (type === 'sections') return sections.map(({ id, name }) => ({ id, title: name }));
    if (type === 'tags') {
      const none = { id: FILTER_UNTAGGED_SEARCH_PARAM_NAME, title: untagged };
      return [...tags.map(({ id, name }) => ({ id, title: name })), none];
    }
    const none = { id: FILTER_UNASSIGNED_SEARCH_PARAM_NAME, title: unassigned };
    return [...members.map((member) => ({ id: member.publicUserId, title: getMemberName(member) })), none];
  }, [type, sections, tags, members, unassigned, untagged]);
  const spans = useMemo(
    () =>
      new Map(
        cards.flatMap((card) => {
          const span = getCardSpan(card);
          return span ? [[card.id, span] as const] : [];
        }),
      ),
    [cards],
  );
  const { first, last } = useMemo(() => getTimelineRange([...spans.values()], today), [spans, today]);
  const range = useMemo(() => ({ first, last }), [first, last]);
  const tracks = useMemo(
    () => createTracks({ type, tracks: frames, cards, spans, range }),
    [type, frames, cards, spans, range],
  );
  return { type, setType, tracks, range };
}
