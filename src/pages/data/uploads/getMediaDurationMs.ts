/**
 * Returns the length of an audio or video file in whole milliseconds, or null for other or unreadable files.
 */
export function getMediaDurationMs(file: File): Promise<number | null> {
  const [kind] = file.type.split('/');
  if (kind !== 'audio' && kind !== 'video') return Promise.resolve(null);
  return new Promise((resolve) => {
    const media = document.createElement(kind);
    const url = URL.createObjectURL(file);
    const finish = (duration: number) => {
      URL.revokeObjectURL(url);
      // Media recorded by a browser can report an infinite duration.
      resolve(Number.isFinite(duration) ? Math.round(duration * 1000) : null);
    };
    media.preload = 'metadata';
    media.addEventListener('loadedmetadata', () => finish(media.duration));
    media.addEventListener('error', () => finish(Number.NaN));
    media.src = url;
  });
}
