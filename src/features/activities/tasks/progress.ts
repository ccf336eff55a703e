import { Label, type ProgressBar } from '#engine';

/** Fills a `Meter` and writes on it, by default "3/10". Progress beyond the target is not shown. */
export function showProgress(meter: ProgressBar, progress: number, target: number, caption?: string) {
  meter.progress = target > 0 ? Math.min(1, progress / target) : 1;
  meter.node.find('text', Label)!.string = caption ?? `${Math.min(progress, target)}/${target}`;
}
