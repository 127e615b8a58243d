import { type CSSProperties, type ReactNode, useEffect, useId, useRef } from 'react';
import { useLatest } from '../hooks/useLatest';
import { classNames } from '../utils/classNames';
import './RoundProgress.css';

const DEFAULT_SIZE = 100;
/** The ring's circumference at the default size. */
const DASH_ARRAY = 314;

interface RoundProgressProps {
  /** In pixels. */
  size?: number | undefined;
  /** The fraction of the ring that empties, from 0 to 1. */
  value?: number | undefined;
  /** In seconds. */
  duration?: number | undefined;
  /** In pixels. */
  lineWidth?: number | undefined;
  isVisible?: boolean | undefined;
  paused?: boolean | undefined;
  className?: string | undefined;
  onAnimationEnd?: (() => void) | undefined;
  /** Rendered in the centre of the ring. */
  children?: ReactNode;
}

/** A thin ring that empties over a given time. */
export function RoundProgress({
  size = DEFAULT_SIZE,
  value = 1,
  duration = 0,
  lineWidth = 1,
  isVisible = true,
  paused = false,
  className,
  onAnimationEnd,
  children,
}: RoundProgressProps) {
  const id = useId();
  const circleId = `RoundProgressCircle-${id}`;
  const clipId = `RoundProgressClip-${id}`;
  const dash = (DASH_ARRAY / DEFAULT_SIZE) * size;
  const style = {
    width: size,
    height: size,
    '--RoundProgress-end': -dash * value,
    '--RoundProgress-duration': `${duration}s`,
    '--RoundProgress-play': paused ? 'paused' : 'running',
  } as CSSProperties;
  return (
    <div
      className={classNames('RoundProgress', isVisible && 'RoundProgress--isVisible', className)}
      style={style}
    >
      <svg width={size} height={size} aria-hidden="true">
        <defs>
          <circle id={circleId} cx={size / 2} cy={size / 2} r={size / 2} strokeDasharray={dash} />
          <clipPath id={clipId}>
            <use href={`#${circleId}`} />
          </clipPath>
        </defs>
        {/* The clip path hides the outer half of the stroke. */}
        <use href={`#${circleId}`} clipPath={`url(#${clipId})`} strokeWidth={2 * lineWidth} />
      </svg>
      {isVisible && onAnimationEnd && (
        <Countdown duration={duration} isPaused={paused} onEnd={onAnimationEnd} />
      )}
      {children}
    </div>
  );
}

interface CountdownProps {
  duration: number;
  isPaused: boolean;
  onEnd: () => void;
}

/** Uses a timer because a hidden window only fires `animationend` once it becomes visible again. */
function Countdown({ duration, isPaused, onEnd }: CountdownProps) {
  const latest = useLatest(onEnd);
  const remaining = useRef<number | null>(duration * 1000);
  useEffect(() => {
    const left = remaining.current;
    if (isPaused || left === null) return;
    const start = performance.now();
    const timer = setTimeout(() => {
      remaining.current = null;
      latest.current();
    }, left);
    return () => {
      clearTimeout(timer);
      if (remaining.current !== null) remaining.current = left - (performance.now() - start);
    };
  }, [isPaused, latest]);
  return null;
}
