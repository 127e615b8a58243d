/*
 * Draws one template as a card with its texts, buttons, picture and small marks for its features.
 * The main button, a click on the picture and the menu items share one path through choose, which
 * ignores them while the card is loading or disabled and otherwise tells the parent whether to
 * leave out the content. The card remembers that choice, so the main button and the picture repeat
 * what was last picked in the menu. The parent controls loading and disabled.
 */
import {
  CalendarDays,
  ChartNoAxesGantt,
  ChevronDown,
  Hash,
  type LucideIcon,
  SquareKanban,
  Table,
  Zap,
} from 'lucide-react';
import { useId, useState } from 'react';
import type { MessageId } from '../../../i18n/MessageId';
import { useI18n } from '../../../i18n/useI18n';
import { BoardViewType } from '../../../model/enums/BoardViewType';
import { BareButton } from '../../kit/buttons/BareButton';
import { getButtonLook } from '../../kit/buttons/buttonLook';
import { useIsAppThemeDark } from '../../kit/hooks/useIsAppThemeDark';
import { FallbackImg } from '../../kit/media/FallbackImg';
import { DropdownMenu } from '../../kit/menus/dropdown/DropdownMenu';
import { useContextMenu } from '../../kit/menus/useContextMenu';
import { SideSpinner } from '../../kit/placeholders/SideSpinner';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';
import { CustomTemplatePicture } from './CustomTemplatePicture';
import type { TemplateEntry } from './templateEntries';
import './TemplateThumbnail.css';

/**
 * The message id serves as tooltip, accessible label and React key, so the marks of one card need
 * different ids.
 */
type Mark = readonly [text: MessageId, icon: LucideIcon];

const KANBAN_MARK: Mark = ['TemplateThumbnail.kanban-view', SquareKanban];
/**
 * The key type is unknown so that any webDefaultView, even a missing one, can be looked up without
 * a cast. Views that are not listed get KANBAN_MARK.
 */
const VIEW_MARKS = new Map<unknown, Mark>([
  [BoardViewType.Table, ['TemplateThumbnail.table-view', Table]],
  [BoardViewType.Calendar, ['TemplateThumbnail.calendar-view', CalendarDays]],
  [BoardViewType.Timeline, ['TemplateThumbnail.timeline-view', ChartNoAxesGantt]],
]);

/**
 * An empty SVG inside the URL itself. It needs no request and leaves the area blank when a picture
 * fails to load, where a browser would otherwise show its sign for a broken image.
 */
const TRANSPARENT_PICTURE = "data:image/svg+xml,%3Csvg xmlns='http://www.w3.org/2000/svg'/%3E";

interface TemplateThumbnailProps {
  entry: TemplateEntry;
  /**
   * Shows the spinner on the main button, which stays focusable.
   */
  loading?: boolean | undefined;
  /**
   * Unlike loading, this truly disables the buttons, so they can't be focused.
   */
  disabled?: boolean | undefined;
  /** Only offered for a workspace's own template. */
  onEdit: () => void;
  onButtonClickAction: (isWithoutContent: boolean) => void;
}

