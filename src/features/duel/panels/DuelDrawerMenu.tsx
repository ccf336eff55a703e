/*
 * Builds the duel's drawer on the shared `Drawer`, whose button refs the screen below fills in.
 * Leaving goes through a confirmation popup, and the home scene loads only when that popup answers
 * with a truthy value.
 */
import { Label, screen } from '#engine';
import { gx, Popup } from '#framework';
import { Drawer, DrawerSwitch, DrawerTray } from '#src/room/menus/DrawerMenu.tsx';
import { IconButton } from '#ui';

/** The duel's drawer: the exit and the sound switch. */
export class DuelDrawerMenu extends Drawer {
  onBackHomeScene() {
    Popup('GameExitPop').show(
      ({ exitRoom }) => {
        exitRoom.active = true;
        exitRoom.find('label_layout/labelTop', Label)!.string = '对决还未结束 确定要退出吗？';
        // The question takes up the top label alone.
        exitRoom.find('label_layout/labelBottom')!.active = false;
      },
      (leaves) => leaves && gx.SceneManager.loadScene('HomeScene'),
    );
  }
}

export default screen(DuelDrawerMenu, (_, part) => (
  <DrawerTray part={part} width={180} height={244}>
    <IconButton round icon="icon-exit" caption="退出" y={56} ref={part.exitBtn} />
    <DrawerSwitch ref={part.soundBtn} icon="icon-sound" offIcon="icon-mute" caption="声音" y={-48} />
  </DrawerTray>
));
