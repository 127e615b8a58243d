import type { ComponentProps } from 'react';
import { classNames } from '../utils/classNames';
import './SimpleScrollView.css';

/** A plain vertical scroll container. Unlike `ScrollView`, its ref is the DOM element. */
export function SimpleScrollView({ className, ...rest }: ComponentProps<'div'>) {
  return <div {...rest} className={classNames('SimpleScrollView', className)} />;
}
