import { Plus } from 'lucide-react';
import type { ReactNode } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { getButtonLook } from '../../kit/buttons/buttonLook';
import './NoTagsFound.css';

interface NoTagsFoundProps {
  /** What was searched in vain, or '' if there are no tags at all. */
  query: string;
  /** Opens the form for a new tag. Undefined if the user may not create tags. */
  onCreate: (() => void) | undefined;
  children: ReactNode;
}

/** What a `SearchedList` of tags shows without a match. Enter presses its only button. */
export function NoTagsFound({ query, onCreate, children }: NoTagsFoundProps) {
  const { formatMessage } = useI18n();
  return (
    <div className="NoTagsFound">
      <p role="status">{children}</p>
      {query && onCreate && (
        <ul>
          <li>
            <button type="button" className={getButtonLook('plain')} onClick={onCreate}>
              <Plus className="u-small-icon" aria-hidden />
              <span className="u-cut">
                {formatMessage('_.tags.newTag')}: <bdi data-private="lipsum">{query}</bdi>
              </span>
            </button>
          </li>
        </ul>
      )}
    </div>
  );
}
