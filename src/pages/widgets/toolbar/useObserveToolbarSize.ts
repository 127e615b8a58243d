import { memoize } from 'es-toolkit';
import { type RefCallback, useMemo, useState } from 'react';

/** The free width, in pixels, that the buttons need in order to show their labels. */
const MIN_WIDTH_FOR_LABELS = { list: 340, other: 640 };
/** The width, in pixels, that is reserved for buttons without labels before avatars are counted. */
const MIN_WIDTH_FOR_ICONS = 480;
const AVATAR_WIDTH = 28;

interface ToolbarFit {
  readonly buttonsTheme: 'label' | 'icon';
  /** How many avatars of board members fit. */
  readonly maxBoardMembers: number;
}

export interface ToolbarSize extends ToolbarFit {
  /** For the row that holds the buttons. `TasksToolBarFrame` attaches this ref and `titleRef`. */
  readonly contentRef: RefCallback<Element>;
  readonly titleRef: RefCallback<Element>;
  /** Returns a stable ref for another element in that row whose width the buttons can't use. */
  readonly registerExtraElement: (name: string) => RefCallback<HTMLElement>;
}

const INITIAL_FIT: ToolbarFit = { buttonsTheme: 'label', maxBoardMembers: 6 };

export function getToolbarFit(available: number, isList: boolean): ToolbarFit {
  const { list, other } = MIN_WIDTH_FOR_LABELS;
  const spare = available - (available >= other ? other : MIN_WIDTH_FOR_ICONS);
  return {
    buttonsTheme: available >= (isList ? list : other) ? 'label' : 'icon',
    maxBoardMembers: Math.max(1, Math.floor(spare / AVATAR_WIDTH) + 1),
  };
}

/**
 * Measures how much of a toolbar is left for its buttons. The fit is recomputed only when the row or the
 * title is resized, so the buttons don't change under the pointer when an extra element appears.
 */
export function useObserveToolbarSize({ isList = false }: { isList?: boolean } = {}): ToolbarSize {
  const [extraElements] = useState(() => new Map<string, HTMLElement | null>());
  const [registerExtraElement] = useState(() =>
    memoize((name: string) => (element: HTMLElement | null) => void extraElements.set(name, element)),
  );
  const [fit, setFit] = useState(INITIAL_FIT);

  // Keeping the elements in the state would render the whole toolbar twice whenever it appears.
  const refs = useMemo(() => {
    const elements: { content?: Element; title?: Element } = {};
    const observer = new ResizeObserver(() => {
      const { content, title } = elements;
      if (!content) return;
      const style = getComputedStyle(content);
      const padding = Number.parseFloat(style.paddingInlineStart) + Number.parseFloat(style.paddingInlineEnd);
      let available = content.clientWidth - padding - (title?.scrollWidth ?? 0);
      for (const element of extraElements.values()) available -= element?.offsetWidth ?? 0;
      const next = getToolbarFit(available, isList);
      setFit((last) =>
        last.buttonsTheme === next.buttonsTheme && last.maxBoardMembers === next.maxBoardMembers
          ? last
          : next,
      );
    });
    const createRef = (name: keyof typeof elements) => (element: Element | null) => {
      if (!element) return;
      elements[name] = element;
      observer.observe(element);
      return () => {
        delete elements[name];
        observer.unobserve(element);
      };
    };
    return { contentRef: createRef('content'), titleRef: createRef('title') };
  }, [isList, extraElements]);

  return { ...refs, registerExtraElement, ...fit };
}
