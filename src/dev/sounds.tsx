/*
 * Shows a scrollable grid of buttons, catalogue sounds first and catch sounds after them. Each
 * button passes its own name to the function that decides between a one-off sound and music.
 */
import { Layout, ScrollView } from '#engine';
import { Sound } from '#framework';
import { PushButton } from '#ui';
import '#src/room/fish/fish.ts';
import { soundNames } from '#src/ui/sounds/catalogue.ts';
import { catchSounds } from '#src/ui/sounds/catch-sounds.ts';
import { themes } from '#src/ui/sounds/music.ts';

/** Music plays until the next one is chosen. */
function listenTo(name: string) {
  // Only names with a theme reach the stop below.
  if (!themes[name]) return Sound.playSound(name);
  Sound.stopAll();
  Sound.playMusic(name);
}

/** A play button for every sound. */
export const sounds = () => (
  <ScrollView fill>
    <Layout type="grid" grows gapX={8} gapY={8} width={1270}>
      {[...soundNames, ...catchSounds.keys()].map((name) => (
        <PushButton text={name} look="plain" width={300} height={56} click={() => listenTo(name)} />
      ))}
    </Layout>
  </ScrollView>
);
