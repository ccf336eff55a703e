/** Milliseconds over which the figures are averaged. */
const PERIOD = 1000;

/** A line along the page's right edge, where it covers no figures, with the frame rate and the time spent on logic and on drawing. */
export class FrameStats {
  private readonly line = document.createElement('div');
  private since = performance.now();
  private frames = 0;
  private logic = 0;
  private drawing = 0;

  constructor(parent: HTMLElement) {
    this.line.id = 'frame-stats';
    this.line.style.cssText =
      'position:absolute;right:0;bottom:3px;writing-mode:vertical-rl;font:9px monospace;color:#fff9;text-shadow:0 0 2px #000;pointer-events:none';
    parent.appendChild(this.line);
  }

  /** Records a frame that has just been drawn, given the times at which it began and its logic ended. */
  record(began: number, stepped: number) {
    const now = performance.now();
    this.frames++;
    this.logic += stepped - began;
    this.drawing += now - stepped;
    if (now - this.since < PERIOD) return;
    const rate = Math.round((this.frames * 1000) / (now - this.since));
    const mean = (total: number) => (total / this.frames).toFixed(1);
    this.line.textContent = `${rate} fps · logic ${mean(this.logic)} ms · draw ${mean(this.drawing)} ms`;
    this.since = now;
    this.frames = this.logic = this.drawing = 0;
  }
}
