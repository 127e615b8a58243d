import { useEffect, useRef } from 'react';
import { useLatest } from '../../kit/hooks/useLatest';
import { LoadingSpinnerIcon } from '../../kit/placeholders/LoadingSpinnerIcon';
import './LoadMoreSpinner.css';

/** Stands at the end of a paged list, and requests the next page whenever it is visible and none is loading. */
export function LoadMoreSpinner({ isLoading, onLoad }: { isLoading: boolean; onLoad: () => void }) {
  const element = useRef<HTMLDivElement>(null);
  const latestOnLoad = useLatest(onLoad);
  useEffect(() => {
    if (isLoading || !element.current) return;
    // A new observer reports the current state, so a page that doesn't fill the list is followed by the next.
    const observer = new IntersectionObserver((entries) => {
      if (entries.at(-1)?.isIntersecting) latestOnLoad.current();
    });
    observer.observe(element.current);
    return () => observer.disconnect();
  }, [isLoading, latestOnLoad]);
  return (
    <div ref={element} className="LoadMoreSpinner">
      <LoadingSpinnerIcon />
    </div>
  );
}
