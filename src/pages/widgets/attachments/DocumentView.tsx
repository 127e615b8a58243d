import { classNames } from '../../kit/utils/classNames';
import { FileStatus } from './FileStatus';
import { useFileText } from './useFileText';
import { usePdfUrl } from './usePdfUrl';
import './DocumentView.css';

interface DocumentViewProps {
  kind: 'html' | 'pdf';
  name: string;
  url: string;
  isThumbnail?: boolean;
}

interface FrameProps {
  className: string;
  name: string;
  url: string;
}

export function DocumentView({ kind, name, url, isThumbnail = false }: DocumentViewProps) {
  const className = classNames('DocumentView', isThumbnail && 'DocumentView--isThumbnail');
  if (kind === 'html') return <WebPage className={className} name={name} url={url} />;
  return <Pdf className={className} name={name} url={url} isThumbnail={isThumbnail} />;
}

/** Chromium doesn't render PDFs in a sandboxed iframe, so this one must never get any other content. */
function Pdf({ className, name, url, isThumbnail }: FrameProps & { isThumbnail: boolean }) {
  const pdfUrl = usePdfUrl(url, isThumbnail ? undefined : name);
  if (typeof pdfUrl !== 'string') return <FileStatus hasFailed={pdfUrl === null} />;
  const fragment = isThumbnail ? '#toolbar=0&view=FitH' : '';
  return <iframe className={className} title={name} loading="lazy" src={pdfUrl + fragment} />;
}

/**
 * The service serves HTML files only as downloads, so the file is fetched and rendered in a sandbox that
 * blocks scripts, forms and access to our origin.
 */
function WebPage({ className, name, url }: FrameProps) {
  const text = useFileText(url);
  if (typeof text !== 'string') return <FileStatus hasFailed={text === null} />;
  return <iframe className={className} title={name} sandbox="" srcDoc={text} />;
}
