/*
 * Embeds a Dropbox file with the script that `loadDropbox` supplies. Once the container is
 * mounted, an effect loads the script and embeds the link in it. If either step fails, the error
 * is logged and the caller's fallback replaces the container.
 */
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { logError } from '../../../base/logError';
import { loadDropbox } from '../../data/outsideFiles/loadDropbox';
import './DocumentView.css';

interface DropboxViewProps {
  url: string;
  /** Shown if Dropbox can't be reached. */
  fallback: ReactNode;
}

/** Dropbox refuses to be framed directly. Only its own script can embed a file. */
export function DropboxView({ url, fallback }: DropboxViewProps) {
  const container = useRef<HTMLDivElement>(null);
  const [hasFailed, setHasFailed] = useState(false);
  useEffect(() => {
    let unembed: (() => void) | undefined;
    let isUnmounted = false;
    const embed = async () => {
      const dropbox = await loadDropbox();
      // The script may arrive after the view has gone or `url` has changed. The cleanup has
      // already run by then, so nothing would remove an embed made here.
      if (isUnmounted || !container.current) return;
      const handle = dropbox.embed({ link: url, file: { zoom: 'best' } }, container.current);
      unembed = () => dropbox.unembed(handle);
    };
    embed().catch((error) => {
      logError(error, 'DropboxView', 'debug');
      setHasFailed(true);
    });
    return () => {
      isUnmounted = true;
      unembed?.();
    };
  }, [url]);
  return hasFailed ? fallback : <div ref={container} className="DocumentView" />;
}
