import { GuideHints } from './guide-hints.tsx';

/** The in-room guide. It sits on the menu's root node. */
export class GuideLayer extends GuideHints {
  /** Called by the menu when a room with guide steps has been entered. */
  startGuide?(): void;
  /** Called by the menu when the poker room has been entered. */
  onHFLayerGuid?(guide: 'POKER_GUID'): void;
}
