import type { ReactNode } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { MessageId } from '../../../i18n/MessageId';
import { CloseButton } from '../../kit/buttons/CloseButton';
import { useBackdropModalClose } from '../../kit/modals/BackdropModalContext';
import './EducationalFilm.css';

/** The length of one loop, which `EducationalFilm.css` and the pictures divide among three scenes. */
export const FILM_SECONDS = 15;

interface EducationalFilmProps {
  picture: ReactNode;
  captionIds: readonly MessageId[];
}

/** Plays the picture's animations, and shows a caption for each scene. */
export function EducationalFilm({ picture, captionIds }: EducationalFilmProps) {
  const close = useBackdropModalClose();
  return (
    <div className="EducationalFilm">
      {picture}
      <div className="EducationalFilm__captions">
        {captionIds.map((id) => (
          <p key={id}>
            <FormattedMessage id={id} />
          </p>
        ))}
      </div>
      <CloseButton className="EducationalFilm__close" onClick={() => close?.()} />
    </div>
  );
}
