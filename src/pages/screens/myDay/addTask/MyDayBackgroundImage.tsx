/*
 * Gives the button that opens the background picker a small preview. The saved choice and the
 * theme decide the picture's address, and a picture that fails to load is replaced by an icon.
 */
import { useSetAtom } from 'jotai';
import { Image } from 'lucide-react';
import { useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { hasPicture } from '../../../data/background/BackgroundChoice';
import { getThemeBackgroundUrl } from '../../../data/background/getThemeBackgroundUrl';
import {
  backgroundImageModalState,
  useCustomBackgroundImage,
} from '../../../data/background/useCustomBackgroundImage';
import { BareButton } from '../../../kit/buttons/BareButton';
import { useIsAppThemeDark } from '../../../kit/hooks/useIsAppThemeDark';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import './MyDayBackgroundImage.css';

/** Opens the background picker. It shows the current picture, or an icon if there is none or it can't be loaded. */
export function MyDayBackgroundImage() {
  const text = useI18n().formatMessage('MyDayRoute.background.choose');
  // Takes the setter alone, so opening or closing the picker doesn't render this button again.
  const setPickerState = useSetAtom(backgroundImageModalState);
  const [choice] = useCustomBackgroundImage();
  const isDarkMode = useIsAppThemeDark();
  const url = hasPicture(choice) ? getThemeBackgroundUrl(choice, { isDarkMode }).settingsThumbnail : null;
  // Keeps the failed address instead of a flag. If a.png fails, the icon shows for a.png, but a
  // choice or theme that leads to b.png is tried at once.
  const [failedUrl, setFailedUrl] = useState<string | null>(null);
  return (
    <TooltipSmallInfo text={text}>
      <BareButton
        className="MyDayBackgroundImage"
        aria-label={text}
        onClick={() => setPickerState({ isVisible: true })}
      >
        {url && url !== failedUrl ? (
          <img className="MyDayBackgroundImage__preview" src={url} alt="" onError={() => setFailedUrl(url)} />
        ) : (
          <Image aria-hidden />
        )}
      </BareButton>
    </TooltipSmallInfo>
  );
}
