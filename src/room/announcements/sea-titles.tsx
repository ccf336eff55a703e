import { clamp, type PropsOf, Sprite } from '#engine';

/** The titles of a seacraft season's first ten places, from the top down. */
export const SEA_TITLES = [
  '海神',
  '海军元帅',
  '海军大将',
  '海军上将',
  '海军中将',
  '海军少将',
  '海军大校',
  '海军上校',
  '海军中校',
  '海军少校',
];

/** Titles count from 1; those beyond the table show as its last. */
const capped = (title: number) => clamp(title, 1, SEA_TITLES.length);

export const seaTitleName = (title: number) => SEA_TITLES[capped(title) - 1]!;

export const TitleMedal = ({ title, size, ...rest }: PropsOf<Sprite> & { title: number; size: number }) => (
  <Sprite picture={`sea-title-${capped(title)}`} width={size} height={size} {...rest} />
);
