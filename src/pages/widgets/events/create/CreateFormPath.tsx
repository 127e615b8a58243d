/*
 * Turns the breadcrumbs of a new item into one button. The picker belongs to the caller, which can
 * use `ref` to place it at the button.
 */
import type { Ref } from 'react';
import { BareButton } from '../../../kit/buttons/BareButton';
import { PaneBreadcrumbs, type PaneBreadcrumbsProps } from '../../paneFields/PaneBreadcrumbs';
import './CreateForm.css';

interface CreateFormPathProps extends Pick<PaneBreadcrumbsProps, 'icon' | 'text'> {
  ref: Ref<HTMLButtonElement>;
  disabled: boolean;
  onClick: () => void;
}

/** Shows where the new item will be, and opens a picker to change that. */
export function CreateFormPath({ ref, icon, text, disabled, onClick }: CreateFormPathProps) {
  // The breadcrumbs get no link, since HTML does not allow a link inside a button.
  return (
    <BareButton
      ref={ref}
      className="CreateForm__path"
      disabled={disabled}
      aria-haspopup="dialog"
      onClick={onClick}
    >
      <PaneBreadcrumbs icon={icon} text={text} link={undefined} />
    </BareButton>
  );
}
