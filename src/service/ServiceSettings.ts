import type { Experiment } from './accounts/experiments';

/** What tests may change while the service runs. */
export interface ServiceSettings {
  /** Of one workspace. */
  maxMembers: number;
  /** That one person may belong to. */
  maxSharedBoards: number;
  useCaptcha: boolean;
  /** Those not named here put everybody into the group "control". */
  experiments: Experiment[];
  /** Texts by key; keys that are missing keep the client's own values. */
  remoteConfig: Record<string, string>;
  /** Characters; longer answers are fetched as a background job. */
  socketAnswerLimit: number;
  /** Of the first sync; times in seconds. */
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
    job: { polling_interval: 0.5, total_timeout: 120 },
  };
}
