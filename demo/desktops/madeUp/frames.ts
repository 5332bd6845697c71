import { joinBytes, uint16, uint32 } from '#common/rdp/bytes';
import { readChannelData } from '#common/rdp/channelData';
import { writeFastPathUpdate } from '#common/rdp/fastPathUpdates';
import { readFrames } from '#common/rdp/frames';
import { DataType, PduType, readSharePdu } from '#common/rdp/sharePdus';

const SURFACE_COMMANDS = 4;
const FRAME_MARKER = 4;

/** So many pictures may be on their way before the next one is painted. */
const FRAMES_AHEAD = 2;

/** A larger change takes longer to decode than to travel, and tells nothing about the way. */
const SMALL_CHANGE = 4;

/** Sends pictures as fast as the viewer acknowledges them, and no faster. */
export class Frames {
  #last = 0;
  #acknowledged = 0;
  /** When the last picture left, if it can tell how long the way is. */
  #sentAt: number | undefined;

  get isWaiting(): boolean {
    return this.#last - this.#acknowledged >= FRAMES_AHEAD;
  }

  /** Puts the changes of one picture between marks. The viewer answers the last one. */
  wrap(changes: Uint8Array[]): Uint8Array[] {
    this.#last++;
    this.#sentAt = changes.length <= SMALL_CHANGE ? performance.now() : undefined;
    return [...this.#mark(0), ...changes, ...this.#mark(1)];
  }

  /** Takes an answer of the viewer, and tells how many milliseconds the way to it and back takes. */
  acknowledge(response: Uint8Array): number | undefined {
    for (const message of readFrames(response)) {
      const pdu = readSharePdu(readChannelData(message));
      if (pdu.type !== PduType.Data || pdu.dataType !== DataType.FrameAcknowledge) continue;
      this.#acknowledged = Math.max(this.#acknowledged, pdu.content.uint32());
      if (this.#acknowledged === this.#last && this.#sentAt) return performance.now() - this.#sentAt;
    }
    return undefined;
  }

  /** A viewer with a new screen answers for none of the old pictures. */
  forget(): void {
    this.#acknowledged = this.#last;
  }

  #mark(action: number): Uint8Array[] {
    const command = joinBytes(uint16(FRAME_MARKER), uint16(action), uint32(this.#last));
    return writeFastPathUpdate(SURFACE_COMMANDS, command);
  }
}
