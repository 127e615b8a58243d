interface SharedAudioContextOptions extends AudioContextOptions {
  /** Returns the context that was created with the same ID, unless it has been closed. */
  id?: string;
}

const contexts = new Map<string, AudioContext>();

const firstGesture = new Promise<void>((resolve) => {
  for (const name of ['pointerdown', 'keydown']) {
    window.addEventListener(name, () => resolve(), { once: true });
  }
});

function getOrCreate({ id, ...options }: SharedAudioContextOptions): AudioContext {
  const existing = id === undefined ? undefined : contexts.get(id);
  if (existing && existing.state !== 'closed') return existing;
  const context = new AudioContext(options);
  if (id !== undefined) contexts.set(id, context);
  return context;
}

/** Creates an audio context. If the browser refuses it, tries again after the user's first click or key press. */
export async function audioContext(options: SharedAudioContextOptions = {}): Promise<AudioContext> {
  try {
    return getOrCreate(options);
  } catch {
    await firstGesture;
    return getOrCreate(options);
  }
}
