import { useI18n } from '../../../i18n/useI18n';
import { SectionLabel } from '../../kit/layout/SectionLabel';
import { ItemsProgress } from './ItemsProgress';

export function SubTaskGroupHeader(progress: { checkedCount: number; count: number }) {
  const title = useI18n().formatMessage('_.tasks.subtasks');
  return (
    <SectionLabel accessory={progress.count > 0 && <ItemsProgress {...progress} label={title} />}>
      {title}
    </SectionLabel>
  );
}
