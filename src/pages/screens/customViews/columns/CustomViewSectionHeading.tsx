/*
 * Renders a column's title and gives the same title as plain text. getHeadingText and Title branch
 * over the same heading types, one returning a string for an accessible name and the other markup,
 * so a new heading type has to be handled in both. The number beside the title is taken from the
 * caller, not worked out here.
 */
import { UserRoundX } from 'lucide-react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { type I18nFormats, useI18n } from '../../../../i18n/useI18n';
import { CustomViewType } from '../../../../model/enums/CustomViewType';
import type { CustomViewGroupHeading } from '../../../data/customViews/CustomViewGroup';
import { SharingAvatar } from '../../../kit/media/SharingAvatar';
import { SharingAvatarSize } from '../../../kit/media/SharingAvatarSize';
import { BoardEmoji } from '../../../widgets/boardIcon/BoardName';
import './CustomViewSectionHeading.css';

/** The column's accessible name. */
export function getHeadingText(
  heading: CustomViewGroupHeading,
  formatMessage: I18nFormats['formatMessage'],
): string {
  // There is no default case, so the cases have to cover every heading type for each path to
  // return a string.
  switch (heading.type) {
    case CustomViewType.PEOPLE:
      // `||` rather than `??`, so that an empty name falls back to the email address too.
      return heading.member ? heading.member.name || heading.member.email : formatMessage('_.unassigned');
    case CustomViewType.DUE_DATE:
      // A missing or empty subtitle is dropped before joining: "A" and "B" give "A B", and "A"
      // alone has no trailing space.
      return [heading.interval.title, heading.interval.subTitle].filter(Boolean).join(' ');
    case CustomViewType.BOARDS_AND_SECTIONS:
      return `${heading.board.name} > ${heading.section.name}`;
    case 'BOARDS':
      return heading.board.name;
  }
}

interface CustomViewSectionHeadingProps {
  heading: CustomViewGroupHeading;
  count: number;
}

/** A column's title: a person, a period or a section. */
export function CustomViewSectionHeading({ heading, count }: CustomViewSectionHeadingProps) {
  const { formatNumber } = useI18n();
  // A count of 0 shows no number at all.
  return (
    <span className="CustomViewSectionHeading">
      <Title heading={heading} />
      {count > 0 && <span className="CustomViewSectionHeading__count">{formatNumber(count)}</span>}
    </span>
  );
}

function Title({ heading }: Pick<CustomViewSectionHeadingProps, 'heading'>) {
  if (heading.type === CustomViewType.DUE_DATE) {
    const { title, subTitle } = heading.interval;
    return (
      <>
        <span className="u-cut">{title}</span>
        {subTitle && <span className="CustomViewSectionHeading__subtitle">{subTitle}</span>}
      </>
    );
  }
  // Both remaining types besides people have a board, but only BOARDS_AND_SECTIONS has a section
  // to add after it.
  if (heading.type !== CustomViewType.PEOPLE) {
    return (
      <>
        <BoardEmoji board={heading.board} />
        <span className="CustomViewSectionHeading__place" data-private="lipsum">
          <bdi className="CustomViewSectionHeading__board u-cut">{heading.board.name}</bdi>
          {heading.type === CustomViewType.BOARDS_AND_SECTIONS && (
            <>
              {' > '}
              <bdi className="u-cut">{heading.section.name}</bdi>
            </>
          )}
        </span>
      </>
    );
  }
  // From here on the heading is of type PEOPLE, and one without a member stands for the cards
  // assigned to nobody.
  if (!heading.member) {
    return (
      <>
        <UserRoundX className="CustomViewSectionHeading__unassigned" aria-hidden />
        <span className="u-cut">
          <FormattedMessage id="_.unassigned" />
        </span>
      </>
    );
  }
  const { name, email, profilePicture } = heading.member;
  // The avatar is hidden from assistive technology because the same name follows as text.
  return (
    <>
      <span aria-hidden>
        <SharingAvatar
          name={name || email}
          imageUrl={profilePicture}
          size={SharingAvatarSize.ACTIVITY_UPDATE}
        />
      </span>
      <bdi className="u-cut" data-private="lipsum">
        {name || email}
      </bdi>
    </>
  );
}
