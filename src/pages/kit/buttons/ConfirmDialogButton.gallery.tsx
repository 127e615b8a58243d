/*
 * Gallery examples of `ConfirmDialogButton`. Most are plain functions that return one fixed state,
 * while the two that need hooks are components of their own, declared first.
 */
import { useRef, useState } from 'react';
import type { GallerySection } from '../gallery/GallerySection';
import { ConfirmDialogButton } from './ConfirmDialogButton';

/**
 * A component, because the ref needs a hook. The ref is handed to the button through `chevronRef`.
 */
function WithChevron() {
  const chevron = useRef<HTMLButtonElement>(null);
  return <ConfirmDialogButton chevronRef={chevron}>Use this template</ConfirmDialogButton>;
}

/**
 * Plays a whole save in response to a click: from rest to loading, then to success and back to
 * rest.
 */
function Saving() {
  const [step, setStep] = useState<'rest' | 'loading' | 'done'>('rest');
  const save = () => {
    setStep('loading');
    setTimeout(() => setStep('done'), 1200);
    // Both timers start at the click, so loading lasts 1200 ms and success the remaining 1800 ms.
    setTimeout(() => setStep('rest'), 3000);
  };
  return (
    <ConfirmDialogButton
      theme={step === 'done' ? 'success' : 'primary'}
      loading={step === 'loading'}
      onClick={save}
    >
      Try me
    </ConfirmDialogButton>
  );
}

export default {
  title: 'ConfirmDialogButton',
  examples: {
    default: () => <ConfirmDialogButton>Cancel</ConfirmDialogButton>,
    primary: () => <ConfirmDialogButton theme="primary">Yes</ConfirmDialogButton>,
    danger: () => <ConfirmDialogButton theme="danger">Delete</ConfirmDialogButton>,
    light: () => <ConfirmDialogButton theme="light">Skip</ConfirmDialogButton>,
    success: () => <ConfirmDialogButton theme="success">Saved</ConfirmDialogButton>,
    loading: () => (
      <ConfirmDialogButton theme="primary" loading>
        Save changes
      </ConfirmDialogButton>
    ),
    disabled: () => (
      <ConfirmDialogButton theme="primary" disabled>
        Yes
      </ConfirmDialogButton>
    ),
    small: () => <ConfirmDialogButton size="small">Cancel</ConfirmDialogButton>,
    large: () => (
      <ConfirmDialogButton theme="primary" size="large">
        Continue
      </ConfirmDialogButton>
    ),
    'with a menu': WithChevron,
    saving: Saving,
  },
} satisfies GallerySection;
