import { classNames } from '../../kit/utils/classNames';
import { FileStatus } from './FileStatus';
import { useFileText } from './useFileText';
import './TextView.css';

const TRUNCATED_LENGTH = 500;

/** `truncate` shows only the start of the text, in a very small font. */
export function TextView({ url, truncate = false }: { url: string; truncate?: boolean }) {
  const text = useFileText(url);
  if (typeof text !== 'string') return <FileStatus hasFailed={text === null} />;
  return (
    <pre
      className={classNames('TextView', truncate && 'TextView--isTruncated')}
      dir="auto"
      data-private="lipsum"
    >
      {truncate ? text.slice(0, TRUNCATED_LENGTH) : text}
    </pre>
  );
}
