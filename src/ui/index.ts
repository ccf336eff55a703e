/** The look of the game, the pieces that screens are made of, and the screens that many features share. */
export * from './fonts.ts';
export * from './kit/backdrops.tsx';
export * from './kit/buttons.tsx';
export * from './kit/cells.tsx';
export * from './kit/countdown.ts';
export * from './kit/forms.tsx';
export * from './kit/frame.tsx';
export * from './kit/notes.tsx';
export * from './kit/panel.tsx';
export * from './kit/tabs.tsx';
export * from './pictures.ts';
export * from './theme.ts';
