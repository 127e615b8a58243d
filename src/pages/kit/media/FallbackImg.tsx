/*
 * Renders an image that switches to `errorSrc` on a load error.
 */
import { type ComponentProps, useState } from 'react';

interface FallbackImgProps extends Omit<ComponentProps<'img'>, 'alt' | 'onError'> {
  alt: string;
  /** Shown when `src` can't be loaded. */
  errorSrc: string;
}

export function FallbackImg({ src, errorSrc, alt, ...rest }: FallbackImgProps) {
  const [failedSrc, setFailedSrc] = useState<string>();
  // Comparing URLs instead of keeping a flag gives a new `src` its own attempt without a reset.
  const hasFailed = failedSrc !== undefined && failedSrc === src;
  return (
    <img
      {...rest}
      alt={alt}
      src={hasFailed ? errorSrc : src}
      onError={hasFailed ? undefined : () => setFailedSrc(src)}
    />
  );
}
