/*
 * Draws a backdrop whose enter and leave phases come from `AnimatedInOut`. `Backdrop` uses
 * `isVisible` and `asPortal` itself and hands the other props, with the current phase, to
 * `BackdropLayer`. That component turns the phase flags into CSS classes and also passes them to
 * the `children` function, so the content can animate in step.
 */
import { type ReactNode, useRef } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { AnimatedInOut, type AnimatedInOutRenderArgument } from '../animation/AnimatedInOut';
import { useEndIfNotAnimated } from '../animation/useEndIfNotAnimated';
import { classNames } from '../utils/classNames';
import { Portal } from './Portal';
import './Backdrop.css';

export interface BackdropProps {
  isVisible: boolean;
  /** If set, the backdrop acts as a button labelled "Close". */
  onClick?: (() => void) | undefined;
  className?: string | undefined;
  transparent?: boolean | undefined;
  /** Blurs the page behind. */
  blurred?: boolean | undefined;
  /** If false, the backdrop renders in place, so elements stacked above it there stay on top. */
  asPortal?: boolean | undefined;
  children?: ((phase: Omit<AnimatedInOutRenderArgument, 'props'>) => ReactNode) | undefined;
}

/** Covers the whole window. */
export function Backdrop({ isVisible, asPortal = true, ...layerProps }: BackdropProps) {
  return (
    <AnimatedInOut
      isVisible={isVisible}
      hasPreEntering
      render={(phase) => {
        // The render callback is not a component, so the hooks that need the phase live in
        // `BackdropLayer`.
        const layer = <BackdropLayer {...layerProps} phase={phase} />;
        return asPortal ? <Portal>{layer}</Portal> : layer;
      }}
    />
  );
}

interface BackdropLayerProps extends Omit<BackdropProps, 'isVisible' | 'asPortal'> {
  phase: AnimatedInOutRenderArgument;
}

function BackdropLayer({
  phase: { props, ...flags },
  onClick,
  className,
  transparent,
  blurred,
  children,
}: BackdropLayerProps) {
  const { formatMessage } = useI18n();
  const layer = useRef<HTMLDivElement>(null);
  useEndIfNotAnimated(layer, flags);
  // Without `onClick` this is undefined, and spreading undefined adds no role, label or handler.
  const button = onClick && {
    role: 'button',
    'aria-label': formatMessage('_.buttons.close'),
    // Drops the click event, so the caller's function runs without arguments.
    onClick: () => onClick(),
  };
  // The order of the spreads matters: what follows `props` replaces attributes of the same name in
  // it. While the layer leaves, `inert` keeps further clicks from calling `onClick` again.
  return (
    <div
      {...props}
      {...button}
      ref={layer}
      inert={flags.isLeaving}
      className={classNames(
        'Backdrop',
        className,
        flags.isPreEntering && 'Backdrop--preAnimationIn',
        flags.isEntering && 'Backdrop--animationIn',
        flags.isLeaving && 'Backdrop--animationOut',
        transparent && 'Backdrop--transparent',
        blurred && 'Backdrop--translucent',
      )}
    >
      {children?.(flags)}
    </div>
  );
}
