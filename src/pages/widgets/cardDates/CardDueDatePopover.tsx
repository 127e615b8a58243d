import { useRef } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import type { ElementRef } from '../../kit/overlays/useOutSideEvent';
import { PickerPopover } from '../../kit/tooltips/PickerPopover';
import { CardDueDate, type CardDueDateHandle, type CardDueDateProps } from './CardDueDate';

/** The picker is aligned at its top, so that the calendar stays in place when rows are added below it. */
const FALLBACK_PLACEMENTS = ['left-start'] as const;

interface CardDueDatePopoverProps extends Omit<CardDueDateProps, 'ref' | 'boardId'> {
  from: ElementRef;
  isVisible: boolean;
  onClose: () => void;
}

/** The card date picker next to a button. */
export function CardDueDatePopover({ from, isVisible, onClose, ...pickerProps }: CardDueDatePopoverProps) {
  const { formatMessage } = useI18n();
  const section = useSyncQueryModelById('section', pickerProps.defaultSectionId ?? null);
  const picker = useRef<CardDueDateHandle>(null);
  const close = () => {
    picker.current?.destroy();
    onClose();
  };
  return (
    <PickerPopover
      from={from}
      isVisible={isVisible}
      position="right-start"
      fallbackPlacements={FALLBACK_PLACEMENTS}
      label={formatMessage('_.tasks.dueDate')}
      onClose={close}
    >
      <CardDueDate {...pickerProps} ref={picker} boardId={section?.boardId} />
    </PickerPopover>
  );
}
