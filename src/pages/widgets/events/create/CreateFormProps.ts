import type { ReactNode, Ref } from 'react';
import type { ClosableFormHandle } from '../../../kit/modals/DiscardConfirmation';

/** What the create dialog passes to each of its forms. The title and notes outlive a switch between forms. */
export interface CreateFormProps {
  ref?: Ref<ClosableFormHandle> | undefined;
  summary: string;
  onSummaryChange: (text: string) => void;
  description: string;
  onDescriptionChange: (text: string) => void;
  /** Wraps the part of the form below the title. */
  renderContent: (content: ReactNode) => ReactNode;
  /** Closes the dialog. */
  onClose: () => void;
  disabled?: boolean | undefined;
}
