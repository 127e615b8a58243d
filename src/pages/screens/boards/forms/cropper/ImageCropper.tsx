/*
 * Lets the user choose a rectangle on a picture and hands the cut picture over as a new file. The
 * file is read into a data URL, and the dialog appears once that has succeeded. When the picture
 * has loaded, `placeImage` computes two boxes in pixels of the display area: where the picture
 * lies and what is cut out. Pointer gestures and arrow keys change the second one through the
 * functions of `cropBox`, which keep it inside the first. On confirmation the box is converted to
 * the picture's own pixels and cut asynchronously, and the result counts only if the same file is
 * still open.
 */
import {
  type CSSProperties,
  type KeyboardEvent,
  type PointerEvent,
  type RefObject,
  useEffect,
  useRef,
  useState,
} from 'react';
import { useI18n } from '../../../../../i18n/useI18n';
import { captureException } from '../../../../../model/utils/captureException';
import { ButtonsBar } from '../../../../kit/buttons/ButtonsBar';
import { BackdropCardModal } from '../../../../kit/modals/BackdropCardModal';
import { CardModalContentHeader } from '../../../../kit/modals/CardModalContentHeader';
import {
  type AspectRatio,
  type Box,
  CROP_HANDLES,
  type CropHandle,
  createCropBox,
  findHandle,
  fitImage,
  getHandlePosition,
  getTargetRatio,
  moveCropBox,
  resizeCropBox,
  toImagePixels,
} from './cropBox';
import { cropImage } from './cropImage';
import './ImageCropper.css';

export type { AspectRatio };

/** How far an arrow key moves the box or its edge, in pixels. */
const KEY_STEP = 10;

/**
 * Keys without an entry are left alone by `handleKey`.
 */
const ARROWS: Readonly<Record<string, { dx: number; dy: number }>> = {
  ArrowLeft: { dx: -KEY_STEP, dy: 0 },
  ArrowRight: { dx: KEY_STEP, dy: 0 },
  ArrowUp: { dx: 0, dy: -KEY_STEP },
  ArrowDown: { dx: 0, dy: KEY_STEP },
};

interface ImageCropperProps extends CropFormProps {
  isOpen: boolean;
}

interface CropFormProps {
  file: File | null;
  aspectRatio?: AspectRatio | undefined;
  /** Shows which part is visible where the image is displayed in a circle. */
  showCircle?: boolean | undefined;
  onClose: () => void;
  /** Called with the cut image, before `onClose`. */
  onCrop: (file: File) => void;
}

/** A dialog that cuts a rectangle out of an image. */
export function ImageCropper({ isOpen, ...props }: ImageCropperProps) {
  const { file } = props;
  const url = useDataUrl(file);
  // The file whose dialog is open now. `crop` compares it with its own file after waiting, which a
  // prop captured at the click couldn't tell.
  const openFile = useRef<File | null>(null);
  useEffect(() => {
    openFile.current = isOpen ? file : null;
    // Also runs on unmounting, so a cut that ends later finds null and is dropped.
    return () => {
      openFile.current = null;
    };
  }, [isOpen, file]);
  return (
    <BackdropCardModal isVisible={isOpen && url !== null} onClose={props.onClose}>
      <CropForm {...props} url={url ?? ''} openFile={openFile} />
    </BackdropCardModal>
  );
}

/** Returns null until the file has been read. */
function useDataUrl(file: File | null): string | null {
  // The URL is stored with its file. Right after a change of file, the old URL no longer matches
  // and null is returned instead of the wrong picture.
  const [result, setResult] = useState<{ file: File; url: string } | null>(null);
  useEffect(() => {
    if (!file) return;
    const reader = new FileReader();
    reader.onload = () => setResult({ file, url: String(reader.result) });
    // The result stays unset after a failure, so the URL remains null and the dialog stays hidden.
    reader.onerror = () => captureException(reader.error);
    reader.readAsDataURL(file);
    // Stops an unfinished read, so that its `onload` can't store a file that has been replaced
    // meanwhile.
    return () => reader.abort();
  }, [file]);
  return result && result.file === file ? result.url : null;
}

