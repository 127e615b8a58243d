/**
 * Resolves a CSS length such as "var(--gutter)" to whole pixels. This forces a layout, so cache the result.
 */
export function getCssExpressionPixelSize(expression: string): number {
  const box = document.createElement('div');
  box.style.cssText =
    'position: fixed; top: 0; left: 0; width: 1px; height: 1px; overflow: hidden; visibility: hidden';
  const child = document.createElement('div');
  child.style.height = expression;
  box.append(child);
  document.body.append(box);
  const size = Math.round(child.getBoundingClientRect().height);
  box.remove();
  return size;
}
