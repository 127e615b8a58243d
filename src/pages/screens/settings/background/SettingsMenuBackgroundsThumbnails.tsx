/*
 * Renders the background row of the main settings tab: a title that pushes the full background
 * tab, and a short strip of thumbnails for a quick choice. The strip is worked out once from the
 * choice at mounting, while the pressed state keeps following `useSelectBackground`.
 */
import { Image } from 'lucide-react';
import { useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { DEFAULT_USER_SETTINGS_SELECTED_IMAGE } from '../../../../model/records/UserSettingsRecord';
import {
  type BackgroundChoice,
  customBgImage,
  hasPicture,
  NO_BACKGROUND,
} from '../../../data/background/BackgroundChoice';
import { getThemeBackgroundUrl } from '../../../data/background/getThemeBackgroundUrl';
import { useIsAppThemeDark } from '../../../kit/hooks/useIsAppThemeDark';
import { CardMenuSectionItem } from '../../../kit/menus/cardMenu/CardMenuSectionItem';
import { useSettingsMenu } from '../SettingsMenuContext';
import { useSelectBackground } from './useSelectBackground';
import './SettingsMenuBackgroundsThumbnails.css';

/**
 * These two keep the first places in the strip, whatever is selected.
 */
const FIXED_TILES = [NO_BACKGROUND, customBgImage.bundled(DEFAULT_USER_SETTINGS_SELECTED_IMAGE)];
/**
 * `map` also passes the index and the array to `bundled`, which matters if that function is ever
 * given a second parameter.
 */
const DEFAULT_IMAGES = ['31', '33', '35'].map(customBgImage.bundled);

/** The main tab's row, whose title opens the background tab. */
export function SettingsMenuBackgroundRow() {
  const { formatMessage } = useI18n();
  const { pushTab } = useSettingsMenu();
  return (
    <div className="SettingsMenuBackgroundRow">
      <CardMenuSectionItem icon={<Image aria-hidden />} onClick={() => pushTab('BACKGROUND')}>
        {formatMessage('SettingsMenuSettingsTab.title.background')}
      </CardMenuSectionItem>
      <SettingsMenuBackgroundsThumbnails />
    </div>
  );
}

/**
 * Returns five tiles either way. If the selected one is not among them, it takes the third place
 * and the last default gives way: the two fixed tiles, the selection, '31' and '33'.
 */
function getVisibleThumbnails(selected: BackgroundChoice): BackgroundChoice[] {
  const tiles = [...FIXED_TILES, ...DEFAULT_IMAGES];
  return tiles.some(({ uid }) => uid === selected.uid)
    ? tiles
    : [...FIXED_TILES, selected, ...DEFAULT_IMAGES.slice(0, -1)];
}

/**
 * The label check `choice === NO_BACKGROUND` can compare by identity, because `selected` enters
 * the strip only if no tile has its `uid`; a calm choice is therefore shown by the constant
 * itself.
 */
function SettingsMenuBackgroundsThumbnails() {
  const { formatMessage } = useI18n();
  const isDarkMode = useIsAppThemeDark();
  // A choice made elsewhere while this strip is mounted may match none of its tiles, and then none
  // is pressed.
  const [selected, select] = useSelectBackground();
  // The tiles stay in place while the user tries them.
  const [tiles] = useState(() => getVisibleThumbnails(selected));
  return (
    <div className="SettingsMenuBackgroundsThumbnails">
      {tiles.map((choice) => (
        <button
          key={choice.uid}
          type="button"
          aria-label={
            choice === NO_BACKGROUND
              ? formatMessage('SettingsMenuBackgroundsThumbnails.thumbnail.none.alt')
              : formatMessage('SettingsMenuBackgroundsThumbnails.thumbnail.image.alt', { image: choice.uid })
          }
          aria-pressed={choice.uid === selected.uid}
          onClick={() => select(choice)}
        >
          {hasPicture(choice) && (
            <img
              src={getThemeBackgroundUrl(choice, { isDarkMode }).settingsThumbnail}
              alt=""
              draggable={false}
            />
          )}
        </button>
      ))}
    </div>
  );
}
