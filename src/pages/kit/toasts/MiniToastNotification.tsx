/*
 * Draws one toast and reports the ID of a clicked button to the caller. The outer component gives
 * the click handler a stable identity, and the memoized inner one renders again only if the theme,
 * message, action IDs or `disabled` change. The IDs are compared by reference, so a new array with
 * the same IDs also renders again.
 */
import { memo, type ReactNode } from 'react';
import { useStableCallback } from '../hooks/useStableCallback';
import { classNames } from '../utils/classNames';
import type { MiniToastNotificationSpec } from './MiniToastNotificationSpec';
import './MiniToastNotification.css';

/**
 * The lookup by theme needs an entry for each theme, so a new theme must be added here too.
 */
const THEME_CLASSNAMES = {
  DEFAULT: 'MiniToastNotification--defaultTheme',
  ACTION: 'MiniToastNotification--actionTheme',
  ERROR: 'MiniToastNotification--errorTheme',
} as const;

export interface MiniToastNotificationProps
  extends Pick<
    MiniToastNotificationSpec,
    'theme' | 'message' | 'actionsId' | 'renderButton' | 'onActionClick'
  > {
  /**
   * Applies to all buttons of the toast.
   */
  disabled?: boolean | undefined;
}

/** One toast: a line of text and its action buttons. */
export function MiniToastNotification({ onActionClick, ...props }: MiniToastNotificationProps) {
  // The comparison below skips `onActionClick` as well, so a handler passed on directly would
  // remain the one from the last render that wasn't skipped.
  return <MemoizedToast {...props} onActionClick={useStableCallback(onActionClick)} />;
}

/** The comparison ignores `renderButton`, because callers create a new function on every render. */
const MemoizedToast = memo(
  ({
    theme,
    message,
    actionsId,
    renderButton,
    onActionClick,
    disabled,
  }: MiniToastNotificationProps): ReactNode => (
    <article
      className={classNames(
        'MiniToastNotification',
        THEME_CLASSNAMES[theme],
        actionsId.length === 0 && 'MiniToastNotification--noAction',
      )}
    >
      <span className="MiniToastNotification__message">{message}</span>
      {actionsId.map((actionId) => (
        <button key={actionId} type="button" disabled={disabled} onClick={() => onActionClick(actionId)}>
          {renderButton(actionId)}
        </button>
      ))}
    </article>
  ),
  (last, next) =>
    last.disabled === next.disabled &&
    last.message === next.message &&
    last.theme === next.theme &&
    last.actionsId === next.actionsId,
);
