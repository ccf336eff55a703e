/*
 * Lays out an activity page whose banner takes the page's full height. The bubbles, the caller's
 * pictures and the slogan plate are the banner's art, while the button is the frame's child. It
 * keeps no state: the caller supplies the frame's `page`, `part` and `color` and the click
 * handler.
 */
import { type Children, Label } from '#engine';
import { ACTIVITY_PAGE } from '#platform';
import { Bubbles, PushButton, text } from '#ui';
import { Hero, PageFrame, type PageFrameProps, Plate } from '../activity-page.tsx';

interface PosterProps extends Pick<PageFrameProps, 'page' | 'part' | 'color'> {
  slogan: string;
  button: string;
  click: () => void;
  /** The pictures in the middle. */
  children: Children;
}

/** A page that is one large banner with a button. */
export const Poster = ({ slogan, button, click, children, ...frame }: PosterProps) => (
  <PageFrame
    {...frame}
    bannerHeight={ACTIVITY_PAGE.height}
    title={{ size: 68, anchorX: 0.5, x: 0, y: 222, fit: 680 }}
    art={[
      <Bubbles width={860} height={520} />,
      <Hero size={440} y={28}>
        {children}
      </Hero>,
      <Plate width={620} height={50} y={-134}>
        <Label {...text.body} string={slogan} fit={590} />
      </Plate>,
    ]}
  >
    <PushButton text={button} click={click} width={280} height={88} y={-222} />
  </PageFrame>
);
