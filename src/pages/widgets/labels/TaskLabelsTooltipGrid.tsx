/*
 * Draws one button for each colour in `LABEL_COLORS` and marks the one that equals the chosen
 * colour. The choice itself is kept by the parent, which gets each click through `onChange`.
 */
import { Check } from 'lucide-react';
import type { CSSProperties } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { LABEL_COLORS } from '../../../model/config/LABEL_COLORS';
import { BareButton } from '../../kit/buttons/BareButton';
import './TaskLabelsTooltipGrid.css';

/** The last parts of the message IDs of the colours' names, which only screen readers use. */
const COLOR_NAMES = {
  '#ff3d56': 'red',
  '#fd7a4c': 'orange',
  '#ffb900': 'amber',
  '#f9d21f': 'yellow',
  '#2fc14a': 'green',
  '#5ddb6a': 'lightGreen',
  '#2dc2a8': 'turquoise',
  '#0da5f3': 'lightBlue',
  '#0080ff': 'blue',
  '#1e36d3': 'darkBlue',
  '#9940de': 'purple',
  '#c7172f': 'darkRed',
  '#e140e1': 'magenta',
  '#ff90ad': 'pink',
  '#9197a3': 'gray',
} as const satisfies Record<(typeof LABEL_COLORS)[number], string>;

interface TaskLabelsTooltipGridProps {
  /**
   * Null leaves all buttons unchecked. The comparison is by exact string, so "#FF3D56" would not
   * check the button for "#ff3d56".
   */
  color: string | null;
  /**
   * Clicking the chosen colour again reports the same colour and never null, so a colour can be
   * replaced here but not taken away.
   */
  onChange: (color: string) => void;
}

/** The colour picker of the label form. */
export function TaskLabelsTooltipGrid({ color: chosen, onChange }: TaskLabelsTooltipGridProps) {
  const { formatMessage } = useI18n();
  return (
    <div className="TaskLabelsTooltipGrid">
      {LABEL_COLORS.map((color) => (
        <BareButton
          key={color}
          role="checkbox"
          aria-checked={color === chosen}
          aria-label={formatMessage(`TaskLabelsTooltipGrid.${COLOR_NAMES[color]}`)}
          style={{ '--label': color } as CSSProperties}
          onClick={() => onChange(color)}
        >
          {color === chosen && <Check aria-hidden />}
        </BareButton>
      ))}
    </div>
  );
}
