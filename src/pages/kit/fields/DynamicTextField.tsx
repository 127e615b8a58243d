import type { ComponentProps } from 'react';
import { classNames } from '../utils/classNames';
import './DynamicTextField.css';

/** An input as wide as its text, or as its placeholder while it is empty. */
export function DynamicTextField({ className, ...inputProps }: ComponentProps<'input'>) {
  return <input type="text" {...inputProps} className={classNames('DynamicTextField', className)} />;
}
