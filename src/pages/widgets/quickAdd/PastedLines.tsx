import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { ButtonRounded } from '../../kit/buttons/ButtonRounded';
import { CloseButton } from '../../kit/buttons/CloseButton';
import './PastedLines.css';

interface PastedLinesProps {
  count: number;
  onAdd: () => void;
  onClose: () => void;
}

/** Offers to add each pasted line as a separate task or card. */
export function PastedLines({ count, onAdd, onClose }: PastedLinesProps) {
  return (
    <div className="PastedLines">
      <span className="PastedLines__text" role="status">
        <FormattedMessage id="_.paste-multiline.text" />
      </span>
      <ButtonRounded size="small" onClick={onAdd}>
        <FormattedMessage id="_.paste-multiline.add" values={{ count }} />
      </ButtonRounded>
      <CloseButton size="small" onClick={onClose} />
    </div>
  );
}
