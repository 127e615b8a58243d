import { type CSSProperties, type ReactNode, useId, useLayoutEffect, useRef, useState } from 'react';
import { useEndWhileHidden } from '../animation/useEndWhileHidden';
import { usePreviousValue } from '../hooks/usePreviousValue';
import { classNames } from '../utils/classNames';
import './TabsNavigationButtonsBar.css';

interface TabsNavigationButtonsBarProps<Id extends string> {
  /** Names the choice for screen readers. */
  label: string;
  /** The tab IDs in display order. */
  ids: readonly Id[];
  activeId: Id;
  renderButton: (id: Id) => ReactNode;
  onSelect: (id: Id) => void;
  /** True disables all tabs; an array disables the listed tabs. */
  disabled?: boolean | readonly Id[] | undefined;
  theme?: 'default' | 'action' | 'switch' | undefined;
  className?: string | undefined;
  listClassName?: string | undefined;
  listItemClassName?: string | undefined;
  buttonClassName?: string | undefined;
}

/** A row of tabs with a marker that slides to the active tab. */
export function TabsNavigationButtonsBar<Id extends string>({
  label,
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
        aria-label={label}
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

/** In pixels. The offset is measured from the bar's left edge, even in RTL layouts. */
interface TabBounds {
  offset: number;
  width: number;
}

function measure(tab: Element | undefined): TabBounds | null {
  return tab instanceof HTMLElement ? { offset: tab.offsetLeft, width: tab.offsetWidth } : null;
}

/**
 * Returns the marker while it slides, and null otherwise. When idle, the active tab shows its own marker
 * through CSS, which follows changes in its size.
 */
function useSlidingMarker<Id extends string>(list: HTMLElement | null, ids: readonly Id[], activeId: Id) {
  const [slide, setSlide] = useState<{ from: TabBounds; to: TabBounds } | null>(null);
  const previousId = usePreviousValue(activeId, activeId);
  useLayoutEffect(() => {
    if (previousId === activeId || !list) return;
    const from = measure(list.children[ids.indexOf(previousId)]);
    const to = measure(list.children[ids.indexOf(activeId)]);
    setSlide(from && to && { from, to });
  });
  useEndWhileHidden(slide !== null, () => setSlide(null));

  if (!slide) return null;
  const style = {
    '--previous-indicator-translate-offset': `${slide.from.offset}px`,
    '--previous-indicator-width': `${slide.from.width}px`,
    '--active-indicator-translate-offset': `${slide.to.offset}px`,
    '--active-indicator-width': `${slide.to.width}px`,
  } as CSSProperties;
  return (
    <i
      key={activeId}
      className="TabsNavigationButtonsBar__marker"
      style={style}
      onAnimationEnd={() => setSlide(null)}
    />
  );
}
