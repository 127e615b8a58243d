/*
 * Draws an avatar as a picture if there is a URL that hasn't failed, and otherwise as initials on
 * a colour derived from them. The size selects the diameter and font size, which reach the
 * stylesheet through a custom property and an inline style. The outer element carries the
 * accessible name, so the picture inside has an empty `alt`.
 */
import { type CSSProperties, useState } from 'react';
import { getAvatarInitialsColor } from '../../../model/utils/getAvatarInitialsColor';
import { classNames } from '../utils/classNames';
import { getLocalSrcSet } from './getLocalSrcSet';
import { AVATAR_PIXELS, SharingAvatarSize } from './SharingAvatarSize';
import './SharingAvatarContent.css';

/** In smaller avatars, two initials would be illegible. In pixels. */
const MIN_DIAMETER_FOR_TWO_INITIALS = 20;

export interface SharingAvatarContentProps {
  /** The avatar's accessible name. */
  name: string;
  initials: string;
  imageUrl?: string | null | undefined;
  size?: SharingAvatarSize | undefined;
  /** Also shows the name on hover. */
  includeTitle?: boolean | undefined;
  className?: string | undefined;
}

export function SharingAvatarContent({
  name,
  initials,
  imageUrl,
  size = SharingAvatarSize.PANE_BUTTON,
  includeTitle = true,
  className,
}: SharingAvatarContentProps) {
  // Holds the URL that failed rather than a flag, so a different `imageUrl` is tried without a
  // reset.
  const [failedUrl, setFailedUrl] = useState<string>();
  const isPicture = !!imageUrl && imageUrl !== failedUrl;
  // Spreading splits by code point, so a letter that takes two UTF-16 units stays whole.
  const [color, shade] = getAvatarInitialsColor(isPicture ? [] : [...initials]);
  const [diameter, fontSize] = AVATAR_PIXELS[size];
  const style = {
    '--SharingAvatarContent-color': color,
    '--SharingAvatarContent-diameter': `${diameter}px`,
    fontSize,
  } as CSSProperties;
  // Below 20 pixels only the first initial is shown; at exactly 20 both are.
  return (
    <span
      role="img"
      aria-label={name}
      title={includeTitle ? name : undefined}
      className={classNames(
        'SharingAvatarContent',
        'fs-exclude',
        `SharingAvatarContent--${size}`,
        shade === 'light' && 'SharingAvatarContent--lightBackground',
        className,
      )}
      style={style}
    >
      {isPicture ? (
        <img srcSet={getLocalSrcSet(imageUrl)} src={imageUrl} alt="" onError={() => setFailedUrl(imageUrl)} />
      ) : diameter < MIN_DIAMETER_FOR_TWO_INITIALS ? (
        [...initials][0]
      ) : (
        initials
      )}
    </span>
  );
}
