import type { ComponentProps, SyntheticEvent } from 'react';

/**
 * While one of the browser's controls has the focus, the page receives no keys, so Escape couldn't close the dialog
 * around the player. After a click, the player itself takes the focus, which the keyboard also operates.
 */
function takeFocus({ currentTarget }: SyntheticEvent<HTMLMediaElement>): void {
  const isClicked = document.activeElement === currentTarget && currentTarget.matches(':hover');
  if (isClicked) currentTarget.focus();
}

interface MediaPlayerProps
  extends Pick<ComponentProps<'audio'>, 'className' | 'src' | 'preload' | 'onError'> {
  kind: 'audio' | 'video';
}

/** Plays a recording or film, with the browser's controls. */
export function MediaPlayer({ kind: Player, ...props }: MediaPlayerProps) {
  return (
    <Player
      {...props}
      controls
      onPlay={takeFocus}
      onPause={takeFocus}
      onSeeked={takeFocus}
      onVolumeChange={takeFocus}
    />
  );
}
