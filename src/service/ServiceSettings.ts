import type { z } from 'zod';
import type { Experiment } from './accounts/experiments';
import type { VoiceTask } from './ai/aiRoutes';
import type { UpdateOffer } from './outside/updateFeedRoutes';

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
  /** What the update feed offers. */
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
