/*
 * Marks the document with the forced state and extends the selectors of its stylesheets to match
 * under that mark.
 */
import type { GalleryLook } from './GalleryLook';

const FOCUSABLE = 'a[href], button, input, select, textarea, [tabindex]';

/**
 * `.a:hover` becomes `.a:is(:hover, [data-forced="hover"] *)`. `$1` keeps `-visible`, and the
 * lookahead spares `:focus-within`.
 */
const FORCED_SELECTORS = {
  hover: { pattern: /:hover/g, forced: ':is(:hover, [data-forced="hover"] *)' },
  focus: {
    pattern: /:focus(-visible)?(?![\w-])/g,
    forced: `:is(:focus$1, [data-forced="focus"] :is(${FOCUSABLE}))`,
  },
};

function rewrite(rules: CSSRuleList, { pattern, forced }: { pattern: RegExp; forced: string }): void {
  for (const rule of rules) {
    // Skipping rewritten rules keeps a second run from nesting the replacement.
    if (rule instanceof CSSStyleRule && !rule.selectorText.includes('data-forced')) {
      rule.selectorText = rule.selectorText.replace(pattern, forced);
    }
    // Reaches rules inside media queries and nested styles.
    if ('cssRules' in rule) rewrite(rule.cssRules as CSSRuleList, { pattern, forced });
  }
}

/** Rewrites the loaded stylesheets so that every component looks hovered or focused. */
export function forceState(state: GalleryLook['state']): void {
  document.documentElement.dataset.forced = state;
  if (state === 'rest') return;
  for (const sheet of document.styleSheets) rewrite(sheet.cssRules, FORCED_SELECTORS[state]);
}
