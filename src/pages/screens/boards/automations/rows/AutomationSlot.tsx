import type { MouseEvent, ReactNode } from 'react';
import { BareButton } from '../../../../kit/buttons/BareButton';
import { classNames } from '../../../../kit/utils/classNames';
import './AutomationSlot.css';

interface AutomationSlotProps {
  onClick: (event: MouseEvent) => void;
  isOpen?: boolean | undefined;
  disabled?: boolean | undefined;
  /** The accessible name of an empty slot. */
  'aria-label'?: string | undefined;
  /** Without children, the slot is an empty line to fill in. */
  children?: ReactNode;
}

/** An underlined part of a sentence that opens a menu. */
export function AutomationSlot({ onClick, isOpen, children, ...buttonProps }: AutomationSlotProps) {
  return (
    <BareButton
      {...buttonProps}
      className={classNames('AutomationSlot', children === undefined && 'AutomationSlot--empty')}
      aria-expanded={isOpen}
      onClickNative={onClick}
    >
      {children}
    </BareButton>
  );
}
