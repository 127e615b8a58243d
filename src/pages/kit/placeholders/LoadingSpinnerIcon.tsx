/*
 * Renders an empty `span` that the stylesheet turns into a spinner, with a label for screen
 * readers.
 */
import { type CSSProperties, useContext } from 'react';
import { I18nFormatsContext } from '../../../i18n/useI18n';
import { classNames } from '../utils/classNames';
import './LoadingSpinnerIcon.css';

interface LoadingSpinnerIconProps {
  className?: string | undefined;
  style?: CSSProperties | undefined;
  /**
   * `default` adds no modifier class.
   */
  size?: 'default' | 'medium' | undefined;
  /**
   * When false, the icon stays in place with its label and loses just the animation class.
   */
  spin?: boolean | undefined;
}

/** Works without an `I18nProvider`, so it can be shown while the translations are loading. */
export function LoadingSpinnerIcon({
  className,
  style,
  size = 'default',
  spin = true,
}: LoadingSpinnerIconProps) {
  // The context is read directly because it may be empty; the label is then the English "Loading".
  const formats = useContext(I18nFormatsContext);
  return (
    <span
      className={classNames(
        'LoadingSpinnerIcon',
        size === 'medium' && 'LoadingSpinnerIcon--sizeMedium',
        spin && 'LoadingSpinnerIcon--spin',
        className,
      )}
      style={style}
      role="img"
      aria-label={formats?.formatMessage('_.text.loading') ?? 'Loading'}
    />
  );
}
