/*
 * Lists the labels as sidebar links and hosts the two dialogs that create and edit them. The
 * creation dialog is a component of its own that waits for a deep link, and the section's plus
 * button pushes that link instead of opening the dialog directly. Editing is local to the section:
 * the pencil button sets a flag that opens the editor. Both dialogs use the same lazily loaded
 * module with a different status.
 */
import { Pencil, Plus, Tag } from 'lucide-react';
import { useState } from 'react';
import { useLocation } from 'react-router';
import { useI18n } from '../../../i18n/useI18n';
import { useSyncLabelsWithTasksCount } from '../../data/labels/useSyncLabelsWithTasksCount';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { BackdropCardModal } from '../../kit/modals/BackdropCardModal';
import { BackdropModal } from '../../kit/modals/BackdropModal';
import { useDeepLink } from '../../navigation/deepLinks/DeepLinkerContext';
import { usePushDeepLink } from '../../navigation/deepLinks/usePushDeepLink';
import { getLabelUrl } from '../../navigation/routes/urls';
import { useRouteParams } from '../../navigation/routes/useRouteParams';
import { EditModalStatus } from '../../widgets/labels/EditModalStatus';
import { getTaskDropTargetProps } from '../../widgets/taskRow/taskDropTarget';
import { AppSidebarListItem } from './AppSidebarListItem';
import { AppSidebarSection } from './AppSidebarSection';
import { AppSidebarToolButton } from './AppSidebarToolButton';

/**
 * Shared by both dialogs, so they refer to one module instance rather than each having its own.
 */
const editModal = new LazyModule(() => import('../../widgets/labels/EditModal'));

/** The dialog that creates a label. Links also open it for a user whose sidebar doesn't list the labels. */
export function AppSidebarLabelCreate() {
  const [isOpen, setIsOpen] = useState(false);
  // Absent until the code has loaded. The modal is therefore held back until both the flag and the
  // editor are there, which avoids showing an empty card over a backdrop.
  const editor = useLazyModule(editModal, isOpen);
  const close = () => setIsOpen(false);
  // The plus button of the labels section arrives here as well, by pushing `action=addtag`. The
  // name has to stay the same in both places, or the button would no longer open this dialog.
  useDeepLink('addtag', () => setIsOpen(true));
  return (
    <BackdropCardModal isVisible={isOpen && !!editor} onClose={close}>
      {editor && <editor.EditModal status={EditModalStatus.CREATE} close={close} />}
    </BackdropCardModal>
  );
}

/** The user's labels, shown as "Tags". Dropping a task on a row adds that label to the task. */
export function AppSidebarLabels() {
  const { formatMessage } = useI18n();
  const { search } = useLocation();
  const { selectedLabelId } = useRouteParams();
  // The counts come as a map beside the labels. A label without an entry gets an undefined count,
  // unlike the personal lists, which fall back to 0.
  const { labels, labelsTasksCount } = useSyncLabelsWithTasksCount();
  const pushDeepLink = usePushDeepLink();
  // Also keeps the pencil button shown without hover while the editor is open, since
  // `isShownOnHover` is the negation of this flag.
  const [isEditing, setIsEditing] = useState(false);
  const editor = useLazyModule(editModal, isEditing);
  const close = () => setIsEditing(false);
  return (
    <>
      <AppSidebarSection
        name="labels"
        title={formatMessage('_.sidebar.title.labels')}
        tools={
          <>
            <AppSidebarToolButton
              isShownOnHover={!isEditing}
              label={formatMessage('_.tags.editTag')}
              onClick={() => setIsEditing(true)}
            >
              <Pencil className="u-small-icon" aria-hidden />
            </AppSidebarToolButton>
            <AppSidebarToolButton
              label={formatMessage('_.tags.addTag')}
              onClick={() => pushDeepLink(new Map([['action', 'addtag']]))}
            >
              <Plus aria-hidden />
            </AppSidebarToolButton>
          </>
        }
      >
        {labels.map(({ id, name, color }) => (
          <AppSidebarListItem
            key={id}
            {...getTaskDropTargetProps({ type: 'LABEL', labelId: id })}
            href={getLabelUrl(search, id)}
            title={formatMessage('AppSidebarLabels.label.display', { labelName: name })}
            icon={<Tag aria-hidden />}
            color={color}
            isActive={id === selectedLabelId}
            count={labelsTasksCount.get(id)}
          />
        ))}
      </AppSidebarSection>
      <BackdropModal isVisible={isEditing && !!editor} onClose={close}>
        {editor && <editor.EditModal status={EditModalStatus.EDIT} close={close} />}
      </BackdropModal>
    </>
  );
}
