import {
  Children,
  type CSSProperties,
  isValidElement,
  type ReactNode,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { AnimationContextProviderWrapper } from '../animation/AnimationContext';
import { useEndWhileHidden } from '../animation/useEndWhileHidden';
import { ShouldUpdate } from '../hooks/ShouldUpdate';
import { useStableCallback } from '../hooks/useStableCallback';
import { classNames } from '../utils/classNames';
import type { TabsTabProps } from './TabsTab';
import { useTabSlide } from './useTabSlide';
import './TabsReplacerContainer.css';

interface TabsReplacerContainerProps {
  /** The label of the tab to show. */
  active: string;
  /** `TabsTab` elements. */
  children?: ReactNode;
  /** Fills the available height instead of using the active tab's height. */
  isFullHeight?: boolean | undefined;
  /** Called before the first frame in which only the active tab is left. */
  onSlideEnd?: (() => void) | undefined;
}

/** Shows one tab at a time. When `active` changes, it slides to the new tab and animates its height. */
export function TabsReplacerContainer({
  active,
  children,
  isFullHeight = false,
  onSlideEnd,
}: TabsReplacerContainerProps) {
  const tabs = Children.toArray(children)
    .filter((child) => isValidElement<TabsTabProps>(child))
    .map(({ props }) => props);
  const getIndex = (wanted: string) => tabs.findIndex(({ label }) => label === wanted);

  // The active tab is last; during a slide the previous tabs precede it. A tab that returns before it has slid
  // out gets a new key, because only a field that mounts takes the focus. The active tab's place is always next to that
  // of the previous one, or the container would be empty while the strip slides past the tabs between them.
  const [shownTabs, setShownTabs] = useState([{ label: active, key: 0, place: 0 }]);
  const newest = shownTabs.at(-1) ?? { label: active, key: 0, place: 0 };
  if (newest.label !== active) {
    const side = getIndex(active) < getIndex(newest.label) ? -1 : 1;
    const place = shownTabs.find(({ label }) => label === active)?.place ?? newest.place + side;
    const others = shownTabs.filter((tab) => tab.label !== active && tab.place !== place);
    setShownTabs([...others, { label: active, key: newest.key + 1, place }]);
  }
  const isSliding = shownTabs.length > 1;
  const end = () => setShownTabs(shownTabs.slice(-1));
  useEndWhileHidden(isSliding, end);

  const container = useRef<HTMLDivElement>(null);
  const strip = useRef<HTMLDivElement>(null);
  const activeTab = useRef<HTMLDivElement>(null);
  useTabSlide({ container, strip, activeTab }, newest.place, end);

  const handleSlideEnd = useStableCallback(() => onSlideEnd?.());
  useLayoutEffect(() => {
    if (!isSliding) handleSlideEnd();
  }, [isSliding, handleSlideEnd]);

  return (
    <AnimationContextProviderWrapper isAnimating={isSliding}>
      <div
        ref={container}
        className={classNames(
          'TabsReplacerContainer',
          isSliding && 'TabsReplacerContainer--isSliding',
          isFullHeight && 'TabsReplacerContainer--isFullHeight',
        )}
      >
        <div ref={strip} className="TabsReplacerContainer__strip">
          {tabs.map(({ label, render }) => {
            const shownTab = shownTabs.find((tab) => tab.label === label);
            return (
              shownTab && (
                <div
                  key={label}
                  ref={label === active ? activeTab : undefined}
                  className="TabsReplacerContainer__tab"
                  style={{ '--TabsReplacerContainer-place': shownTab.place - newest.place } as CSSProperties}
                  inert={label !== active}
                >
                  <ShouldUpdate key={shownTab.key} shouldUpdate={label === active}>
                    {label === active && render()}
                  </ShouldUpdate>
                </div>
              )
            );
          })}
        </div>
      </div>
    </AnimationContextProviderWrapper>
  );
}