function CropForm({
  file,
  url,
  aspectRatio,
  showCircle = false,
  openFile,
  onClose,
  onCrop,
}: CropFormProps & { url: string; openFile: RefObject<File | null> }) {
  const { formatMessage } = useI18n();
  const ratio = getTargetRatio(aspectRatio);
  const area = useRef<HTMLDivElement>(null);
  const imageRef = useRef<HTMLImageElement>(null);
  // The place of the fitted picture within the area. It and `box` are null until the picture has
  // loaded, and gestures, keys and the crop button do nothing before that.
  const [image, setImage] = useState<Box | null>(null);
  const [box, setBox] = useState<Box | null>(null);
  // A ref changes at once. State would change with the next render, and a quick second click could
  // start another cut.
  const isCropping = useRef(false);

  // Needs the picture's natural size, so it runs on `load`. A picture of 800 × 400 in an area of
  // 400 × 400 is placed at (0, 100) with 400 × 200, and with a ratio of 1 the first box is 160 ×
  // 160 at (120, 120).
  const placeImage = () => {
    if (!area.current || !imageRef.current) return;
    const { naturalWidth, naturalHeight } = imageRef.current;
    const { clientWidth: width, clientHeight: height } = area.current;
    const fitted = fitImage(naturalWidth / naturalHeight, { width, height });
    setImage(fitted);
    setBox(createCropBox(fitted, ratio));
  };
  const startGesture = (event: PointerEvent) => {
    // Only the main button starts a gesture.
    if (!box || !image || !area.current || event.button !== 0) return;
    // The boxes are measured from the corner of the area, but the event from that of the window.
    const { left, top } = area.current.getBoundingClientRect();
    const [x, y] = [event.clientX - left, event.clientY - top];
    // Handles come before the inside of the box, because their reach overlaps it. A press that is
    // neither near a handle nor inside does nothing.
    const handle = findHandle(box, x, y);
    const isInside = x >= box.x && x <= box.x + box.width && y >= box.y && y <= box.y + box.height;
    if (handle) {
      // Resizing applies each step to the current box, since the limits may have changed it.
      followPointer(event, ({ dx, dy }) =>
        setBox((current) => current && resizeCropBox(current, handle, { dx, dy }, image, ratio)),
      );
    } else if (isInside) {
      // Moving starts from the box at the press and uses the total distance. A box of width 100 at
      // x = 100 in a picture of width 400 stops at 300. If the pointer went 350 to the right, it
      // must come back to less than 200 before the box follows again, so the grabbed point stays
      // under it.
      followPointer(event, ({ totalX, totalY }) =>
        setBox(moveCropBox(box, box.x + totalX, box.y + totalY, image)),
      );
    }
  };
  const handleKey = (event: KeyboardEvent) => {
    const arrow = ARROWS[event.key];
    if (!arrow || !image) return;
    // Keeps the arrow keys from scrolling. Other keys have returned before this and keep their
    // usual effect.
    event.preventDefault();
    const resize = (current: Box) => {
      // With Shift, the vertical arrows drag the bottom edge and the horizontal ones the right
      // edge. Shift and ArrowUp turn a box of 100 × 100 into 100 × 90, or into 90 × 90 with a
      // ratio of 1.
      const handle: CropHandle = arrow.dx === 0 ? 's' : 'e';
      return resizeCropBox(current, handle, arrow, image, ratio);
    };
    const move = (current: Box) => moveCropBox(current, current.x + arrow.dx, current.y + arrow.dy, image);
    setBox((current) => current && (event.shiftKey ? resize(current) : move(current)));
  };
  const crop = async () => {
    if (!box || !image || !imageRef.current || !file || isCropping.current) return;
    isCropping.current = true;
    try {
      const { naturalWidth: width, naturalHeight: height } = imageRef.current;
      const cropped = await cropImage(imageRef.current, toImagePixels(box, image, { width, height }), file);
      // The user may have closed the dialog or chosen another image meanwhile.
      if (!cropped || openFile.current !== file) return;
      onCrop(cropped);
      onClose();
    } finally {
      // Reached after success, after a dropped result and after an error, so the button works
      // again in each case.
      isCropping.current = false;
    }
  };
  return (
    <div className="ImageCropper">
      <CardModalContentHeader>{formatMessage('ImageCropper.title')}</CardModalContentHeader>
      <div ref={area} className="ImageCropper__area" dir="ltr" onPointerDown={startGesture}>
        <img
          ref={imageRef}
          src={url}
          alt={formatMessage('ImageCropper.previewAlt')}
          draggable={false}
          style={{ visibility: image ? undefined : 'hidden' }}
          onLoad={placeImage}
        />
        {box && (
          // biome-ignore lint/a11y/useSemanticElements: a fieldset can't be focused
          <div
            className="ImageCropper__box"
            role="group"
            // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys move it
            tabIndex={0}
            aria-label={formatMessage('ImageCropper.title')}
            style={toStyle(box)}
            onKeyDown={handleKey}
          >
            {showCircle && <span className="ImageCropper__circle" />}
          </div>
        )}
        {box &&
          CROP_HANDLES.map((handle) => (
            <i
              key={handle}
              className="ImageCropper__handle"
              style={{ ...toStyle(getHandlePosition(box, handle)), cursor: `${handle}-resize` }}
            />
          ))}
      </div>
      <ButtonsBar
        ids={['cancel', 'crop']}
        disabledIds={box ? [] : ['crop']}
        renderButton={(id) => formatMessage(id === 'crop' ? 'ImageCropper.crop' : '_.buttons.cancel')}
        onClick={(id) => (id === 'crop' ? void crop() : onClose())}
      />
    </div>
  );
}

/**
 * Handles pass only a position. Their width and height stay undefined and are left to the style
 * sheet.
 */
function toStyle({ x, y, width, height }: Partial<Box>): CSSProperties {
  return { left: x, top: y, width, height };
}

interface Movement {
  /** Since the previous movement, in pixels. */
  dx: number;
  dy: number;
  /** Since the start of the gesture. */
  totalX: number;
  totalY: number;
}

/** Reports the pointer's movements anywhere in the window until its button is released. */
function followPointer(start: PointerEvent, onMove: (movement: Movement) => void): void {
  const controller = new AbortController();
  const { signal } = controller;
  // The position at the previous event, from which `dx` and `dy` are measured.
  let last = { x: start.clientX, y: start.clientY };
  const move = ({ clientX: x, clientY: y }: globalThis.PointerEvent) => {
    // For a press at x = 100 and events at 110 and 125, `dx` is 10 and then 15, while `totalX` is
    // 10 and then 25.
    const movement = { dx: x - last.x, dy: y - last.y, totalX: x - start.clientX, totalY: y - start.clientY };
    last = { x, y };
    onMove(movement);
  };
  // Listens on the window, so the gesture goes on when the pointer leaves the box or the area. The
  // shared signal removes all three listeners with one `abort`.
  addEventListener('pointermove', move, { signal });
  for (const end of ['pointerup', 'pointercancel'] as const)
    addEventListener(end, () => controller.abort(), { signal });
}
