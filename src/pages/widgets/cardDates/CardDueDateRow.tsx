import { X } from 'lucide-react';
import type { ComponentProps, ReactNode } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { IconButton } from '../../kit/buttons/IconButton';
import { classNames } from '../../kit/utils/classNames';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import './CardDueDateRow.css';

interface CardDueDateRowProps {
  /** Names the value for the remove button. */
  label: string;
  /** "field" has a background, and "activeField" is the field that the calendar edits. */
  theme?: 'default' | 'field' | 'activeField' | undefined;
  /** Passed while the row has a value. */
  onRemove?: (() => void) | undefined;
  /** A `CardDueDateButton`. */
  children: ReactNode;
}

/** One value of the card date picker, with a button that removes it. */
export function CardDueDateRow({ label, theme = 'default', onRemove, children }: CardDueDateRowProps) {
  const { formatMessage } = useI18n();
  return (
    <div
      className={classNames(
        'CardDueDateRow',
        `CardDueDateRow--${theme}Theme`,
        onRemove && 'CardDueDateRow--hasValue',
      )}
    >
      {children}
      {onRemove && (
        <IconButton
          size="small"
          aria-label={`${formatMessage('_.buttons.remove')}: ${label}`}
          onClick={() => {
            // The next row moves up under the pointer.
            ignoreDoubleClick();
            onRemove();
          }}
        >
          <X className="u-small-icon" aria-hidden />
        </IconButton>
      )}
    </div>
  );
}

interface CardDueDateButtonProps extends ComponentProps<'button'> {
  icon?: ReactNode;
  isOverdue?: boolean | undefined;
}

export function CardDueDateButton({
  icon,
  isOverdue = false,
  className,
  children,
  ...props
}: CardDueDateButtonProps) {
  return (
    <button
      {...props}
      type="button"
      className={classNames(
        'CardDueDateRow__button',
        isOverdue && 'CardDueDateRow__button--isOverdue',
        className,
      )}
    >
      {icon}
      <span>{children}</span>
    </button>
  );
}
