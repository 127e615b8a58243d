/*
 * Gives the questions a common form: a section named by its heading, and a group of toggle buttons
 * for the answers. The selection stays with the caller, which passes isSelected and reacts to
 * onClick, so the same buttons serve single and multiple choice.
 */
import { type ReactNode, useId, useRef } from 'react';
import { BareButton } from '../../../kit/buttons/BareButton';
import { useAutoFocus } from '../../../kit/fields/useAutoFocus';
import './BusinessStepFrame.css';

interface BusinessStepFrameProps {
  title: ReactNode;
  subtitle?: ReactNode;
  children: ReactNode;
}

/** The heading and content of one question. */
export function BusinessStepFrame({ title, subtitle, children }: BusinessStepFrameProps) {
  const titleId = useId();
  return (
    <section className="BusinessStepFrame" aria-labelledby={titleId}>
      <h1 id={titleId}>{title}</h1>
      {subtitle && <p className="BusinessStepFrame__subtitle">{subtitle}</p>}
      {children}
    </section>
  );
}

interface BusinessOption {
  /**
   * Used as the React key, so it has to differ within one list.
   */
  readonly id: string;
  readonly label: ReactNode;
  readonly isSelected: boolean;
  readonly onClick: () => void;
}

/** The options of one question, as buttons. */
export function BusinessOptions({ options }: { options: readonly BusinessOption[] }) {
  const group = useRef<HTMLDivElement>(null);
  // The ref points at the group and not at a button. A div can take the focus only because of its
  // tabIndex.
  useAutoFocus(group, true);
  return (
    // biome-ignore lint/a11y/useSemanticElements: these are buttons, not the fields of a form
    <div ref={group} className="BusinessStepFrame__options" role="group" tabIndex={-1}>
      {options.map(({ id, label, isSelected, onClick }) => (
        <BareButton
          key={id}
          className="BusinessStepFrame__option"
          aria-pressed={isSelected}
          onClick={() => onClick()}
        >
          {label}
        </BareButton>
      ))}
    </div>
  );
}
