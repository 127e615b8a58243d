/** How long an audio or video file plays, in whole milliseconds; null for all others and for what can't be read. */
export function getMediaDurationMs(file: File): Promise<number | null> {
  const [kind] = file.type.split('/');
  if (kind !== 'audio' && kind !== 'video') return Promise.resolve(null);
  return new Promise((resolve) => {
    const media = document.createElement(kind);
    const address = URL.createObjectURL(file);
    const finish = (duration: number) => {
      URL.revokeObjectURL(address);
      // Streams recorded by browsers have no end.
      resolve(Number.isFinite(duration) ? Math.round(duration * 1000) : null);
    };
    media.preload = 'metadata';
    media.addEventListener('loadedmetadata', () => finish(media.duration));
    media.addEventListener('error', () => finish(Number.NaN));
    media.src = address;
  });
}