/** The card of one template. */
export function TemplateThumbnail({
  entry: { template, title, description, imageUrl, darkImageUrl },
  loading = false,
  disabled = false,
  onEdit,
  onButtonClickAction,
}: TemplateThumbnailProps) {
  const { formatMessage } = useI18n();
  const menu = useContextMenu({ enabled: false });
  // Only the title carries this id, so the card's accessible name leaves out the emoji.
  const titleId = useId();
  // Also marks the selected menu item. It outlasts a failed attempt for as long as the card stays
  // mounted.
  const [isWithoutContent, setIsWithoutContent] = useState(false);
  // The hook has to come first: behind darkImageUrl it would be skipped for some templates, and
  // React needs it in each render. In the dark theme a template without a dark picture uses
  // imageUrl, and one without either gets the drawn CustomTemplatePicture.
  const pictureUrl = (useIsAppThemeDark() && darkImageUrl) || imageUrl;

  function choose(withoutContent: boolean) {
    // This check is needed because aria-disabled does not stop clicks on the main button, and the
    // picture is a plain div that can't be disabled.
    if (loading || disabled) return;
    setIsWithoutContent(withoutContent);
    // Passes the argument on, as isWithoutContent still holds the old value until the next render.
    onButtonClickAction(withoutContent);
  }

  // There is one view mark in any case. A table template with automations but no custom fields
  // gets two: table, then automations.
  const marks = [VIEW_MARKS.get(template.webDefaultView) ?? KANBAN_MARK];
  if (template.hasCustomFields) marks.push(['TemplateThumbnail.includes-custom-fields', Hash]);
  if (template.hasAutomations) marks.push(['TemplateThumbnail.includes-automations', Zap]);

  return (
    <article className="TemplateThumbnail" aria-labelledby={titleId}>
      <div className="TemplateThumbnail__text">
        <h3 data-private="lipsum">
          {template.emoji && <span aria-hidden>{template.emoji}</span>}
          <span id={titleId} className="u-cut" dir="auto">
            {title}
          </span>
        </h3>
        <p dir="auto" data-private="lipsum">
          {description}
        </p>
        <div className="TemplateThumbnail__buttons">
          <BareButton
            className={`${getButtonLook('quiet')} TemplateThumbnail__use`}
            disabled={disabled}
            // The chosen button keeps the focus, so that Enter tries again after a failure.
            aria-disabled={loading || undefined}
            onClick={() => choose(isWithoutContent)}
          >
            <SideSpinner isVisible={loading}>
              {formatMessage('TemplateThumbnail.action-botton-text')}
            </SideSpinner>
          </BareButton>
          <BareButton
            className={`${getButtonLook('quiet')} TemplateThumbnail__options`}
            aria-label={formatMessage('_.buttons.more-options')}
            aria-expanded={menu.isOpen}
            disabled={disabled}
            onClickNative={loading ? undefined : menu.open}
          >
            <ChevronDown className="u-small-icon" aria-hidden />
          </BareButton>
          {template.workspaceTemplateType && (
            <button
              type="button"
              className={`${getButtonLook('plain')} TemplateThumbnail__edit`}
              disabled={disabled || loading}
              onClick={() => onEdit()}
            >
              {formatMessage('_.buttons.edit')}
            </button>
          )}
        </div>
      </div>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the button beside the picture does the same */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the button beside the picture does the same */}
      <div className="TemplateThumbnail__picture" onClick={() => choose(isWithoutContent)}>
        {pictureUrl ? (
          <FallbackImg src={pictureUrl} errorSrc={TRANSPARENT_PICTURE} alt={title} loading="lazy" />
        ) : (
          <CustomTemplatePicture templateType={template.workspaceTemplateType} />
        )}
        <div className="TemplateThumbnail__marks">
          {marks.map(([id, Icon]) => (
            <TooltipSmallInfo key={id} text={formatMessage(id)} delay={0}>
              <span className="TemplateThumbnail__mark" role="img" aria-label={formatMessage(id)}>
                <Icon aria-hidden />
              </span>
            </TooltipSmallInfo>
          ))}
        </div>
      </div>
      {menu.renderMenu(
        [false, true].map((withoutContent) => (
          <DropdownMenu.Item
            key={String(withoutContent)}
            selected={withoutContent === isWithoutContent}
            onClick={() => {
              menu.close();
              // Picking an item starts the creation right away; it does not just set the option
              // for the main button.
              choose(withoutContent);
            }}
          >
            {formatMessage(
              withoutContent ? 'TemplateThumbnail.without-content' : 'TemplateThumbnail.with-content',
            )}
          </DropdownMenu.Item>
        )),
      )}
    </article>
  );
}
