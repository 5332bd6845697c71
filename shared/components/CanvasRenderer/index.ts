export { type CanvasHandle, CanvasRenderer } from './CanvasRenderer';
