import type { ComponentType, ReactNode } from 'react';
import type { MessageId } from '../../i18n/MessageId';
import type { RoutePath } from './routes/ROUTES_PATHS';
import type { GlobalShortcutName } from './shortcuts/GLOBAL_KEYBOARD_SHORTCUTS';

/**
 * Everything that a screen adds to the main window. The shell loads all definitions at start-up, so a
 * definition must import the screen's components only dynamically, in `ScreenRoute.load`.
 */
export interface ScreenDefinition {
  /** Unique among the screens. */
  readonly name: string;
  /** Set this only for the screens that most users start on. `LazyModule` explains what it means for their texts. */
  readonly isOnFirstScreen?: boolean;
  /**
   * A screen's routes are loaded together, so switching between them never waits. Import several routes
   * through one module to keep them in one chunk.
   */
  readonly routes?: readonly ScreenRoute[];
  readonly shortcuts?: readonly ScreenShortcut[];
  /** Calls `useDeepLink` for the actions that open this screen. It stays mounted on every route. */
  readonly DeepLinks?: ComponentType;
  /** Returns the screen's rows for the top section of the sidebar. */
  readonly useSidebarRows?: () => readonly ScreenSidebarRow[];
}

export interface ScreenRoute {
  readonly path: RoutePath;
  /** Paths below `path`, such as an open task, for which the same component stays mounted. */
  readonly subPaths?: readonly RoutePath[];
  readonly load: () => Promise<ComponentType>;
}

export type ShortcutHelpSection = 'basic' | 'task';

export interface ScreenShortcut {
  readonly name: GlobalShortcutName;
  /**
   * Returns the handler of a shortcut that works on every route, except while the user is typing. Omit it
   * for a shortcut that one of the screen's components binds itself.
   */
  readonly useHandler?: () => () => void;
  /** The handler opens a view, which then gets the focus. */
  readonly opensView?: boolean;
  /** The shortcut's row in the help modal. Rows appear in the order of `GLOBAL_KEYBOARD_SHORTCUTS`. */
  readonly help?: { readonly section: ShortcutHelpSection; readonly text: MessageId };
}

/** Except for `id`, these are props of the sidebar's `AppSidebarListItem`, which documents them. */
export interface ScreenSidebarRow {
  readonly id: string;
  readonly href?: string;
  readonly title: string;
  readonly icon: ReactNode;
  readonly isActive: boolean;
  readonly count?: number;
  readonly adornment?: ReactNode;
  readonly isDimmed?: boolean;
  readonly isWide?: boolean;
  readonly shouldScrollIntoViewOnActive?: boolean;
  readonly tooltipContent?: ReactNode;
  readonly onClick?: () => void;
}
