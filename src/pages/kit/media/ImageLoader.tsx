import { type ReactNode, useEffect, useState } from 'react';
import { logError } from '../../../base/logError';
import { useLatest } from '../hooks/useLatest';
import { rafBatch } from '../utils/rafBatch';
import { ImagesLoader } from './ImagesLoader';

export enum ImageLoaderLoadingState {
  LOADING = 'LOADING',
  SUCCESS = 'SUCCESS',
  FAILURE = 'FAILURE',
}

interface ImageLoaderProps {
  /** Only read on mount. To load a different image, change the component's `key`. */
  src: string;
  /** In milliseconds. */
  timeout?: number | undefined;
  /** Reports success immediately for an image that was loaded before, instead of loading it again. */
  isOptimistic?: boolean | undefined;
  render: (state: ImageLoaderLoadingState) => ReactNode;
}

/** Preloads an image and passes the loading state to `render`. */
export function ImageLoader({ src, timeout, isOptimistic = false, render }: ImageLoaderProps) {
  const [state, setState] = useState(() =>
    isOptimistic && ImagesLoader.getShared().isLoaded(src)
      ? ImageLoaderLoadingState.SUCCESS
      : ImageLoaderLoadingState.LOADING,
  );
  const first = useLatest({ src, timeout, isOptimistic });

  useEffect(() => {
    const { src, timeout, isOptimistic } = first.current;
    const loader = ImagesLoader.getShared();
    let isMounted = true;
    let release = () => {};
    const load = async () => {
      try {
        await (isOptimistic ? loader.load(src, timeout) : loader.reload(src, timeout));
        if (isMounted) release = rafBatch(() => setState(ImageLoaderLoadingState.SUCCESS));
      } catch (error) {
        logError(error, 'ImageLoader');
        if (isMounted) setState(ImageLoaderLoadingState.FAILURE);
      }
    };
    load();
    return () => {
      isMounted = false;
      release();
    };
  }, [first]);

  return render(state);
}
