import type { CardRecord } from '../../../../../model/records/CardRecord';
import { LazyModule } from '../../../../kit/hooks/LazyModule';
import { SmartTypeMulticolumn } from '../../../../widgets/quickAdd/SmartTypeMulticolumn';
import './TableViewAddCard.css';

const fieldModule = new LazyModule(() => import('./TableViewAddCardField'));

interface TableViewAddCardProps {
  sectionId: string;
  onCardAdd: (card: CardRecord) => void;
}

/** The quick-add field at the foot of a section. It stays open after each Enter, ready for the next card. */
export function TableViewAddCard(props: TableViewAddCardProps) {
  return (
    <div className="TableViewAddCard">
      <SmartTypeMulticolumn
        place={props.sectionId}
        theme="table"
        fieldModule={fieldModule}
        renderField={({ TableViewAddCardField }, bar) => <TableViewAddCardField {...props} bar={bar} />}
      />
    </div>
  );
}
