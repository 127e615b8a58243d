import { classNames } from '../../utils/classNames';

/**
 * "modern": a check mark instead of bold type for the selected item; "condensed": no padding around the items;
 * "reverse": the mark at the end.
 */
export type DropdownMenuTheme =
  'default' | 'modern' | 'modern-condensed' | 'modern-condensed-reverse' | 'plain' | 'fat-light';

export function getMenuClassName(theme: DropdownMenuTheme, className: string | undefined): string {
  return classNames(
    'DropdownMenu',
    className,
    theme.startsWith('modern') && 'DropdownMenu--themeModern',
    theme.startsWith('modern-condensed') && 'DropdownMenu--themeCondensed',
    theme === 'modern-condensed-reverse' && 'DropdownMenu--themeCondensedReverse',
    theme === 'plain' && 'DropdownMenu--themePlain',
    theme === 'fat-light' && 'DropdownMenu--themeFatLight',
  );
}
