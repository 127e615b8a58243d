/*
 * Shows a status text with a button to accept and one to decline, and holds no state: the count
 * comes from the parent, and both buttons only report back to it.
 */
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { ButtonRounded } from '../../kit/buttons/ButtonRounded';
import { CloseButton } from '../../kit/buttons/CloseButton';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import './PastedLines.css';

interface PastedLinesProps {
  count: number;
  onAdd: () => void;
  onClose: () => void;
}

/** Offers to add each pasted line as a separate task or card. */
export function PastedLines({ count, onAdd, onClose }: PastedLinesProps) {
  // `ignoreDoubleClick` comes first, because `onAdd` can make the parent remove this button before
  // a second click arrives.
  const handleAdd = () => {
    ignoreDoubleClick();
    onAdd();
  };
  return (
    <div className="PastedLines">
      <span className="PastedLines__text" role="status">
        <FormattedMessage id="_.paste-multiline.text" />
      </span>
      <ButtonRounded size="small" onClick={handleAdd}>
        <FormattedMessage id="_.paste-multiline.add" values={{ count }} />
      </ButtonRounded>
      <CloseButton size="small" onClick={onClose} />
    </div>
  );
}
