import { Component, having, Sprite, screen, stage, world } from '#engine';

/** Swims across the screen and comes in again at the other side. */
class Crossing extends Component {
  /** Units a second, to the right. */
  speed = 0;
  private time = world.random() * 6;

  override update(seconds: number) {
    const { node } = this;
    this.time += seconds;
    const way = stage.root.width + node.width;
    node.x += this.speed * seconds;
    if (Math.abs(node.x) > way / 2) node.x -= Math.sign(node.x) * way;
    node.y += Math.cos(this.time * 1.4) * 16 * seconds;
    // The tail beats.
    node.skewY = Math.sin(this.time * 5) * 5;
  }
}

const fish = (picture: string, size: number, x: number, y: number, speed: number) => (
  <Sprite
    picture={picture}
    width={size}
    height={size}
    x={x}
    y={y}
    // The pictures look to the left.
    scaleX={speed > 0 ? -1 : 1}
    also={having(Crossing, { speed })}
  />
);

/** Sea animals that swim about while a scene changes. */
export default screen('AnimTransferDefault', () => (
  <node>
    {fish('icon-fish', 56, -480, 44, 46)}
    {fish('icon-fish', 48, -544, 8, 46)}
    {fish('jellyfish', 84, 470, 150, -14)}
    {fish('turtle', 130, 330, -60, -34)}
    {fish('blowfish', 118, -390, -40, 40)}
    {fish('clownfish', 92, -60, -90, 62)}
    {fish('octopus', 92, 540, -70, -12)}
  </node>
));
