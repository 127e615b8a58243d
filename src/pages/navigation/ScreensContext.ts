import { createContext } from 'react';
import type { ScreenDefinition } from './ScreenDefinition';

/** The shell's `SCREENS`, for the code in lower tiers, which may not import that list. */
export const ScreensContext = createContext<readonly ScreenDefinition[]>([]);
