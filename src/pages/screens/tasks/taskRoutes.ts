// These routes share most of their code. Importing them through one module makes them one chunk, which
// compresses much better than the many small chunks that three separate imports produce.
export { AllMyTasksRoute } from './AllMyTasksRoute';
export { NextSevenDaysRoute } from './NextSevenDaysRoute';
export { TasksRouteWrapper } from './TasksRouteWrapper';
