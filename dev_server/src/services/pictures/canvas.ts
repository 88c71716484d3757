import { crc32, deflateSync } from 'node:zlib';

/** Six hexadecimal digits, without "#". */
export type Colour = string;
export type Point = readonly [number, number];

const channels = (colour: Colour): [number, number, number] => {
  const value = Number.parseInt(colour, 16);
  return [(value >> 16) & 255, (value >> 8) & 255, value & 255];
};

const distanceToSegment = (x: number, y: number, [ax, ay]: Point, [bx, by]: Point): number => {
  const [dx, dy] = [bx - ax, by - ay];
  const length = dx * dx + dy * dy;
  const along = length === 0 ? 0 : Math.min(1, Math.max(0, ((x - ax) * dx + (y - ay) * dy) / length));
  return Math.hypot(x - ax - along * dx, y - ay - along * dy);
};

/** A picture in memory: shapes with smooth edges, written as a PNG file. */
export class Canvas {
  readonly width: number;
  readonly height: number;
  private readonly pixels: Uint8Array;

  constructor(width: number, height: number, ground: Colour) {
    this.width = width;
    this.height = height;
    this.pixels = new Uint8Array(width * height * 3);
    const colour = channels(ground);
    for (let at = 0; at < this.pixels.length; at += 3) this.pixels.set(colour, at);
  }

  /** Paints where `distance` is below zero; the half pixel around zero is blended. */
  private paint(
    points: readonly Point[],
    margin: number,
    colour: Colour,
    distance: (x: number, y: number) => number,
  ) {
    const ink = channels(colour);
    const xs = points.map(([x]) => x);
    const ys = points.map(([, y]) => y);
    const right = Math.min(this.width, Math.ceil(Math.max(...xs) + margin + 1));
    const bottom = Math.min(this.height, Math.ceil(Math.max(...ys) + margin + 1));
    for (let y = Math.max(0, Math.floor(Math.min(...ys) - margin - 1)); y < bottom; y++) {
      for (let x = Math.max(0, Math.floor(Math.min(...xs) - margin - 1)); x < right; x++) {
        const cover = Math.min(1, 0.5 - distance(x + 0.5, y + 0.5));
        if (cover <= 0) continue;
        const at = (y * this.width + x) * 3;
        for (const channel of [0, 1, 2] as const) {
          const ground = this.pixels[at + channel] ?? 0;
          this.pixels[at + channel] = Math.round(ground + (ink[channel] - ground) * cover);
        }
      }
    }
  }

  line(points: readonly Point[], thickness: number, colour: Colour): void {
    const segments = points.slice(1).map((end, index) => [points[index] ?? end, end] as const);
    this.paint(points, thickness, colour, (x, y) => {
      let nearest = Number.POSITIVE_INFINITY;
      for (const [from, to] of segments) nearest = Math.min(nearest, distanceToSegment(x, y, from, to));
      return nearest - thickness / 2;
    });
  }

  disc(centre: Point, radius: number, colour: Colour): void {
    this.line([centre, centre], radius * 2, colour);
  }

  polygon(points: readonly Point[], colour: Colour): void {
    this.paint(points, 0, colour, (x, y) => {
      let nearest = Number.POSITIVE_INFINITY;
      let inside = false;
      points.forEach((to, index) => {
        const from = points.at(index - 1) ?? to;
        nearest = Math.min(nearest, distanceToSegment(x, y, from, to));
        const crosses = from[1] > y !== to[1] > y;
        if (crosses && x < from[0] + ((y - from[1]) / (to[1] - from[1])) * (to[0] - from[0]))
          inside = !inside;
      });
      return inside ? -nearest : nearest;
    });
  }

  box(left: number, top: number, width: number, height: number, colour: Colour): void {
    const [right, bottom] = [left + width, top + height];
    this.polygon(
      [
        [left, top],
        [right, top],
        [right, bottom],
        [left, bottom],
      ],
      colour,
    );
  }

  png(): Uint8Array<ArrayBuffer> {
    const chunk = (type: string, content: Uint8Array): Buffer => {
      const body = Buffer.concat([Buffer.from(type, 'latin1'), content]);
      const framed = Buffer.alloc(body.length + 8);
      framed.writeUInt32BE(content.length, 0);
      body.copy(framed, 4);
      framed.writeUInt32BE(crc32(body), body.length + 4);
      return framed;
    };
    const header = Buffer.alloc(13);
    header.writeUInt32BE(this.width, 0);
    header.writeUInt32BE(this.height, 4);
    header.set([8, 2, 0, 0, 0], 8);
    const stride = this.width * 3;
    const rows = Buffer.alloc((stride + 1) * this.height);
    for (let y = 0; y < this.height; y++)
      rows.set(this.pixels.subarray(y * stride, (y + 1) * stride), y * (stride + 1) + 1);
    return new Uint8Array(
      Buffer.concat([
        Buffer.from('89504e470d0a1a0a', 'hex'),
        chunk('IHDR', header),
        chunk('IDAT', deflateSync(rows)),
        chunk('IEND', Buffer.alloc(0)),
      ]),
    );
  }
}
