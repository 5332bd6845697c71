import { type ComponentProps, type Ref, useEffect, useEffectEvent, useImperativeHandle, useRef } from 'react';
import { Logger } from '#design/logger';
import { styledWith } from '#design/styleProps';
import type { PngFrame, ScreenSpec } from '#shared/libs/rimo/codec/decodedMessage';
import type { BitmapFrame, PointerChange } from '#shared/libs/rimo/fastPath/fastPathCallbacks';
import { makeBitmapFrameRenderer } from './bitmapFrameRenderer';
import { getDrawingContext } from './getDrawingContext';
import { makePngFrameRenderer, type PngFrameRenderer } from './pngFrameRenderer';
import { setPointer } from './setPointer';
import { useSizeReports } from './useSizeReports';

const logger = new Logger('CanvasRenderer');

/** The picture is shown smaller where it doesn't fit, and never larger. */
const Surface = styledWith('canvas')<{ isHidden: boolean }>(
  { position: 'absolute', width: '100%', height: '100%', objectFit: 'scale-down', outline: 'none' },
  // Keeps its size, which a desktop wants to know before there is a picture.
  ({ isHidden }) => isHidden && { visibility: 'hidden' },
);

/** What draws on the surface, past React. */
export type CanvasHandle = {
  setPointer(pointer: PointerChange): void;
  renderPngFrame(frame: PngFrame): void;
  renderBitmapFrame(frame: BitmapFrame): void;
  /** Empties the surface, too. */
  setResolution(resolution: { width: number; height: number }): void;
  /** Leaves nothing of the picture. */
  clear(): void;
  focus(): void;
  /** The size at which the surface is shown, with the scale that it would like. */
  getSize(): ScreenSpec;
};

type CanvasEvents = Pick<
  ComponentProps<'canvas'>,
  'onKeyDown' | 'onKeyUp' | 'onMouseMove' | 'onMouseDown' | 'onMouseUp' | 'onContextMenu' | 'onBlur'
>;

type CanvasRendererProps = CanvasEvents & {
  ref: Ref<CanvasHandle>;
  /** Names the picture for those who don't see it. */
  label: string;
  onMouseWheel(event: WheelEvent): void;
  /** Called with another size, once it stays. */
  onResize?(screenSpec: ScreenSpec): void;
  hidden: boolean;
  /** Whether the surface wants all pixels of a dense screen. */
  isHiDpi?: boolean;
};

/** Fills its positioned surroundings with the picture of a remote screen, and hears what the user does on it. */
export function CanvasRenderer({
  ref,
  label,
  onMouseWheel,
  onResize,
  hidden,
  isHiDpi = false,
  ...events
}: CanvasRendererProps) {
  const canvas = useRef<HTMLCanvasElement>(null);
  const pngFrames = useRef<PngFrameRenderer>(null);
  const renderBitmapFrame = useRef<(frame: BitmapFrame) => void>(null);
  const getSize = useSizeReports(canvas, { onResize, isHidden: hidden, isHiDpi });

  useImperativeHandle(
    ref,
    () => ({
      setPointer: (pointer) => canvas.current && setPointer(canvas.current, pointer),
      renderPngFrame: (frame) => pngFrames.current?.pushFrame(frame),
      renderBitmapFrame: (frame) => renderBitmapFrame.current?.(frame),
      setResolution({ width, height }) {
        if (!canvas.current) return;
        Object.assign(canvas.current, { width, height });
        logger.debug(`Canvas resolution set to ${width}x${height}.`);
      },
      clear() {
        if (!canvas.current) return;
        const { width, height } = canvas.current;
        getDrawingContext(canvas.current)?.clearRect(0, 0, width, height);
      },
      focus: () => canvas.current?.focus(),
      getSize,
    }),
    [getSize],
  );

  useEffect(() => {
    if (!canvas.current) return;
    renderBitmapFrame.current = makeBitmapFrameRenderer(canvas.current);
    const renderer = makePngFrameRenderer(canvas.current);
    pngFrames.current = renderer;
    return renderer.stop;
  }, []);

  const handleWheel = useEffectEvent(onMouseWheel);
  useEffect(() => {
    const element = canvas.current;
    const handle = (event: WheelEvent) => handleWheel(event);
    // React's own listener can't keep the page from scrolling.
    element?.addEventListener('wheel', handle, { passive: false });
    return () => element?.removeEventListener('wheel', handle);
  }, []);

  return (
    <Surface
      ref={canvas}
      // A screen reader passes all keys on, too.
      role="application"
      aria-label={label}
      tabIndex={-1}
      isHidden={hidden}
      // A button that is released beside the surface is released on it, too.
      onPointerDown={({ currentTarget, pointerId }) => currentTarget.setPointerCapture(pointerId)}
      {...events}
    />
  );
}
