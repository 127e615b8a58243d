/*
 * Builds a `CardMenuSectionItem` that ends in a fixed icon.
 */
import type { Ref } from 'react';
import { AccessoryNextIcon } from '../../icons/AccessoryNextIcon';
import { CardMenuSectionItem, type CardMenuSectionItemProps } from './CardMenuSectionItem';

/**
 * `accessory` is left out because the icon takes its place, and `ref` replaces `forwardedRef`.
 */
interface CardMenuSectionNavItemProps extends Omit<CardMenuSectionItemProps, 'accessory' | 'forwardedRef'> {
  ref?: Ref<HTMLElement> | undefined;
}

/** A row with a chevron that opens another page. */
export function CardMenuSectionNavItem({ ref, ...itemProps }: CardMenuSectionNavItemProps) {
  return <CardMenuSectionItem {...itemProps} forwardedRef={ref} accessory={<AccessoryNextIcon />} />;
}
