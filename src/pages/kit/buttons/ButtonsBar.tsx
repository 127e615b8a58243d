import type { ComponentProps, ReactNode } from 'react';
import { getButtonLook } from './buttonLook';
import { useDisabledButton } from './useDisabledButton';
import './ButtonsBar.css';

export interface ButtonsBarProps {
  ids: readonly string[];
  disabledIds?: readonly string[] | undefined;
  /** The ID of the button that submits the enclosing form. */
  submitId?: string | undefined;
  /** The ID of the button that is styled as destructive. */
  dangerId?: string | undefined;
  /** Returns the content of a button. */
  renderButton: (id: string) => ReactNode;
  onClick?: ((id: string) => void) | undefined;
}

/**
 * A row of buttons at the bottom of a dialog or card. The primary button is the submit button if there is
 * one, and otherwise the last button.
 */
export function ButtonsBar({
  ids,
  disabledIds = [],
  submitId,
  dangerId,
  renderButton,
  onClick,
}: ButtonsBarProps) {
  const mainId = submitId ?? ids.at(-1);
  return (
    <div className="ButtonsBar u-sticky-buttons">
      {ids.map((id) => (
        <BarButton
          key={id}
          type={id === submitId ? 'submit' : 'button'}
          className={getButtonLook(id === dangerId ? 'danger' : id === mainId ? 'main' : 'quiet')}
          disabled={disabledIds.includes(id)}
          onClick={() => onClick?.(id)}
        >
          {renderButton(id)}
        </BarButton>
      ))}
    </div>
  );
}

function BarButton(props: ComponentProps<'button'>) {
  return <button type="button" {...props} {...useDisabledButton(props)} />;
}
