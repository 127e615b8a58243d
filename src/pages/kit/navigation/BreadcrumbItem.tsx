/*
 * Renders a breadcrumb as plain text or, if there is a choice, as a button with a menu. The
 * component holds only whether the menu is open; the current label comes from the parent. Picking
 * an option reports its key and closes the menu, and the breadcrumb changes once the parent passes
 * a new label.
 */
import { ChevronDown } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { DropdownMenuContent } from '../menus/dropdown/DropdownMenuContent';
import { DropdownMenuItem } from '../menus/dropdown/DropdownMenuItem';
import { TooltipCard } from '../tooltips/TooltipCard';
import { classNames } from '../utils/classNames';

interface BreadcrumbItemProps<Key extends string | number> {
  /** The keys and labels of the options that the user can switch between. */
  options?: Iterable<readonly [key: Key, label: string]> | undefined;
  /**
   * Also called when the user picks the option that is already selected.
   */
  onChange?: ((key: Key) => void) | undefined;
  /** The current label. */
  children?: ReactNode;
}

/** One breadcrumb. With two or more options, it opens a menu of those options. */
export function BreadcrumbItem<Key extends string | number = string>({
  options = [],
  onChange,
  children,
}: BreadcrumbItemProps<Key>) {
  const [isOpen, setIsOpen] = useState(false);
  // An iterable such as a `Map` has no `length` or `map()`, and an iterator could be read only
  // once, so the entries are copied first.
  const choices = [...options];
  // Must stay below `useState`, because the number of options may change between renders but the
  // order of hooks may not.
  if (choices.length < 2) return <span className="Breadcrumbs__Item">{children}</span>;

  // The menu marks the option whose label is strictly equal to `children`, so pass the label as a
  // single string; an element or several children would leave no option marked.
  return (
    <TooltipCard
      isVisible={isOpen}
      direction="BOTTOM_LEFT"
      isTooltipStyleless
      onOutSideClick={() => setIsOpen(false)}
      render={(setAnchor) => (
        <button
          ref={setAnchor}
          type="button"
          aria-expanded={isOpen}
          className={classNames(
            'Breadcrumbs__Item Breadcrumbs__Item--isClickable Breadcrumbs__Item--isDropdown',
            isOpen && 'Breadcrumbs__Item--isActive',
          )}
          onClick={() => setIsOpen(!isOpen)}
        >
          {children}
          <ChevronDown className="u-small-icon" aria-hidden />
        </button>
      )}
      renderTooltip={() => (
        <DropdownMenuContent>
          {choices.map(([key, label]) => (
            <DropdownMenuItem
              key={key}
              selected={label === children}
              onClick={() => {
                onChange?.(key);
                setIsOpen(false);
              }}
            >
              {label}
            </DropdownMenuItem>
          ))}
        </DropdownMenuContent>
      )}
    />
  );
}
