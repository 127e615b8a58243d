/*
 * Draws the grid of background tiles and the kinds of tile that fill it: plain, bundled picture,
 * photo and loading placeholder. The parent passes the current choice and a callback down; a click
 * hands a tile's choice to that callback, and the pressed state follows from props, so no tile
 * remembers by itself that it is selected. Both picture lists delegate to `PictureTile`, whose
 * only own state is whether its spinner still shows.
 */
import { range } from 'es-toolkit';
import { type ReactNode, useEffect, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import {
  BACKGROUND_IMAGES,
  type BackgroundChoice,
  customBgImage,
} from '../../../data/background/BackgroundChoice';
import { getThemeBackgroundUrl } from '../../../data/background/getThemeBackgroundUrl';
import type { Photo } from '../../../data/background/photoRequests';
import { useIsAppThemeDark } from '../../../kit/hooks/useIsAppThemeDark';
import { ListMessage } from '../../../kit/placeholders/ListMessage';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import './BackgroundTiles.css';

/** Milliseconds after which a tile stops showing its spinner. */
const THUMBNAIL_TIMEOUT = 30_000;

/** A grid that fits as many tiles into a row as its width allows. */
export function BackgroundTiles({
  isPending = false,
  children,
}: {
  isPending?: boolean;
  children: ReactNode;
}) {
  return (
    <div className="BackgroundTiles" aria-busy={isPending}>
      {children}
    </div>
  );
}

export function BackgroundTilesError() {
  const { formatMessage } = useI18n();
  return <ListMessage role="alert">{formatMessage('_.auth.errors.unknown', { newLine: '\n' })}</ListMessage>;
}

/**
 * Index keys suffice because the placeholders are identical and keep their order; `range(4)` gives
 * 0 to 3, so four tiles.
 */
export function LoadingTiles({ count }: { count: number }) {
  return range(count).map((index) => (
    <div key={index} className="BackgroundTiles__tile">
      <LoadingSpinnerIcon />
    </div>
  ));
}

export function CalmTile({ isSelected, onClick }: { isSelected: boolean; onClick: () => void }) {
  return (
    <button type="button" className="BackgroundTiles__tile" aria-pressed={isSelected} onClick={onClick}>
      {useI18n().formatMessage('SettingsMenuBackgroundTab.image.none')}
    </button>
  );
}

interface TilesProps {
  selected: BackgroundChoice;
  onSelect: (choice: BackgroundChoice) => void;
}

/**
 * The same `attribution` goes to each bundled image; without it the tiles have no caption.
 */
export function BuiltInTiles({ attribution, ...tileProps }: TilesProps & { attribution?: string }) {
  const { formatMessage } = useI18n();
  return BACKGROUND_IMAGES.map((image) => (
    <PictureTile
      {...tileProps}
      key={image}
      choice={customBgImage.bundled(image)}
      label={formatMessage('SettingsMenuBackgroundTab.image.alt', { image })}
      attribution={attribution}
    />
  ));
}

export function PhotoTiles({ photos, ...tileProps }: TilesProps & { photos: readonly Photo[] }) {
  return photos.map((photo) => (
    <PictureTile
      {...tileProps}
      key={photo.id}
      choice={customBgImage.unsplash(photo)}
      label={photo.alt_description}
      attribution={photo.user?.name}
    />
  ));
}

interface PictureTileProps extends TilesProps {
  choice: BackgroundChoice;
  label?: string | null;
  attribution?: string | undefined;
}

/**
 * Selection is compared by `uid`, so an equal choice held in a different object still counts as
 * pressed.
 */
export function PictureTile({ choice, label, attribution, selected, onSelect }: PictureTileProps) {
  const { formatMessage } = useI18n();
  const { thumbnail } = getThemeBackgroundUrl(choice, { isDarkMode: useIsAppThemeDark() });
  const [isLoading, setIsLoading] = useState(true);
  // `||` lets an empty description fall back to the general name just as `null` does. With an
  // attribution, the label joins both: "a lake" by "Someone" is announced as "a lake Someone".
  const name = label || formatMessage('SettingsMenuSettingsTab.title.background');
  // Also used for `onError`, so a picture that can't be loaded doesn't leave the spinner turning.
  const endLoading = () => setIsLoading(false);
  useEffect(() => {
    // A lazy image far down the grid may not be requested yet and so fires neither `load` nor
    // `error`. The timer ends the spinner anyway, counted from mounting and not from the start of
    // the request.
    const timer = setTimeout(() => setIsLoading(false), THUMBNAIL_TIMEOUT);
    return () => clearTimeout(timer);
  }, []);
  return (
    <button
      type="button"
      className="BackgroundTiles__tile"
      aria-label={attribution ? `${name} ${attribution}` : name}
      aria-pressed={choice.uid === selected.uid}
      onClick={() => onSelect(choice)}
    >
      {isLoading && <LoadingSpinnerIcon />}
      <img src={thumbnail} alt="" loading="lazy" draggable={false} onLoad={endLoading} onError={endLoading} />
      {attribution && <span className="BackgroundTiles__attribution u-cut">{attribution}</span>}
    </button>
  );
}
