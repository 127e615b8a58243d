import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import { TagItem, type TagItemProps } from '../../../kit/chips/TagItem';
import './MyDayEntryIndicators.css';

const MAX_PILLS = 3;

interface MyDayEntryIndicatorsProps {
  tags: readonly (TagItemProps['tag'] & { readonly id: string })[];
  /** Rendered before the tags. */
  children: ReactNode;
  /** Rendered after the tags. */
  end?: ReactNode;
}

/** The strip of small marks below a row's title. It takes no room if it is empty. */
export function MyDayEntryIndicators({ tags, children, end }: MyDayEntryIndicatorsProps) {
  return (
    <div className="MyDayEntryIndicators">
      {children}
      {tags.map((tag, index) => (
        <TagItem key={tag.id} tag={tag} size="sm" shape={index < MAX_PILLS ? 'pill' : 'circle'} />
      ))}
      {end && <span className="MyDayEntryIndicators__item">{end}</span>}
    </div>
  );
}

interface MyDayEntryIndicatorProps {
  Icon: LucideIcon;
  label: string;
  children?: ReactNode;
}

export function MyDayEntryIndicator({ Icon, label, children }: MyDayEntryIndicatorProps) {
  return (
    <span className="MyDayEntryIndicators__item" title={label}>
      <Icon className="u-small-icon" role="img" aria-label={label} />
      {children}
    </span>
  );
}
