/*
 * Binds each special kind's name to the class that runs it. The room gets these bindings when
 * install is called, and several kinds share one class where they differ only in data or looks.
 */
import { addFishScript } from '#src/room/fish/layer.ts';
import { Turtle } from '../turtle/turtle.ts';
import { CrystalBoss, CrystalFish, RandomCrystalFish } from './crystal-fish.ts';
import { GoldenShark } from './golden-shark.ts';
import { Koi } from './koi.ts';
import { Mermaid } from './mermaid.ts';
import { Nezha } from './nezha.ts';
import { PhoneCreditFish } from './phone-credit-fish.ts';
import { Pirate, PirateCaptain } from './pirates.ts';
import { King, SuitFish } from './poker-fish.ts';
import { ShrimpSoldier } from './shrimp-soldier.ts';
import { TreasureBox } from './treasure-box.tsx';

/** Gives the special kinds their scripts. */
export default function install() {
  addFishScript('fish_baoxiang', TreasureBox);
  addFishScript('fish_guichengxiang', Turtle);
  addFishScript('fish_meirenyu', Mermaid);
  addFishScript('fish_nezha', Nezha);
  addFishScript('fish_xiabing', ShrimpSoldier);

  // SuitFish looks up its card by the kind's name, so these four names must match the keys of its
  // suits table.
  addFishScript('fish_spades', SuitFish);
  addFishScript('fish_hearts', SuitFish);
  addFishScript('fish_clubs', SuitFish);
  addFishScript('fish_diamonds', SuitFish);
  addFishScript('fish_king', King);

  // The purple kind adds an announcement to the shared crystal behaviour, and the random kind a
  // card at the seat.
  addFishScript('fish_zimojing', CrystalBoss);
  addFishScript('fish_hongmojing', CrystalFish);
  addFishScript('fish_lanmojing', CrystalFish);
  addFishScript('fish_lvmojing', CrystalFish);
  addFishScript('fish_randcrystal', RandomCrystalFish);

  // The third pirate alone is announced when it begins.
  addFishScript('fish_haidao1', Pirate);
  addFishScript('fish_haidao2', Pirate);
  addFishScript('fish_haidao3', PirateCaptain);

  addFishScript('fish_huafeiyu', PhoneCreditFish);
  // Koi extends Fish directly, so it sets no draw order of its own.
  addFishScript('fish_jinli', Koi);
  addFishScript('fish_jinshayu', GoldenShark);
}
