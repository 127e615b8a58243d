import type { TaskPriority } from '../../enums/TaskPriority';
import type { TaskRepeatingMethod } from '../../enums/TaskRepeatingMethod';
import type { TaskStatus } from '../../enums/TaskStatus';
import type { WorkspaceTypeT } from '../../enums/WorkspaceTypeT';

/** The members' values are the service's own texts. One that this client doesn't know goes back as it came. */
function toMember<Member>(text: unknown): Member {
  return text as Member;
}

export const toTaskStatus = toMember<TaskStatus>;
export const toTaskPriority = toMember<TaskPriority>;
export const toRepeatingMethond = toMember<TaskRepeatingMethod>;
export const toSpaceTypeEnum = toMember<WorkspaceTypeT>;
