type Plain = Readonly<Record<string, unknown>>;

/** Compares own properties with `===`, so two distinct arrays with equal elements count as different. */
export function areObjectsShallowEqual(a: object, b: object): boolean {
  if (a === b) return true;
  const names = Object.keys(a);
  return (
    names.length === Object.keys(b).length &&
    names.every((name) => Object.hasOwn(b, name) && (a as Plain)[name] === (b as Plain)[name])
  );
}

export function areNullableObjectsShallowEqual(
  a: object | null | undefined,
  b: object | null | undefined,
): boolean {
  return a == null || b == null ? a === b : areObjectsShallowEqual(a, b);
}
