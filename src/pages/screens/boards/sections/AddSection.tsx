/*
 * Switches between a trigger button and a small form at the end of a board. Submitting creates the
 * section, empties the field and leaves the form open, while cancelling, or leaving the form
 * without a name, closes it. A name still in the open form is also handed to `useSubmitOnLeave`,
 * so both paths end in the same `addSection`.
 */
import { Plus } from 'lucide-react';
import { type FocusEvent, memo, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useSubmitOnLeave } from '../../../data/store/useSubmitOnLeave';
import { ButtonRounded } from '../../../kit/buttons/ButtonRounded';
import { TOUR_SELECTORS } from '../../../widgets/onboardingTour/TOUR_SELECTORS';
import { useTourProgress } from '../../../widgets/onboardingTour/useTourProgress';
import { SectionTitle } from './SectionTitle';
import { useAddSection } from './useAddSection';
import './AddSection.css';

interface AddSectionProps {
  boardId: string;
  /** Starts with the field open and focused. */
  autoFocus: boolean;
}

/** The last column of a board. It stays open after adding a section, ready for the next name. */
export const AddSection = memo(function AddSection({ boardId, autoFocus }: AddSectionProps) {
  const analytics = useAnalytics();
  const addSection = useAddSection(boardId);
  const tour = useTourProgress();
  const [isOpen, setIsOpen] = useState(autoFocus);
  const [name, setName] = useState('');
  const root = useRef<HTMLDivElement>(null);
  const input = useRef<HTMLInputElement>(null);
  const trigger = useRef<HTMLButtonElement>(null);
  // '  To do ' becomes 'To do', and '   ' becomes '', which counts as no name in every check
  // below.
  const trimmedName = name.trim();

  const reveal = () => root.current?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  const submit = () => {
    if (!trimmedName) return;
    analytics?.track('added_section');
    // Renders the new section and the emptied field at once, so that the scrolling below measures
    // the final layout.
    flushSync(() => {
      tour.onSectionAdded(addSection(trimmedName));
      setName('');
    });
    // The browser would scroll just the input into view. `reveal` brings in the whole form, and it
    // is called directly because Enter leaves the focus where it was, so `onFocus` doesn't fire.
    input.current?.focus({ preventScroll: true });
    reveal();
  };
  const setRejected = useSubmitOnLeave(() => {
    if (!isOpen || !trimmedName) return;
    addSection(trimmedName);
    setName('');
  });
  const cancel = () => {
    // The text stays in `name`, so the form shows it again when reopened. It counts as rejected
    // until the next edit.
    setRejected(true);
    // The trigger mounts when the form closes. Without the synchronous render its ref would still
    // be null and the focus would be lost.
    flushSync(() => setIsOpen(false));
    trigger.current?.focus();
  };
  const closeIfEmpty = ({ currentTarget, relatedTarget }: FocusEvent) => {
    // Moving from the field to a button inside the form keeps it open. `relatedTarget` is null
    // when nothing else gets the focus, and `contains(null)` is false, so an empty form closes
    // then too.
    if (!trimmedName && !currentTarget.contains(relatedTarget)) setIsOpen(false);
  };

  return (
    <div ref={root} className="AddSection" data-tour={TOUR_SELECTORS.BoardSection}>
      {isOpen ? (
        // biome-ignore lint/a11y/noStaticElementInteractions: the handlers only observe the focus.
        <div className="AddSection__form" onFocus={reveal} onBlur={closeIfEmpty}>
          <div className="AddSection__title">
            <SectionTitle
              ref={input}
              autoFocus
              value={name}
              setValue={(next) => {
                setRejected(false);
                setName(next);
              }}
              onDone={(key) => (key === 'Enter' ? submit() : cancel())}
            />
          </div>
          <ButtonRounded theme="flat" size="small" onClick={cancel}>
            <FormattedMessage id="_.buttons.cancel" />
          </ButtonRounded>
          <ButtonRounded size="small" disabled={!trimmedName} onClick={submit}>
            <FormattedMessage id="_.buttons.add" />
          </ButtonRounded>
        </div>
      ) : (
        <button ref={trigger} type="button" className="AddSection__trigger" onClick={() => setIsOpen(true)}>
          <Plus aria-hidden />
          <FormattedMessage id="AddSection.title" />
        </button>
      )}
    </div>
  );
});
