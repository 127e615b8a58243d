/*
 * Shows a modal in which the user picks a background: none, a built-in one or a photo found by
 * searching. The typed text is debounced into a query, the query loads photos, and the tiles are
 * drawn from the latest loaded result. Each choice goes through one function, which first reports
 * the download of a photo, then stores the choice and closes the modal. A ref to the latest choice
 * decides whether a finished report may still take effect.
 */
import { useAtom } from 'jotai';
import { useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { VelmoErrorReporter } from '../../../../model/VelmoErrorReporter';
import { type BackgroundChoice, hasPicture, NO_BACKGROUND } from '../../../data/background/BackgroundChoice';
import { trackPhotoDownload, usePhotos } from '../../../data/background/photoRequests';
import {
  backgroundImageModalState,
  useCustomBackgroundImage,
} from '../../../data/background/useCustomBackgroundImage';
import { SearchField } from '../../../kit/fields/SearchField';
import { useDebounce } from '../../../kit/hooks/useDebounce';
import { useUnmount } from '../../../kit/hooks/useUnmount';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { CardModalContent } from '../../../kit/modals/CardModalContent';
import { CardModalContentHeader } from '../../../kit/modals/CardModalContentHeader';
import { ListMessage } from '../../../kit/placeholders/ListMessage';
import { errorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import {
  BackgroundTiles,
  BackgroundTilesError,
  BuiltInTiles,
  CalmTile,
  LoadingTiles,
  PhotoTiles,
  PictureTile,
} from './BackgroundTiles';
import './BackgroundImageModal.css';

/** In milliseconds. */
const SEARCH_DELAY = 500;

export function BackgroundImageModal() {
  // Visibility lives in a shared atom, so code elsewhere can open the modal.
  const [{ isVisible }, setState] = useAtom(backgroundImageModalState);
  const close = () => setState({ isVisible: false });
  return (
    <BackdropCardModal isVisible={isVisible} onClose={close}>
      <BackgroundPicker onClose={close} />
    </BackdropCardModal>
  );
}

function BackgroundPicker({ onClose }: { onClose: () => void }) {
  const { formatMessage } = useI18n();
  const toasts = useMiniToastNotifications();
  const [selected, setSelected] = useCustomBackgroundImage();
  const [text, setText] = useState('');
  // Trimmed before the delay, so typing a space after "sea" leaves the query at "sea". The field
  // itself keeps the text as typed.
  const query = useDebounce(text.trim(), SEARCH_DELAY);
  // Carries the query that its photos belong to, which can differ from the current one. The tiles
  // are marked as pending as long as the two differ.
  const loaded = usePhotos(query);
  /** The last choice, which wins even if an earlier photo's report finishes later. */
  const wanted = useRef<BackgroundChoice | null>(null);
  // A report that finishes after the picker is gone then finds no wanted choice, so it neither
  // changes the background nor closes anything.
  useUnmount(() => {
    wanted.current = null;
  });

  // Only a photo from Unsplash has to wait. Any other choice is stored and closes the picker
  // within the click.
  const select = async (choice: BackgroundChoice) => {
    wanted.current = choice;
    try {
      // Awaited before the choice is stored: if the report fails, the background stays as it was
      // and the picker remains open.
      if (choice.source === 'unsplash') await trackPhotoDownload(choice.id);
    } catch (error) {
      VelmoErrorReporter.captureException(error);
      toasts.set(errorNotification());
      return;
    }
    // Compares object identity. If photo A is clicked and then photo B, the ref holds B when A's
    // report finishes, so A stops here and only B is stored.
    if (wanted.current !== choice) return;
    setSelected(choice);
    onClose();
  };
  const tileProps = { selected, onSelect: (choice: BackgroundChoice) => void select(choice) };

  const renderTiles = () => {
    // Nothing has been loaded yet, so placeholders fill the grid.
    if (!loaded) return <LoadingTiles count={15} />;
    if (!loaded.photos) return <BackgroundTilesError />;
    const photoTiles = <PhotoTiles {...tileProps} photos={loaded.photos} />;
    // Tests the query of the loaded result, not the typed one, so the layout always fits the
    // photos it shows while the next search is on its way.
    if (loaded.query) {
      if (loaded.photos.length > 0) return photoTiles;
      return <ListMessage>{formatMessage('AppHeaderSearch.titles.noResults')}</ListMessage>;
    }
    // Without a query, the fixed choices come before the photos. A selected Unsplash photo gets a
    // tile of its own, and clicking it just closes the picker, since reporting and storing it
    // again would change nothing.
    return (
      <>
        <CalmTile isSelected={!hasPicture(selected)} onClick={() => void select(NO_BACKGROUND)} />
        {selected.source === 'unsplash' && (
          <PictureTile choice={selected} selected={selected} onSelect={onClose} />
        )}
        <BuiltInTiles {...tileProps} attribution="Velmo" />
        {photoTiles}
      </>
    );
  };

  return (
    <CardModalContent>
      <div className="BackgroundImageModal">
        <CardModalContentHeader>
          {formatMessage('MyDayRoute.background.choose')}
          <em className="BackgroundImageModal__dot">.</em>
        </CardModalContentHeader>
        <SearchField
          autoFocus
          placeholder={formatMessage('MyDayRoute.background.search')}
          value={text}
          onChange={setText}
        />
        <div className="BackgroundImageModal__scroller">
          <BackgroundTiles isPending={loaded?.query !== query}>{renderTiles()}</BackgroundTiles>
        </div>
      </div>
    </CardModalContent>
  );
}
