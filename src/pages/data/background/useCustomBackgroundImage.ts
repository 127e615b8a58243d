import { atom } from 'jotai';
import { useMemo } from 'react';
import { useIsAppThemeDark } from '../../kit/hooks/useIsAppThemeDark';
import { useSelectedImage, useSelectedImageDark } from '../settings/userSettingsKeys';
import { type BackgroundChoice, deserializeFromString, serializeToString } from './BackgroundChoice';

export const backgroundImageModalState = atom({ isVisible: false });

/** Returns the background of the theme that is in effect, and a function that changes it for that theme only. */
export function useCustomBackgroundImage(): [BackgroundChoice, (choice: BackgroundChoice) => void] {
  const light = useSelectedImage();
  const dark = useSelectedImageDark();
  const [stored, store] = useIsAppThemeDark() ? dark : light;
  return [
    useMemo(() => deserializeFromString(stored), [stored]),
    (choice) => store(serializeToString(choice)),
  ];
}
