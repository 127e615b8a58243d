/*
 * Pairs a row of the filter menu with the side panel that it opens. The id of the open entry lives
 * in FilterContext, so activating one row replaces the former id and thereby closes that entry's
 * panel.
 */
import { type ReactNode, useContext, useRef } from 'react';
import { DropdownMenuSidePanel } from '../../kit/menus/dropdown/DropdownMenuSidePanel';
import { FilterContext } from './FilterContext';
import { type FilterEntryProps, FilterRootOption } from './FilterRootOption';

/**
 * The id must be unique among the entries that share a context, or their panels would open
 * together.
 */
export interface FilterPanelEntryProps extends FilterEntryProps {
  id: string;
  /** Whether the entry's filter is currently applied. */
  isActive?: boolean | undefined;
}

interface PanelProps {
  isTall?: boolean | undefined;
  contentClassName?: string | undefined;
  children: ReactNode;
}

/** A menu entry that opens a side panel. Only one entry's panel is open at a time. */
export function FilterPanelEntry({
  id,
  text,
  startAdornment,
  disabled,
  isActive = false,
  isTall,
  contentClassName,
  children,
}: FilterPanelEntryProps & PanelProps) {
  // Gives the side panel the row's element as its starting point.
  const row = useRef<HTMLDivElement>(null);
  const { selectedId, setSelectedId } = useContext(FilterContext);
  // Also feeds the row's highlight, so a row looks active while its panel is open even if its
  // filter isn't applied.
  const isOpen = selectedId === id;
  return (
    <>
      <FilterRootOption
        ref={row}
        text={text}
        startAdornment={startAdornment}
        disabled={disabled}
        isActive={isActive || isOpen}
        isExpanded={isOpen}
        onActivate={() => setSelectedId(id)}
      />
      <DropdownMenuSidePanel
        from={row}
        isOpen={isOpen}
        isTall={isTall}
        className={contentClassName}
        onClose={() => setSelectedId(null)}
      >
        {children}
      </DropdownMenuSidePanel>
    </>
  );
}
