/*
 * Draws a decorative mock-up of the app from two props and the signed-in user. Placeholder spans
 * stand for whatever isn't decided yet: the sidebar entries while there are no boards, and the
 * toolbar title and columns while no board is shown. It keeps no answers of its own, so a change
 * in the flow appears through a plain re-render. The root is aria-hidden, so nothing may be told
 * here that the questions don't tell as well.
 */
import { UserSettingsRecordSelectedImage } from '../../../../model/enums/UserSettingsRecordSelectedImage';
import { useAuth } from '../../../auth/useAuth';
import { customBgImage } from '../../../data/background/BackgroundChoice';
import { getThemeBackgroundUrl } from '../../../data/background/getThemeBackgroundUrl';
import { useIsAppThemeDark } from '../../../kit/hooks/useIsAppThemeDark';
import { SharingAvatar } from '../../../kit/media/SharingAvatar';
import { SharingAvatarSize } from '../../../kit/media/SharingAvatarSize';
import type { BoardChoice } from './businessFlow';
import './BusinessPreview.css';

/**
 * Built once when the module loads, as the choice of picture doesn't depend on the theme. The
 * theme comes in during rendering, through getThemeBackgroundUrl.
 */
const PICTURE = customBgImage.bundled(UserSettingsRecordSelectedImage.IMAGE_33);
const PLACEHOLDER_BOARDS = 7;
/**
 * These stand in for section names in the same map call, so they are strings that differ and can
 * serve as keys.
 */
const PLACEHOLDER_COLUMNS = ['1', '2', '3'];
const CARDS_PER_COLUMN = 4;

interface BusinessPreviewProps {
  boards: readonly BoardChoice[];
  /** The board whose sections are shown, once the boards are confirmed. */
  shownBoard: BoardChoice | undefined;
}

/** A picture of the workspace that the answers lead to: the sidebar with its boards, and an open board. */
export function BusinessPreview({ boards, shownBoard }: BusinessPreviewProps) {
  const isDarkMode = useIsAppThemeDark();
  const { userDetails, userProfileImageUrl } = useAuth();
  // With ||, an empty name also falls through to the e-mail address, which ?? would not do.
  const name = userDetails?.name || userDetails?.email || '';
  // Undefined until a board is shown, which is what switches the columns to placeholders. The
  // section names become React keys, so they have to differ within one board.
  const sections = shownBoard?.selectedOrganizationType.sections;
  return (
    <div className="BusinessPreview" aria-hidden data-private="lipsum">
      <img
        className="BusinessPreview__image"
        src={getThemeBackgroundUrl(PICTURE, { isDarkMode }).hd}
        alt=""
        draggable={false}
      />
      <div className="BusinessPreview__sidebar">
        <div className="BusinessPreview__user">
          <SharingAvatar
            name={name}
            imageUrl={userProfileImageUrl}
            size={SharingAvatarSize.APP_SIDEBAR_SIZE}
            includeTitle={false}
          />
          <b className="u-cut">{name}</b>
        </div>
        {boards.map((board) => (
          <span
            key={board.id}
            className="BusinessPreview__board u-cut"
            data-current={board.id === shownBoard?.id || undefined}
          >
            {board.boardSuggestion.boardEmoji} {board.boardSuggestion.boardTitle}
          </span>
        ))}
        {boards.length === 0 && <Placeholders className="BusinessPreview__line" count={PLACEHOLDER_BOARDS} />}
      </div>
      <div className="BusinessPreview__content">
        <div className="BusinessPreview__toolbar">
          {shownBoard ? (
            <b key={shownBoard.id} className="BusinessPreview__typed">
              {shownBoard.boardSuggestion.boardEmoji} {shownBoard.boardSuggestion.boardTitle}
            </b>
          ) : (
            <span className="BusinessPreview__line" />
          )}
          <span className="BusinessPreview__members">
            <Placeholders className="BusinessPreview__member" count={4} />
          </span>
        </div>
        <div className="BusinessPreview__columns">
          {(sections ?? PLACEHOLDER_COLUMNS).map((section) => (
            <div key={section} className="BusinessPreview__column">
              {sections ? (
                <b className="BusinessPreview__typed">{section}</b>
              ) : (
                <span className="BusinessPreview__line" />
              )}
              <Placeholders className="BusinessPreview__card" count={CARDS_PER_COLUMN} />
            </div>
          ))}
        </div>
      </div>
    </div>
  );
}

/**
 * Returns the spans without a wrapper, so they become direct children of the caller's element and
 * take part in its layout.
 */
function Placeholders({ className, count }: { className: string; count: number }) {
  // biome-ignore lint/suspicious/noArrayIndexKey: the placeholders never move
  return Array.from({ length: count }, (_, index) => <span key={index} className={className} />);
}
