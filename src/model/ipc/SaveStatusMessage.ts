/** Tells the pages whether the user's changes can be saved on this computer. */
export interface SaveStatusMessage {
  readonly isFailing: boolean;
  /** Whether the main window must ask the user if Velmo may quit nevertheless. */
  readonly isQuitting: boolean;
}

/** The main window's response to `isQuitting`. "asking" means that the question is visible. */
export type QuitAnswer = 'asking' | 'quit' | 'stay';
