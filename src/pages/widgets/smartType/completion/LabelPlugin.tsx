/*
 * Connects the shared completion hook and popover to the synced labels. A label can be chosen in
 * two ways: accepting a row reports its ID through onAddNewLabel and removes the typed token,
 * while its checkbox only toggles the ID through onLabelIdsChange and leaves token and popover
 * alone. Unlike with lists, a single match keeps the popover open.
 */
import { sample, xor } from 'es-toolkit';
import { useI18n } from '../../../../i18n/useI18n';
import { LABEL_COLORS } from '../../../../model/config/LABEL_COLORS';
import { LABEL_NAME_MAX_LENGTH } from '../../../../model/config/limits';
import { useSyncCreateLabel } from '../../../data/labels/useSyncCreateLabel';
import { useSyncLabels } from '../../../data/labels/useSyncLabels';
import { TagItem } from '../../../kit/chips/TagItem';
import { LabelNode } from './CompletionNode';
import { CompletionPopover } from './CompletionPopover';
import type { CompletionKind } from './completionToken';
import { type CompletionPluginProps, useCompletion } from './useCompletion';
import './LabelPlugin.css';

const LABELS: CompletionKind = { trigger: '#', node: LabelNode };

interface LabelPluginProps extends CompletionPluginProps {
  labelIds: readonly string[];
  /**
   * Takes an updater, so that the toggle applies to the IDs the owner passes in, not to those of
   * the last render. xor removes an ID that is present and appends one that is missing: toggling b
   * turns [a, b] into [a], and then back.
   */
  onLabelIdsChange: (update: (labelIds: readonly string[]) => readonly string[]) => void;
  onAddNewLabel: (labelId: string) => void;
}

/** Completes a label name typed after "#" and adds that label to the task. */
export function LabelPlugin({
  labelIds,
  onLabelIdsChange,
  onAddNewLabel,
  onOpenChange,
  ...popoverProps
}: LabelPluginProps) {
  const { formatMessage } = useI18n();
  const createLabel = useSyncCreateLabel();
  const completion = useCompletion(LABELS, { items: useSyncLabels(), onOpenChange, onAccept: onAddNewLabel });
  // Empty without a token and right after a bare "#"; no create button is offered then.
  const name = completion.query?.trim() ?? '';
  const create = {
    text: formatMessage('_.smart-type.label.create', { labelName: name }),
    run: () => createLabel({ name, color: sample(LABEL_COLORS) }).label.id,
  };

  return (
    <CompletionPopover
      {...popoverProps}
      label={formatMessage('LabelItem.title')}
      completion={completion}
      create={name && name.length <= LABEL_NAME_MAX_LENGTH ? create : null}
      renderItem={(label) => <TagItem tag={label} />}
      renderAccessory={({ id, name }, isInListbox) => (
        <label className="LabelPlugin__check" aria-hidden={isInListbox}>
          <input
            type="checkbox"
            tabIndex={isInListbox ? -1 : undefined}
            aria-label={name}
            checked={labelIds.includes(id)}
            onChange={() => onLabelIdsChange((ids) => xor(ids, [id]))}
          />
        </label>
      )}
    />
  );
}
