/** What tests may change while the service runs. */
export interface ServiceSettings {
  /** Characters; longer answers are fetched as a background job. */
  socketAnswerLimit: number;
  job: { task_id?: string | undefined; polling_interval: number; total_timeout: number };
}

export function defaultSettings(): ServiceSettings {
  return {
    socketAnswerLimit: 2 ** 20,
    job: { polling_interval: 0.5, total_timeout: 120 },
  };
}
