/** The query parameters of a deep link, including `action`. */
export type DeepLinkParameters = ReadonlyMap<string, string>;

const noValue = () => null;
const required = (name: string) => (parameters: DeepLinkParameters) => parameters.get(name);

/** For each action, returns the value that its listeners receive, or undefined to drop an incomplete link. */
export const DEEP_LINK_ACTIONS = {
  openlist: required('listid'),
  opentask: required('taskid'),
  openboard: required('boardid'),
  openboardactivity: required('boardid'),
  boardtags: required('boardid'),
  boardmembers: required('boardid'),
  openbrowseboards: (parameters: DeepLinkParameters) => {
    const spaceId = parameters.get('spaceid');
    return spaceId === undefined ? undefined : { spaceId };
  },
  opencard: required('cardid'),
  opencardactivity: required('cardid'),
  mobileonboarding: (parameters: DeepLinkParameters) => {
    const spaceId = parameters.get('spaceId');
    return spaceId === undefined ? undefined : { spaceId, teamType: parameters.get('teamType') };
  },
  openmanagespaces: (parameters: DeepLinkParameters) => ({ spaceId: parameters.get('spaceId') }),
  openintegrations: (parameters: DeepLinkParameters) => ({ integration: parameters.get('integration') }),
  connectzoom: (parameters: DeepLinkParameters) => ({ code: parameters.get('code') ?? '' }),
  taskstab: noValue,
  tasktab: noValue,
  calendartab: noValue,
  addtask: noValue,
  addtag: noValue,
  addlist: noValue,
  createspace: noValue,
  createboard: (parameters: DeepLinkParameters) => ({ spaceId: parameters.get('spaceid') }),
  opensearch: noValue,
  opennotificationcenter: noValue,
  openmyday: noValue,
  openmydaysuggestions: noValue,
  whatsnew: noValue,
  openmydaybg: noValue,
  opennotificationpermissions: noValue,
} as const satisfies Record<string, (parameters: DeepLinkParameters) => unknown>;

export type DeepLinkAction = keyof typeof DEEP_LINK_ACTIONS;
export type DeepLinkValue<Action extends DeepLinkAction> = Exclude<
  ReturnType<(typeof DEEP_LINK_ACTIONS)[Action]>,
  undefined
>;

export function isActionSupported(name: string | undefined): name is DeepLinkAction {
  return name !== undefined && Object.hasOwn(DEEP_LINK_ACTIONS, name);
}
