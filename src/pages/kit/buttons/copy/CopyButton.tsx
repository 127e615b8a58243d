import { Copy } from 'lucide-react';
import type { ReactNode } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { TooltipSmallInfo } from '../../tooltips/TooltipSmallInfo';
import { ButtonInlineText } from '../ButtonInlineText';
import { useCopyLink } from './useCopyLink';
import './CopyButton.css';

export interface CopyButtonProps {
  link: string;
  /** Rendered after the icon. */
  label?: ReactNode;
  /** Applied to the wrapper around the button. */
  className?: string | undefined;
  labelClassName?: string | undefined;
  disabled?: boolean | undefined;
  /** If set, a click calls this instead of copying the link. */
  onClick?: (() => void) | undefined;
  /** Pass false to hide the icon. */
  icon?: ReactNode;
  tooltipText?: string | undefined;
}

/** Copies a link to the clipboard. */
export function CopyButton({
  link,
  label,
  className,
  labelClassName,
  disabled = false,
  onClick,
  icon = <Copy className="u-small-icon" />,
  tooltipText,
}: CopyButtonProps) {
  const { formatMessage } = useI18n();
  const copyLink = useCopyLink();
  const text = tooltipText ?? formatMessage('CopyButton.tooltip');
  return (
    <TooltipSmallInfo as="span" text={text} position="top" isActive={!disabled} className={className}>
      <ButtonInlineText
        className="CopyButton"
        theme="action"
        disabled={disabled}
        aria-label={label ? undefined : text}
        accessory={icon}
        onClick={onClick ?? (() => void copyLink(link))}
      >
        {label && <span className={labelClassName}>{label}</span>}
      </ButtonInlineText>
    </TooltipSmallInfo>
  );
}
