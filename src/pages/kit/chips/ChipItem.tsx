import { X } from 'lucide-react';
import {
  type KeyboardEvent,
  type MouseEvent,
  type ReactNode,
  type Ref,
  useImperativeHandle,
  useRef,
} from 'react';
import './ChipItem.css';

export interface ChipHandle {
  focus: () => void;
}

export interface ChipProps {
  value: string;
  onDelete: () => void;
  /** Lets the list focus the chip. */
  ref?: Ref<ChipHandle> | undefined;
}

export interface ChipItemProps extends ChipProps {
  /** Shown instead of the value. */
  label?: ReactNode;
  title?: string | undefined;
  beforeElement?: ReactNode;
}

function Chip({
  value,
  label = value,
  title,
  beforeElement,
  onDelete,
  onClick,
  ref,
}: ChipItemProps & { onClick: (event: MouseEvent<HTMLButtonElement>) => void }) {
  const button = useRef<HTMLButtonElement>(null);
  useImperativeHandle(ref, () => ({ focus: () => button.current?.focus() }));

  const handleKeyDown = (event: KeyboardEvent) => {
    if (event.key === 'Backspace') onDelete();
    // Space would activate the button and delete the chip when the user only meant to keep typing.
    if (event.key === ' ') event.preventDefault();
  };

  return (
    <button
      ref={button}
      type="button"
      className="ChipItem"
      title={title}
      data-private="lipsum"
      onClick={onClick}
      onKeyDown={handleKeyDown}
    >
      {beforeElement}
      <bdi className="u-cut">{label}</bdi>
      <X className="ChipItem__cross" aria-hidden />
    </button>
  );
}

/** The default chip of a `ChipsList`. A click anywhere on the chip deletes it. */
export function ChipItem(props: ChipItemProps) {
  return <Chip {...props} onClick={props.onDelete} />;
}

/** Like `ChipItem`, but only a click on the cross deletes the chip. */
export function ChipItemV2(props: ChipItemProps) {
  const deleteOnCross = ({ target }: MouseEvent) => {
    if (target instanceof Element && target.closest('.ChipItem__cross')) props.onDelete();
  };
  return <Chip {...props} onClick={deleteOnCross} />;
}
