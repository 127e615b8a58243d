export const NEW_TASK_WINDOW_SIZE = { width: 565, height: 454 } as const;
