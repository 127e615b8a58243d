import type { ComponentProps } from 'react';
import { classNames } from '../utils/classNames';
import './SimpleScrollView.css';

/** Scrolls its content; its ref is the scrolling element. */
export function SimpleScrollView({ className, ...rest }: ComponentProps<'div'>) {
  return <div {...rest} className={classNames('SimpleScrollView', className)} />;
}
