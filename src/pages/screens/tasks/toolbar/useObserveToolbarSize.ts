import { useEffect, useState } from 'react';

/** What the buttons need beside the title to show their words, in pixels. */
const ROOM_FOR_WORDS = { list: 340, other: 640 };
const LEAST_ROOM = 480;
const MEMBER_SIZE = 28;

interface ToolbarRoom {
  readonly buttonsTheme: 'label' | 'icon';
  /** How many people of a board have room. */
  readonly maxBoardMembers: number;
}

const PLENTY: ToolbarRoom = { buttonsTheme: 'label', maxBoardMembers: 6 };

export function getToolbarRoom(available: number, isList: boolean): ToolbarRoom {
  const hasWords = available >= (isList ? ROOM_FOR_WORDS.list : ROOM_FOR_WORDS.other);
  const spare = available - (available >= ROOM_FOR_WORDS.other ? ROOM_FOR_WORDS.other : LEAST_ROOM);
  return {
    buttonsTheme: hasWords ? 'label' : 'icon',
    maxBoardMembers: Math.max(1, Math.floor(spare / MEMBER_SIZE) + 1),
  };
}

/** Tells the tools of a toolbar how much room its title leaves them. The returned functions are refs. */
export function useObserveToolbarSize({ isList }: { isList: boolean }) {
  const [content, contentRef] = useState<Element | null>(null);
  const [title, titleRef] = useState<Element | null>(null);
  const [room, setRoom] = useState(PLENTY);

  useEffect(() => {
    if (!content) return;
    const measure = () => {
      const style = getComputedStyle(content);
      const padding = Number.parseFloat(style.paddingInlineStart) + Number.parseFloat(style.paddingInlineEnd);
      const next = getToolbarRoom(content.clientWidth - padding - (title?.scrollWidth ?? 0), isList);
      setRoom((last) =>
        last.buttonsTheme === next.buttonsTheme && last.maxBoardMembers === next.maxBoardMembers
          ? last
          : next,
      );
    };
    const observer = new ResizeObserver(measure);
    observer.observe(content);
    if (title) observer.observe(title);
    return () => observer.disconnect();
  }, [content, title, isList]);

  return { contentRef, titleRef, ...room };
}
