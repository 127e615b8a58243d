/*
 * Lets the user pick a background in a settings tab and provides the header button that leads to
 * the photo search. The tab puts the calm tile, the bundled images and the fetched photos into one
 * grid and sends each choice through `useSelectBackground`. The search button leaves the menu and
 * shows the search modal by writing to a shared atom.
 */
import { useSetAtom } from 'jotai';
import { Search } from 'lucide-react';
import { useEffect } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { NO_BACKGROUND } from '../../../data/background/BackgroundChoice';
import { usePhotos } from '../../../data/background/photoRequests';
import { backgroundImageModalState } from '../../../data/background/useCustomBackgroundImage';
import { IconButton } from '../../../kit/buttons/IconButton';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import { useSettingsMenu } from '../SettingsMenuContext';
import {
  BackgroundTiles,
  BackgroundTilesError,
  BuiltInTiles,
  CalmTile,
  LoadingTiles,
  PhotoTiles,
} from './BackgroundTiles';
import { useSelectBackground } from './useSelectBackground';

export function SettingsMenuBackgroundTab() {
  const analytics = useAnalytics();
  const [selected, select] = useSelectBackground();
  // `null` means failure and replaces the whole grid, `undefined` shows placeholders after the
  // built-in tiles, and an array shows its photos. An empty array is truthy, so it ends the
  // loading state too.
  const photos = usePhotos('')?.photos;
  // With `analytics` as a dependency, the event is still sent if the object only becomes available
  // after the first render.
  useEffect(() => {
    analytics?.track('entered_backgrounds_page', { extra_str2: 'tasks' });
  }, [analytics]);

  if (photos === null) return <BackgroundTilesError />;
  return (
    <BackgroundTiles>
      <CalmTile isSelected={selected.uid === NO_BACKGROUND.uid} onClick={() => select(NO_BACKGROUND)} />
      <BuiltInTiles selected={selected} onSelect={select} />
      {photos ? (
        <PhotoTiles photos={photos} selected={selected} onSelect={select} />
      ) : (
        <LoadingTiles count={4} />
      )}
    </BackgroundTiles>
  );
}

/** The button in the tab's header that opens the photo search. */
export function SettingsMenuBackgroundSearch() {
  const label = useI18n().formatMessage('MyDayRoute.background.search');
  const { closeMenu } = useSettingsMenu();
  const setModalState = useSetAtom(backgroundImageModalState);
  return (
    <TooltipSmallInfo text={label} position="bottom">
      <IconButton
        aria-label={label}
        // Otherwise the header would go back to the previous tab.
        onClickOptions={{ stopPropagation: true }}
        onClick={() => {
          closeMenu();
          setModalState({ isVisible: true });
        }}
      >
        <Search aria-hidden />
      </IconButton>
    </TooltipSmallInfo>
  );
}
