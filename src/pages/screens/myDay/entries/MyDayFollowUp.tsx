import { type ReactNode, useId } from 'react';
import './MyDayFollowUp.css';

interface MyDayFollowUpProps {
  caption: ReactNode;
  question: ReactNode;
  /** The buttons. One of them has `data-row-focus`. */
  children: ReactNode;
  onButtonsHover?: ((isHovered: boolean) => void) | undefined;
}

/** Asks what else to do with a card whose entry has just been checked. */
export function MyDayFollowUp({ caption, question, children, onButtonsHover }: MyDayFollowUpProps) {
  const questionId = useId();
  return (
    <fieldset className="MyDayFollowUp" aria-labelledby={questionId}>
      <div className="MyDayFollowUp__text" data-private="lipsum">
        <div className="MyDayFollowUp__caption">{caption}</div>
        <div id={questionId} className="MyDayFollowUp__question">
          {question}
        </div>
      </div>
      <div
        className="MyDayFollowUp__buttons"
        onPointerEnter={() => onButtonsHover?.(true)}
        onPointerLeave={() => onButtonsHover?.(false)}
      >
        {children}
      </div>
    </fieldset>
  );
}
