import type { ReactNode } from 'react';
import { AutomationSlot } from './AutomationSlot';
import { useAutomationDropdown } from './useAutomationDropdown';
import './AutomationRow.css';

/** Renders a slot. Without content it is an empty line, which needs a name for screen readers. */
export type RenderSlot = (content?: ReactNode, name?: string) => ReactNode;

interface AutomationRowProps {
  /** The row's first word, in bold. */
  startWord?: ReactNode;
  disabled?: boolean | undefined;
  /** Renders the items of the menu that every slot of the row opens. */
  renderMenuItems: (closeMenu: () => void) => ReactNode;
  /** Rendered after the text. */
  accessory?: ReactNode;
  children: (renderSlot: RenderSlot) => ReactNode;
}

/** One line of an automation, with slots for what the user chooses. */
export function AutomationRow({
  startWord,
  disabled = false,
  renderMenuItems,
  accessory,
  children,
}: AutomationRowProps) {
  const { row, menu } = useAutomationDropdown();
  return (
    <div ref={row} className="AutomationRow u-row">
      {startWord && <b>{startWord} </b>}
      {children((content, name) => (
        <AutomationSlot aria-label={name} disabled={disabled} isOpen={menu.isOpen} onClick={menu.open}>
          {content}
        </AutomationSlot>
      ))}
      {accessory}
      {menu.renderMenu(renderMenuItems(menu.close))}
    </div>
  );
}
