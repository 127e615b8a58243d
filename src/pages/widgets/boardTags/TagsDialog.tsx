import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { BackdropModal, type BackdropModalProps } from '../../kit/modals/BackdropModal';
import { CARD_CLICK_IGNORE_CLASSNAME } from '../../kit/utils/clickIgnore';
import type { TeamsTagsTooltipContentProps } from './TeamsTagsTooltipContent';

const pickerModule = new LazyModule(() => import('./TeamsTagsTooltipContent'));

type TagsDialogProps = TeamsTagsTooltipContentProps & Pick<BackdropModalProps, 'isVisible' | 'fromRef'>;

/** The tag picker in a dialog, which closes on save. The picker is loaded on first use. */
export function TagsDialog({ isVisible, fromRef, onSelectedTagsIdsChange, ...pickerProps }: TagsDialogProps) {
  const picker = useLazyModule(pickerModule, isVisible);
  if (!picker) return null;
  return (
    <BackdropModal
      preventPointerDown
      className={CARD_CLICK_IGNORE_CLASSNAME}
      isVisible={isVisible}
      fromRef={fromRef}
      onClose={pickerProps.onClose}
    >
      <picker.TeamsTagsTooltipContent
        {...pickerProps}
        onSelectedTagsIdsChange={(selected, partial) => {
          pickerProps.onClose();
          onSelectedTagsIdsChange?.(selected, partial);
        }}
      />
    </BackdropModal>
  );
}
