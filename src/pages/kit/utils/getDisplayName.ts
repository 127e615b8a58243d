const FALLBACK_NAME = 'Component';

interface Named {
  displayName?: unknown;
  name?: string;
}

function getOwnName(named: Named): string {
  const { displayName, name } = named;
  return (typeof displayName === 'string' && displayName) || name || FALLBACK_NAME;
}

/** Returns the name of a component, of an element's component or of an instance's class. */
export function getDisplayName(component: unknown): string {
  if (typeof component === 'string' || typeof component === 'number') return String(component);
  if (typeof component === 'function') return getOwnName(component);
  if (typeof component !== 'object' || component === null) {
    throw new TypeError(
      `getDisplayName(): component must be a component, an element or a text, but it is ${component}`,
    );
  }
  const { type } = component as { type?: unknown };
  return getOwnName(typeof type === 'function' ? type : component.constructor);
}
