import { type ElementType, Fragment } from 'react';
import type { MessageId } from './MessageId';
import { type RichMessageValues, useI18n } from './useI18n';

interface FormattedMessageProps {
  id: MessageId;
  values?: RichMessageValues;
  /** The element to wrap the text in. By default there is no wrapper. */
  tagName?: ElementType;
}

export function FormattedMessage({ id, values = {}, tagName: Tag = Fragment }: FormattedMessageProps) {
  const { formatMessage } = useI18n();
  return <Tag>{formatMessage(id, values)}</Tag>;
}
