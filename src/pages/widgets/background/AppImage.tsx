/*
 * Turns the chosen background into a layer description that `AppImageAnimatedDom` draws, and keeps
 * matching classes on the root element. Both depend on the same two facts: whether the choice has
 * a picture and whether that picture counts as dark.
 */
import { getLuminance, parseToRgba } from 'color2k';
import { useLayoutEffect } from 'react';
import { UserSettingsRecordSelectedImage } from '../../../model/enums/UserSettingsRecordSelectedImage';
import { type BackgroundChoice, customBgImage, hasPicture } from '../../data/background/BackgroundChoice';
import {
  APP_IMAGE_BG_4K_WIDTH,
  APP_IMAGE_BG_HD_WIDTH,
  getThemeBackgroundUrl,
} from '../../data/background/getThemeBackgroundUrl';
import { useCustomBackgroundImage } from '../../data/background/useCustomBackgroundImage';
import { useIsAppThemeDark } from '../../kit/hooks/useIsAppThemeDark';
import { AppImageAnimatedDom, type BackgroundLayer } from './AppImageAnimatedDom';

const BLANK = customBgImage.bundled(UserSettingsRecordSelectedImage.BLANK);

interface AppImageProps {
  isMyDay?: boolean;
  /** Hides the user's picture. */
  isBlank?: boolean;
}

/** Draws the user's background, and marks the root element so that the interface can adapt to the picture. */
export function AppImage({ isMyDay = false, isBlank = false }: AppImageProps) {
  const isDarkMode = useIsAppThemeDark();
  const [selected] = useCustomBackgroundImage();
  const choice = isBlank ? BLANK : selected;
  const hasImage = hasPicture(choice);
  // An Unsplash photo is judged by its own colour, whatever the theme; other choices follow the
  // theme.
  const isImageDark = choice.source === 'unsplash' ? isDarkColor(choice.color) : isDarkMode;

  // A layout effect sets the classes before the browser paints, so the interface doesn't flash in
  // the wrong colours. The cleanup removes the same pair that was added, so a switch from dark to
  // light leaves no stale class.
  useLayoutEffect(() => {
    if (!hasImage) return;
    const { classList } = document.documentElement;
    const classNames = ['AppImage__hasImage', isImageDark ? 'AppImage__darkImage' : 'AppImage__lightImage'];
    classList.add(...classNames);
    return () => classList.remove(...classNames);
  }, [hasImage, isImageDark]);

  return <AppImageAnimatedDom selected={createLayer(choice, { isDarkMode, isImageDark, isMyDay })} />;
}

function createLayer(
  choice: BackgroundChoice,
  { isDarkMode, isImageDark, isMyDay }: Record<'isDarkMode' | 'isImageDark' | 'isMyDay', boolean>,
): BackgroundLayer {
  if (!hasPicture(choice)) {
    const kind = isMyDay || choice.uid === UserSettingsRecordSelectedImage.BLANK ? 'blank' : 'none';
    // The ID equals the kind, so two choices without a picture that give the same kind count as
    // one layer and don't fade.
    return { id: kind, kind };
  }
  const urls = getThemeBackgroundUrl(choice, { isDarkMode });
  // The ID is the picture's and not its URL, so a theme change updates the current layer in place
  // instead of fading in a new one.
  const layer = { id: choice.uid, kind: 'image', url: urls.hd } as const;
  if (choice.source === 'bundled') {
    return { ...layer, otherThemeUrl: getThemeBackgroundUrl(choice, { isDarkMode: !isDarkMode }).hd };
  }
  // A photo has no variant for the other theme. In the dark theme, a light photo gets `isDimmed:
  // true` and a dark one false; in the light theme it is false for both.
  return {
    ...layer,
    photo: {
      srcSet: `${urls.hd} ${APP_IMAGE_BG_HD_WIDTH}w, ${urls['4k']} ${APP_IMAGE_BG_4K_WIDTH}w`,
      color: choice.color,
      isDark: isImageDark,
      isDimmed: isDarkMode && !isImageDark,
    },
  };
}

/** A colour that can't be read counts as light. */
function isDarkColor(color: string): boolean {
  try {
    // Mostly transparent colours count as light too: luminance 0.3 with alpha 1 is dark, but with
    // alpha 0.4 it is not.
    return getLuminance(color) <= 0.5 && parseToRgba(color)[3] >= 0.5;
  } catch {
    return false;
  }
}
