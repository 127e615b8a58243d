/*
 * Lists the gallery examples for confirmation and form dialogs. Three of them draw the
 * confirmation content directly on the page, while `Question` and `Form` each hold an open flag
 * and show a modal after a click on their button. `QUESTION` gives the static and the opened
 * confirmation the same texts.
 */
import { useRef, useState } from 'react';
import { TextField } from '../fields/TextField';
import type { GallerySection } from '../gallery/GallerySection';
import { BareButton } from '../hooks/BareButton';
import { getButtonLook } from '../menus/buttonLook';
import { BackdropCardModal } from './BackdropCardModal';
import { CardModalContent } from './CardModalContent';
import { CardModalContentBody } from './CardModalContentBody';
import { CardModalContentHeader } from './CardModalContentHeader';
import { ConfirmModal } from './ConfirmModal';
import { ConfirmModalContent } from './ConfirmModalContent';

const QUESTION = {
  headerElement: 'Complete this task?',
  mainElement: 'This task has active subtasks. Are you sure you want to mark it as done?',
  declineElement: 'Cancel',
  acceptElement: 'Yes',
};
/**
 * Does nothing, so the static cards stay unchanged whichever button is pressed.
 */
const answer = () => {};

/**
 * Returns a component instead of an element, because `examples` takes components. The div carries
 * the modal's class itself, since no modal surrounds the content here.
 */
const renderCard = (state: { isLoading?: boolean; disabled?: boolean }) => () => (
  <div className="BackdropCardModal">
    <ConfirmModalContent {...QUESTION} {...state} onDecline={answer} onAccept={answer} />
  </div>
);

function Question() {
  const [isOpen, setIsOpen] = useState(false);
  const opener = useRef<HTMLButtonElement>(null);
  // Declining and accepting share this function, so the example closes either way and keeps no
  // answer.
  const close = () => setIsOpen(false);
  return (
    <>
      <BareButton ref={opener} className={getButtonLook('quiet')} onClick={() => setIsOpen(true)}>
        Ask
      </BareButton>
      <ConfirmModal {...QUESTION} isVisible={isOpen} fromRef={opener} onDecline={close} onAccept={close} />
    </>
  );
}

/**
 * The text field is uncontrolled: `defaultValue` only sets its initial text, and what is typed
 * never reaches this component's state.
 */
function Form() {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <BareButton className={getButtonLook('quiet')} onClick={() => setIsOpen(true)}>
        Open a form
      </BareButton>
      <BackdropCardModal isVisible={isOpen} onClose={() => setIsOpen(false)}>
        <CardModalContent>
          <CardModalContentHeader>Rename the list</CardModalContentHeader>
          <CardModalContentBody>
            <TextField name="title" placeholder="Title" defaultValue="Household" autoFocus />
          </CardModalContentBody>
        </CardModalContent>
      </BackdropCardModal>
    </>
  );
}

export default {
  title: 'BackdropModal',
  examples: {
    question: renderCard({}),
    loading: renderCard({ isLoading: true }),
    disabled: renderCard({ disabled: true }),
    'opened question': Question,
    'opened form': Form,
  },
} satisfies GallerySection;
