import { Component, type Point, redraw } from '#engine';
import { FishPicture } from '#src/room/art/fish-picture.ts';
import { type FishKind, fishKinds } from '#src/room/fish/kinds.ts';
import { rounded } from '../records.ts';

const ROW_SPACING = 150;

/** One fish in the centre, and the others clockwise around it, starting on its right. */
function ring(count: number, radius: number): Point[] {
  const others = Array.from({ length: count - 1 }, (_, index) => {
    const angle = (2 * Math.PI * index) / (count - 1) + Math.PI / 2;
    return { x: rounded(radius * Math.sin(angle), 4), y: rounded(radius * Math.cos(angle), 4) };
  });
  return [{ x: 0, y: 0 }, ...others];
}

const row = (count: number): Point[] =>
  Array.from({ length: count }, (_, index) => ({ x: ROW_SPACING * (index - count / 2), y: 0 }));

/** Shows a fish or a group swimming on the spot, centred and shrunk to fit its node. */
export class EditTeamPreview extends Component {
  private places: Point[] = [];

  /** With a radius they make a formation, without one a row. */
  createTeam(kind: FishKind, count: number, radius?: number) {
    const places = radius ? ring(count, radius) : row(count);
    this.places = places;
    const xs = places.map(({ x }) => x);
    const [left, right] = [Math.min(...xs), Math.max(...xs)];
    const width = right - left + fishKinds[kind].width;
    const height = 2 * (radius ?? 0) + fishKinds[kind].height;
    const scale = Math.min(1, this.node.width / width, this.node.height / height);
    redraw(
      this.node,
      <node name={kind} scale={scale} x={(-scale * (left + right)) / 2}>
        {places.map((place) => (
          <FishPicture kind={kind} {...place} ref={(it) => it.play()} />
        ))}
      </node>,
    );
  }

  getTeamOffsets() {
    return this.places;
  }
}
