/** An action and its parameters, as they stand in a link. */
export type DeepLinkParameters = ReadonlyMap<string, string>;

const nothing = () => null;
const required = (name: string) => (parameters: DeepLinkParameters) => parameters.get(name);

/** What the listeners of each action receive; undefined when the link misses something. */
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
  taskstab: nothing,
  tasktab: nothing,
  calendartab: nothing,
  addtask: nothing,
  addtag: nothing,
  addlist: nothing,
  createspace: nothing,
  createboard: nothing,
  opensearch: nothing,
  opennotificationcenter: nothing,
  openmyday: nothing,
  openmydaysuggestions: nothing,
  whatsnew: nothing,
  openmydaybg: nothing,
  opennotificationpermissions: nothing,
} as const satisfies Record<string, (parameters: DeepLinkParameters) => unknown>;

export type DeepLinkAction = keyof typeof DEEP_LINK_ACTIONS;
export type DeepLinkValue<Action extends DeepLinkAction> = Exclude<
  ReturnType<(typeof DEEP_LINK_ACTIONS)[Action]>,
  undefined
>;

export function isActionSupported(name: string | undefined): name is DeepLinkAction {
  return name !== undefined && Object.hasOwn(DEEP_LINK_ACTIONS, name);
}
