/*
 * Listens for right clicks in the whole window and shows a menu of its own over text fields, while
 * other elements and disabled fields keep their usual behaviour. The menu's code is requested at
 * the first such click. A single state holds the field and the pointer's position, and null means
 * closed.
 */
import { useEffect, useState } from 'react';
import type { TextFieldCommand } from '../../../model/ipc/TextFieldCommand';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';

const menuModule = new LazyModule(() => import('./TextFieldMenu'));

const FIELDS =
  'textarea, [contenteditable]:not([contenteditable=false]), input:not([type=checkbox], [type=radio], [type=range], [type=file], [type=button], [type=submit], [type=color])';

export interface OpenTextFieldMenu {
  field: HTMLElement;
  x: number;
  y: number;
}

/** Opens a menu with the clipboard's commands at a right click in a text field. */
export function AppTextFieldMenu({ edit }: { edit: (command: TextFieldCommand) => void }) {
  const [menu, setMenu] = useState<OpenTextFieldMenu | null>(null);
  useEffect(() => {
    const open = (event: MouseEvent) => {
      const field = event.target instanceof Element ? event.target.closest<HTMLElement>(FIELDS) : null;
      if (!field || field.matches(':disabled')) return;
      event.preventDefault();
      // The field may be in a row that has a menu too.
      event.stopPropagation();
      setMenu({ field, x: event.clientX, y: event.clientY });
    };
    // Capturing at the window comes before React's handlers. In the bubbling phase, stopping the
    // event would be too late.
    addEventListener('contextmenu', open, true);
    return () => removeEventListener('contextmenu', open, true);
  }, []);
  const loaded = useLazyModule(menuModule, menu !== null);
  if (!menu || !loaded) return null;
  // A new position gives a new key, so the menu is mounted afresh and lists the commands for its
  // current field.
  const key = `${menu.x} ${menu.y}`;
  return <loaded.TextFieldMenu key={key} {...menu} edit={edit} onClose={() => setMenu(null)} />;
}
