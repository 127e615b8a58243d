/*
 * Lays out a person's avatar beside their name and one line of detail, falling back to the e-mail
 * address when there is no name. The theme picks both the CSS modifier and the avatar size.
 */
import { SharingAvatar } from '../../kit/media/SharingAvatar';
import { SharingAvatarSize } from '../../kit/media/SharingAvatarSize';
import { classNames } from '../../kit/utils/classNames';
import './TeamMemberBox.css';

/**
 * The values double as keys of `SharingAvatarSize`, so a new theme needs a size of the same name
 * there.
 */
export const TeamMemberBoxTheme = {
  /** A row of a member list. */
  TEAM_MEMBER_MANAGER: 'TEAM_MEMBER_MANAGER',
  /** The larger layout of a hover card. */
  TEAM_MEMBER_TOOLTIP: 'TEAM_MEMBER_TOOLTIP',
} as const;
export type TeamMemberBoxTheme = keyof typeof TeamMemberBoxTheme;

interface TeamMemberBoxProps {
  member: {
    readonly name?: string | null | undefined;
    readonly email?: string | null | undefined;
    readonly profilePicture?: string | null | undefined;
  };
  /** Shown instead of the e-mail address. */
  note?: string | undefined;
  theme?: TeamMemberBoxTheme | undefined;
}

/** A person's avatar, name and e-mail address. */
export function TeamMemberBox({
  member,
  note,
  theme = TeamMemberBoxTheme.TEAM_MEMBER_MANAGER,
}: TeamMemberBoxProps) {
  // `||` also skips an empty name, which `??` would keep.
  const name = member.name || member.email || '';
  // If the address already stands in for the name, this is `false` and the address isn't repeated.
  // An empty `note` still replaces the address, and then no detail is shown.
  const detail = note ?? (member.email !== name && member.email);
  return (
    <span
      className={classNames(
        'TeamMemberBox',
        theme === TeamMemberBoxTheme.TEAM_MEMBER_TOOLTIP && 'TeamMemberBox--large',
      )}
    >
      <span className="TeamMemberBox__avatar" aria-hidden>
        <SharingAvatar
          name={name}
          imageUrl={member.profilePicture}
          size={SharingAvatarSize[theme]}
          includeTitle={false}
        />
      </span>
      <span className="TeamMemberBox__texts" data-private="lipsum">
        <span className="TeamMemberBox__name" dir="auto">
          {name}
        </span>{' '}
        {detail && (
          <span className="TeamMemberBox__email" dir="auto">
            {detail}
          </span>
        )}
      </span>
    </span>
  );
}
