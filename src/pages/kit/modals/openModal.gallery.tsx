import { useState } from 'react';
import { BareButton } from '../buttons/BareButton';
import { getButtonLook } from '../buttons/buttonLook';
import type { GallerySection } from '../gallery/GallerySection';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../keys/closeModalShortcut';
import { KeyboardShortcutsGlobal } from '../keys/KeyboardShortcutsGlobal';
import { useKeyboardShortcut } from '../keys/useKeyboardShortcut';
import { Backdrop } from '../overlays/Backdrop';
import { ConfirmModal } from './ConfirmModal';
import { type ModalProps, openModal } from './openModal';

function DeleteModal({ isVisible, onClose }: ModalProps<boolean>) {
  return (
    <ConfirmModal
      isVisible={isVisible}
      headerElement="Delete this board?"
      mainElement="It is gone for everyone."
      onAccept={() => onClose(true)}
      onDecline={() => onClose(false)}
    />
  );
}

function AwaitedResult() {
  const [result, setResult] = useState<boolean>();
  return (
    <>
      <BareButton
        className={getButtonLook('quiet')}
        onClick={() => void openModal(DeleteModal).then(setResult)}
      >
        Ask
      </BareButton>{' '}
      {result !== undefined && String(result)}
    </>
  );
}

function BackdropExample(props: { blurred?: boolean }) {
  const [isVisible, setIsVisible] = useState(false);
  const close = () => setIsVisible(false);
  const shortcuts = [useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, close)];
  return (
    <>
      <BareButton className={getButtonLook('quiet')} onClick={() => setIsVisible(true)}>
        Cover the page
      </BareButton>
      <Backdrop {...props} isVisible={isVisible} onClick={close} />
      {isVisible && <KeyboardShortcutsGlobal shortcuts={shortcuts} />}
    </>
  );
}

export default {
  title: 'openModal',
  examples: {
    'awaited result': AwaitedResult,
    'backdrop alone': () => <BackdropExample />,
    'blurred backdrop': () => <BackdropExample blurred />,
  },
} satisfies GallerySection;
