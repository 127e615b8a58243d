import { EMPTY } from '../../../../base/EMPTY';
import { LazyModule } from '../../../kit/hooks/LazyModule';
import { type SmartTypeBarOptions, SmartTypeMulticolumn } from '../SmartTypeMulticolumn';
import type { NewCardInput, NewCardLines } from './NewCardInput';

const fieldModule = new LazyModule(() => import('./SmartTypeCardField'));

interface AddCardProps extends Pick<SmartTypeBarOptions, 'disabled' | 'theme'> {
  /** Without it, the user chooses a board and a section for each card. */
  sectionId?: string | null | undefined;
  /** Public user IDs. */
  initialAssignees?: readonly string[] | undefined;
  /** Must create the card with the given ID: a date that is detected after Enter is applied to that ID. */
  onAdd: (card: NewCardInput) => void;
  onAddMultiline: (input: NewCardLines) => void;
}

/** The quick-add bar for cards. It stays open after each Enter, ready for the next card. */
export function AddCard({
  disabled,
  theme = 'column',
  sectionId = null,
  initialAssignees = EMPTY,
  ...callbacks
}: AddCardProps) {
  return (
    <SmartTypeMulticolumn
      place={sectionId ?? undefined}
      disabled={disabled}
      theme={theme}
      fieldModule={fieldModule}
      renderField={({ SmartTypeCardField }, bar) => (
        <SmartTypeCardField
          {...callbacks}
          bar={bar}
          fixedSectionId={sectionId}
          initialAssignees={initialAssignees}
        />
      )}
    />
  );
}
