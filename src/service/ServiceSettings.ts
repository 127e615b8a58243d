import { z } from 'zod';
import type { Experiment } from './accounts/experiments';

/** The version that the update feed offers. `corrupt` changes one byte of the download, and `delayMs` delays it. */
export const UpdateOffer = z.object({
  version: z.string().nullable(),
  corrupt: z.boolean().optional(),
  delayMs: z.number().optional(),
});

/** A task that was recognized in speech. `dateTime` is a wall clock time, such as "2030-05-01T09:00". */
export const VoiceTask = z.object({
  title: z.string(),
  dateTime: z.string().optional(),
  listOrBoardId: z.string().optional(),
  sectionId: z.string().optional(),
  tagIds: z.array(z.string()).optional(),
  memberIds: z.array(z.string()).optional(),
});

/** Settings that tests can change while the service is running. */
export interface ServiceSettings {
  /** The maximum number of members in a workspace. */
  maxMembers: number;
  /** The maximum number of shared boards that one user can belong to. */
  maxSharedBoards: number;
  useCaptcha: boolean;
  /** For any experiment that is not listed here, every user is in the group "control". */
  experiments: Experiment[];
  /** Remote configuration values by key. For a missing key, the client uses its built-in default. */
  remoteConfig: Record<string, string>;
  /**
   * The maximum length of a sync response on the socket, in characters. Clients fetch longer responses
   * through a background job.
   */
  socketAnswerLimit: number;
  /** The CalDAV server on which Apple accounts have their calendars. */
  calDavUrl: string;
  update: z.output<typeof UpdateOffer>;
  /** The tasks that are recognized in the next utterances, one array for each. */
  voiceTasks: z.output<typeof VoiceTask>[][];
  /** The background job that clients poll for their first sync. Times are in seconds. */
  job: { task_id?: string | undefined; polling_interval: number; total_timeout: number };
}

export function defaultSettings(): ServiceSettings {
  return {
    maxMembers: 100,
    maxSharedBoards: 500,
    useCaptcha: false,
    experiments: [],
    remoteConfig: {},
    socketAnswerLimit: 2 ** 20,
    calDavUrl: 'https://caldav.icloud.com/',
    update: { version: null },
    voiceTasks: [],
    job: { polling_interval: 0.5, total_timeout: 120 },
  };
}
