import { Component, type ComponentClass, type Screen, screen } from '#engine';
import { features, SceneCanvas, screens } from '#framework';
import { screenFiles } from '../src/screens.gen.ts';

class Scene extends Component {}

const empty = (script: ComponentClass, name: string) =>
  screen(
    script,
    () => (
      <SceneCanvas>
        <node name="layer" />
      </SceneCanvas>
    ),
    { name },
  ) as Screen;

/** Puts empty scenes and layers in the place of the game's own, for tests of the navigation between them. */
export function useEmptyScenes(names: string[], script: ComponentClass = Scene) {
  const files = names.map((name) => [name, async () => ({ default: empty(script, name) })]);
  // The features' scene installers need the real scenes, so none are installed.
  features.install([]);
  screens.setFiles({ ...screenFiles, ...Object.fromEntries(files) });
}
