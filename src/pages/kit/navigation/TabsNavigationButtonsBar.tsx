import { type CSSProperties, type ReactNode, useId, useLayoutEffect, useRef, useState } from 'react';
import { useEndWhileHidden } from '../animation/useEndWhileHidden';
import { usePreviousValue } from '../hooks/usePreviousValue';
import { classNames } from '../utils/classNames';
import './TabsNavigationButtonsBar.css';

interface TabsNavigationButtonsBarProps<Id extends string> {
  /** In the order of the tabs. */
  ids: readonly Id[];
  activeId: Id;
  renderButton: (id: Id) => ReactNode;
  onSelect: (id: Id) => void;
  /** True for all, or those that cannot be chosen. */
  disabled?: boolean | readonly Id[] | undefined;
  theme?: 'default' | 'action' | 'switch' | undefined;
  className?: string | undefined;
  listClassName?: string | undefined;
  listItemClassName?: string | undefined;
  buttonClassName?: string | undefined;
}

/** A row of tabs whose marker slides from the old one to the new one. */
export function TabsNavigationButtonsBar<Id extends string>({
  ids,
  activeId,
  renderButton,
  onSelect,
  disabled = false,
  theme = 'default',
  className,
  listClassName,
  listItemClassName,
  buttonClassName,
}: TabsNavigationButtonsBarProps<Id>) {
  const listRef = useRef<HTMLDivElement>(null);
  const name = useId();
  const marker = useSlidingMarker(listRef.current, ids, activeId);
  return (
    <div
      className={classNames(
        'TabsNavigationButtonsBar',
        `TabsNavigationButtonsBar--${theme}Theme`,
        marker && 'TabsNavigationButtonsBar--isAnimating',
        className,
      )}
    >
      <div
        ref={listRef}
        role="radiogroup"
        className={classNames('TabsNavigationButtonsBar__list', listClassName)}
      >
        {ids.map((id) => (
          <div key={id} className={listItemClassName}>
            <label className={classNames('TabsNavigationButtonsBar__button', buttonClassName)}>
              <input
                type="radio"
                name={name}
                checked={id === activeId}
                disabled={typeof disabled === 'boolean' ? disabled : disabled.includes(id)}
                onChange={() => onSelect(id)}
              />
              {renderButton(id)}
            </label>
          </div>
        ))}
      </div>
      {marker}
    </div>
  );
}

/** In pixels from the bar's physical left, whichever way it reads. */
interface Place {
  offset: number;
  width: number;
}

function measure(tab: Element | undefined): Place | null {
  return tab instanceof HTMLElement ? { offset: tab.offsetLeft, width: tab.offsetWidth } : null;
}

/** Nothing while the bar is at rest: then the active tab looks it by itself, whatever its size becomes. */
function useSlidingMarker<Id extends string>(list: HTMLElement | null, ids: readonly Id[], activeId: Id) {
  const [way, setWay] = useState<{ from: Place; to: Place } | null>(null);
  const previousId = usePreviousValue(activeId, activeId);
  useLayoutEffect(() => {
    if (previousId === activeId || !list) return;
    const from = measure(list.children[ids.indexOf(previousId)]);
    const to = measure(list.children[ids.indexOf(activeId)]);
    setWay(from && to && { from, to });
  });
  useEndWhileHidden(way !== null, () => setWay(null));

  if (!way) return null;
  const style = {
    '--previous-indicator-translate-offset': `${way.from.offset}px`,
    '--previous-indicator-width': `${way.from.width}px`,
    '--active-indicator-translate-offset': `${way.to.offset}px`,
    '--active-indicator-width': `${way.to.width}px`,
  } as CSSProperties;
  return (
    <i
      key={activeId}
      className="TabsNavigationButtonsBar__marker"
      style={style}
      onAnimationEnd={() => setWay(null)}
    />
  );
}
