/*
 * Offers templates for a team's first board and reports the ID of the board that was created. The
 * other members are turned into the board's member list before the templates get it. A successful
 * creation is tracked and then handed to the parent, while an error reveals the skip button, so
 * that a failing request can't hold the user here.
 */
import { useMemo, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { BoardPermissionLevel } from '../../../model/enums/BoardPermissionLevel';
import type { SpaceRecord } from '../../../model/records/SpaceRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useAuthUserDetailsSelector } from '../../auth/useAuthUserDetailsSelector';
import { FirstBoardTemplates } from './FirstBoardTemplates';
import { OnboardingTextButton } from './OnboardingTextButton';
import './PickBoardTemplateTab.css';

interface PickBoardTemplateTabProps {
  space: SpaceRecord;
  /**
   * Comes from the address in `Onboarding` and is undefined if the parameter isn't there.
   */
  initialTag: string | undefined;
  /** The public IDs of the workspace's members, who also get access to the board. */
  members: readonly string[];
  onCreated: (boardId: string) => void;
  onSkip: () => void;
}

/** Creates the team's first board from a template. The user can leave without one only after an error. */
export function PickBoardTemplateTab({
  space,
  initialTag,
  members,
  onCreated,
  onSkip,
}: PickBoardTemplateTabProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  // Stays true after the first error, so the skip button doesn't vanish while the user tries
  // again.
  const [hasFailed, setHasFailed] = useState(false);
  const userId = useAuthUserDetailsSelector(['id'])?.id;
  const boardMembers = useMemo(() => {
    // The creator is the board's admin already.
    const others = members.filter((id) => id !== userId);
    // Everyone but the user gets the same level. With members a, b and c, where b is the user, the
    // map holds a and c.
    return new Map(others.map((id) => [id, { permissionLevel: BoardPermissionLevel.MEMBER }]));
  }, [members, userId]);
  return (
    <>
      <FirstBoardTemplates
        spaceRecord={space}
        boardMembers={boardMembers}
        title={formatMessage('Onboarding.stepTitle.pickBoardTemplate')}
        analyticsSource="ob"
        initialTag={initialTag}
        onBoardCreated={(_space, board, template, isWithoutContent) => {
          // Without a template, the user has chosen a blank board, which has its own event.
          if (template) {
            analytics?.track('ob_template_selected', {
              extra_str1: board.id,
              extra_str2: template.id,
              extra_str3: isWithoutContent ? 'without_content' : 'with_content',
            });
          } else analytics?.track('ob_template_blank_selected', { extra_str1: board.id });
          // Comes after the tracking, since the parent reacts by opening the board and closing the
          // onboarding.
          onCreated(board.id);
        }}
        onError={() => setHasFailed(true)}
      />
      {hasFailed && (
        <footer className="PickBoardTemplateTab__footer">
          <OnboardingTextButton onClick={onSkip}>
            {formatMessage('Onboarding.button.skip')}
          </OnboardingTextButton>
        </footer>
      )}
    </>
  );
}
