import type { ReactNode } from 'react';
import { getButtonLook } from './buttonLook';
import './ButtonsBar.css';

export interface ButtonsBarProps {
  ids: readonly string[];
  disabledIds?: readonly string[] | undefined;
  /** The button that submits the form around. */
  submitId?: string | undefined;
  /** The button that deletes. */
  dangerId?: string | undefined;
  /** The content of a button. */
  renderButton: (id: string) => ReactNode;
  onClick?: ((id: string) => void) | undefined;
}

/** A row of buttons at the end of a dialog or card. The main one is the one that submits, else the last. */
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
    <div className="ButtonsBar">
      {ids.map((id) => (
        <button
          key={id}
          type={id === submitId ? 'submit' : 'button'}
          className={getButtonLook(id === dangerId ? 'danger' : id === mainId ? 'main' : 'quiet')}
          disabled={disabledIds.includes(id)}
          onClick={() => onClick?.(id)}
        >
          {renderButton(id)}
        </button>
      ))}
    </div>
  );
}
