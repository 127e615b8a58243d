/*
 * Gallery examples for the dialogs built on `BackdropModal`. Three show the content of a
 * confirmation as a static card in its normal, loading and disabled states; the other four put a
 * real dialog behind a button. `Confirmation` keeps its own open state because it also needs a ref
 * to its button, while the rest share `Opener`.
 */
import { type ReactNode, useRef, useState } from 'react';
import { BareButton } from '../buttons/BareButton';
import { getButtonLook } from '../buttons/buttonLook';
import { TextField } from '../fields/TextField';
import type { GallerySection } from '../gallery/GallerySection';
import { BackdropCardModal } from './BackdropCardModal';
import { CardModalContent } from './CardModalContent';
import { CardModalContentBody } from './CardModalContentBody';
import { CardModalContentHeader } from './CardModalContentHeader';
import { ConfirmModal } from './ConfirmModal';
import { ConfirmModalContent } from './ConfirmModalContent';
import { NoticeModal } from './NoticeModal';
import { TextFieldDialog } from './TextFieldDialog';

const CONFIRMATION = {
  headerElement: 'Complete this task?',
  mainElement: 'This task has active subtasks. Are you sure you want to mark it as done?',
  declineElement: 'Cancel',
  acceptElement: 'Yes',
};
const noop = () => {};

/**
 * Returns a component, as the gallery expects, with the given state fixed. The plain div borrows
 * the card's class, so the content shows without a backdrop, an animation or a focus change.
 */
const renderCard = (state: { isLoading?: boolean; disabled?: boolean }) => () => (
  <div className="BackdropCardModal">
    <ConfirmModalContent {...CONFIRMATION} {...state} onDecline={noop} onAccept={noop} />
  </div>
);

/**
 * Passes its button as `fromRef`, so the dialog animates out of it. Both answers simply close the
 * dialog.
 */
function Confirmation() {
  const [isOpen, setIsOpen] = useState(false);
  const opener = useRef<HTMLButtonElement>(null);
  const close = () => setIsOpen(false);
  return (
    <>
      <BareButton ref={opener} className={getButtonLook('quiet')} onClick={() => setIsOpen(true)}>
        Ask
      </BareButton>
      <ConfirmModal
        {...CONFIRMATION}
        isVisible={isOpen}
        fromRef={opener}
        onDecline={close}
        onAccept={close}
      />
    </>
  );
}

interface OpenerProps {
  label: string;
  children: (modalProps: { isVisible: boolean; onClose: () => void }) => ReactNode;
}

/**
 * Calls `children` on every render, also while `isVisible` is false. The modal thus stays mounted
 * and can play its leaving animation, which would be lost if it were rendered only while open.
 */
function Opener({ label, children }: OpenerProps) {
  const [isVisible, setIsVisible] = useState(false);
  return (
    <>
      <BareButton className={getButtonLook('quiet')} onClick={() => setIsVisible(true)}>
        {label}
      </BareButton>
      {children({ isVisible, onClose: () => setIsVisible(false) })}
    </>
  );
}

const Form = () => (
  <Opener label="Open a form">
    {(modalProps) => (
      <BackdropCardModal {...modalProps}>
        <CardModalContent>
          <CardModalContentHeader>Rename the list</CardModalContentHeader>
          <CardModalContentBody>
            <TextField name="title" placeholder="Title" defaultValue="Household" autoFocus />
          </CardModalContentBody>
        </CardModalContent>
      </BackdropCardModal>
    )}
  </Opener>
);

const Notice = () => (
  <Opener label="Show a notice">
    {(modalProps) => (
      <NoticeModal
        {...modalProps}
        headerElement="Not saved"
        mainElement="A tag of this name exists."
        acceptElement="OK"
      />
    )}
  </Opener>
);

/**
 * Submitting only closes the dialog; the entered name is discarded.
 */
const TextPrompt = () => (
  <Opener label="Ask for a name">
    {(modalProps) => (
      <TextFieldDialog
        {...modalProps}
        title="New list"
        label="Name"
        submitElement="Create"
        onSubmit={modalProps.onClose}
      />
    )}
  </Opener>
);

/**
 * The keys name the examples, and each value is a component without required props.
 */
export default {
  title: 'BackdropModal',
  examples: {
    confirmation: renderCard({}),
    loading: renderCard({ isLoading: true }),
    disabled: renderCard({ disabled: true }),
    'opened confirmation': Confirmation,
    'opened form': Form,
    'opened notice': Notice,
    'opened text prompt': TextPrompt,
  },
} satisfies GallerySection;
