/*
 * Gives each caller the same module-level object, so its identity is stable between renders.
 */
import { MORPH_ITEM_CLASSNAME, morph } from './morph';

const morphAnimation = { morph, itemClassName: MORPH_ITEM_CLASSNAME };

export function useMorphAnimation(): typeof morphAnimation {
  return morphAnimation;
}
