import type { TaskPriority } from '../../enums/TaskPriority';
import type { TaskRepeatingMethod } from '../../enums/TaskRepeatingMethod';
import type { TaskStatus } from '../../enums/TaskStatus';
import type { WorkspaceTypeT } from '../../enums/WorkspaceTypeT';

/**
 * The enums' values equal the service's strings. Unknown values are kept, so they are sent back unchanged.
 */
function toMember<Member>(text: unknown): Member {
  return text as Member;
}

export const toTaskStatus = toMember<TaskStatus>;
export const toTaskPriority = toMember<TaskPriority>;
export const toRepeatingMethond = toMember<TaskRepeatingMethod>;
export const toSpaceTypeEnum = toMember<WorkspaceTypeT>;
