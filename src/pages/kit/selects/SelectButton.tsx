import { ChevronDown } from 'lucide-react';
import type { ComponentProps, ReactNode } from 'react';
import { classNames } from '../utils/classNames';
import './SelectButton.css';

export interface SelectButtonProps extends Omit<ComponentProps<'button'>, 'value'> {
  /** The visible text, also used as the `title` attribute. */
  value?: string | undefined;
  /** Shown instead of `value`. */
  children?: ReactNode;
  theme?: 'default' | 'modern' | 'inputLike' | undefined;
  size?: 'default' | 'medium' | undefined;
  /** Set while the picker that the button opens is open. */
  active?: boolean | undefined;
  withTitle?: boolean | undefined;
  /** Renders plain text instead of a button. */
  readonly?: boolean | undefined;
}

/** A button styled like a select, for opening a custom picker. For a plain list of options, use `Select`. */
export function SelectButton({
  value,
  children = value,
  theme = 'default',
  size = 'default',
  active = false,
  withTitle = true,
  readonly = false,
  className,
  ...buttonProps
}: SelectButtonProps) {
  const classes = classNames(
    'SelectButton',
    theme === 'modern' && 'SelectButton--modernTheme',
    theme === 'inputLike' && 'SelectButton--inputLikeTheme',
    size === 'medium' && 'SelectButton--mediumSize',
    className,
  );
  const title = withTitle ? value : undefined;
  if (readonly) {
    return (
      <span className={`${classes} SelectButton--isReadonly`} title={title}>
        {value}
      </span>
    );
  }
  return (
    <button
      type="button"
      {...buttonProps}
      className={classNames(classes, active && 'SelectButton--isActive')}
      title={title}
    >
      <span className="SelectButton__content">{children}</span>
      {theme === 'modern' && <ChevronDown className="u-small-icon" />}
    </button>
  );
}

export { SelectButton as SelectButton_ };
