import { classNames } from '../../kit/utils/classNames';
import { FileStatus } from './FileStatus';
import { useFileText } from './useFileText';
import './DocumentView.css';

interface DocumentViewProps {
  kind: 'html' | 'pdf';
  name: string;
  url: string;
  isThumbnail?: boolean;
}

export function DocumentView({ kind, name, url, isThumbnail = false }: DocumentViewProps) {
  const className = classNames('DocumentView', isThumbnail && 'DocumentView--isThumbnail');
  if (kind === 'html') return <WebPage className={className} name={name} url={url} />;
  // Chromium doesn't render PDFs in a sandboxed iframe.
  return (
    <iframe
      className={className}
      title={name}
      loading="lazy"
      src={isThumbnail ? `${url}#toolbar=0&view=FitH` : url}
    />
  );
}

/**
 * The service serves HTML files only as downloads, so the file is fetched and rendered in a sandbox that
 * blocks scripts, forms and access to our origin.
 */
function WebPage({ className, name, url }: { className: string; name: string; url: string }) {
  const text = useFileText(url);
  if (typeof text !== 'string') return <FileStatus hasFailed={text === null} />;
  return <iframe className={className} title={name} sandbox="" srcDoc={text} />;
}
