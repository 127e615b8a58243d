import { Check } from 'lucide-react';
import type { CSSProperties } from 'react';
import { LABEL_COLORS } from '../../../model/config/LABEL_COLORS';
import { BareButton } from '../../kit/buttons/BareButton';
import './TaskLabelsTooltipGrid.css';

interface TaskLabelsTooltipGridProps {
  color: string | null;
  onChange: (color: string) => void;
}

/** The colour picker of the label form. */
export function TaskLabelsTooltipGrid({ color: chosen, onChange }: TaskLabelsTooltipGridProps) {
  return (
    <div className="TaskLabelsTooltipGrid">
      {LABEL_COLORS.map((color) => (
        <BareButton
          key={color}
          role="checkbox"
          aria-checked={color === chosen}
          aria-label={color}
          style={{ '--label': color } as CSSProperties}
          onClick={() => onChange(color)}
        >
          {color === chosen && <Check aria-hidden />}
        </BareButton>
      ))}
    </div>
  );
}
