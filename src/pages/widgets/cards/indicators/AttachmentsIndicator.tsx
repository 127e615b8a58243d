import { Paperclip } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useAttachmentUploads } from '../../../data/uploads/AttachmentsContext';
import { classNames } from '../../../kit/utils/classNames';
import { CardIndicator } from './CardIndicator';
import './AttachmentsIndicator.css';

/** The icon fades in during one half cycle and out during the next. Must match the stylesheet. */
const HALF_CYCLE_MS = 1000;
const CYCLE_MS = 2 * HALF_CYCLE_MS;

export function AttachmentsIndicator({ isPulsing = false }: { isPulsing?: boolean }) {
  const { formatMessage } = useI18n();
  return (
    <CardIndicator>
      <Paperclip
        className={classNames('u-small-icon', isPulsing && 'AttachmentsIndicator--isPulsing')}
        role="img"
        aria-label={formatMessage('_.attachments')}
        aria-busy={isPulsing || undefined}
      />
    </CardIndicator>
  );
}

/**
 * Also shows while a file is being uploaded to the card. This is a component of its own so that the progress
 * of an upload doesn't re-render the other indicators of every card.
 */
export function UploadingAttachmentsIndicator({ cardId, count }: { cardId: string; count: number }) {
  const { attachmentsUploadStates } = useAttachmentUploads();
  const isUploading = [...attachmentsUploadStates.values()].some(
    ({ taskId, error }) => taskId === cardId && !error,
  );
  const isPulsing = usePulse(isUploading);
  return (count > 0 || isPulsing) && <AttachmentsIndicator isPulsing={isPulsing} />;
}

/** Stays true after the upload until the icon is fully visible, so that the pulse doesn't end with a jump. */
function usePulse(isUploading: boolean): boolean {
  const [isPulsing, setIsPulsing] = useState(isUploading);
  if (isUploading && !isPulsing) setIsPulsing(true);
  const startTime = useRef(0);
  useEffect(() => {
    if (isPulsing) startTime.current = Date.now();
  }, [isPulsing]);
  useEffect(() => {
    if (isUploading || !isPulsing) return;
    const sinceFullyVisible = (Date.now() - startTime.current + HALF_CYCLE_MS) % CYCLE_MS;
    const timer = setTimeout(() => setIsPulsing(false), CYCLE_MS - sinceFullyVisible);
    return () => clearTimeout(timer);
  }, [isUploading, isPulsing]);
  return isPulsing;
}
