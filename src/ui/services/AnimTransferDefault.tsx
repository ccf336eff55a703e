import { Component, having, Sprite, screen, stage, world } from '#engine';

/** Drifts through the water and comes in again at the other side. */
class Drifter extends Component {
  /** Units a second, to the right and upwards. */
  speedX = 0;
  speedY = 0;
  /** How far it sways across its way. */
  sway = 0;
  private time = world.random() * 6;
  private swayed = 0;

  override update(seconds: number) {
    const { node, speedX, speedY } = this;
    this.time += seconds;
    const swaying = Math.sin(this.time * 1.4) * this.sway;
    const step = swaying - this.swayed;
    this.swayed = swaying;
    node.x = around(node.x + speedX * seconds + (speedY ? step : 0), stage.root.width + node.width);
    node.y = around(node.y + speedY * seconds + (speedX ? step : 0), stage.root.height + node.height);
    // The tail beats.
    if (speedX) node.skewY = Math.sin(this.time * 5) * 5;
  }
}

/** Lets what leaves a stretch about the middle come in again at its other end. */
const around = (place: number, length: number) =>
  place > length / 2 ? place - length : place < -length / 2 ? place + length : place;

const fish = (picture: string, size: number, x: number, y: number, speed: number, opacity = 255) => (
  <Sprite
    picture={picture}
    width={size}
    height={size}
    x={x}
    y={y}
    opacity={opacity}
    // The pictures look to the left.
    scaleX={speed > 0 ? -1 : 1}
    also={having(Drifter, { speedX: speed, sway: 14 })}
  />
);

const bubble = (size: number, x: number, y: number) => (
  <Sprite
    picture="air-bubble"
    width={size}
    height={size}
    x={x}
    y={y}
    also={having(Drifter, { speedY: 40 + size, sway: 10 })}
  />
);

/** Sea animals that swim about while a scene changes. */
export default screen('AnimTransferDefault', () => (
  <node>
    {fish('icon-fish', 54, -480, 40, 46, 120)}
    {fish('icon-fish', 46, -540, 4, 46, 120)}
    {fish('jellyfish', 84, 470, 150, -14, 190)}
    {fish('turtle', 130, 330, -70, -34)}
    {fish('blowfish', 118, -390, -40, 40)}
    {fish('icon-fish', 96, -60, -100, 62)}
    {fish('octopus', 92, 540, -120, -12)}
    {[16, 26, 12, 34, 18, 22, 14, 30].map((size, index) =>
      bubble(size, [-560, -430, -280, -90, 130, 290, 420, 580][index] ?? 0, ((index * 173) % 700) - 350),
    )}
  </node>
));
