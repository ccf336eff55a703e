/** The 2D layer over the renderer. It knows nothing of fish or coins. */
export * from './actions.ts';
export * from './audio.ts';
export * from './button.ts';
export * from './clone.ts';
export * from './component.ts';
export * from './events.ts';
export * from './geometry.ts';
export * from './label.ts';
export * from './loop.ts';
export * from './node.ts';
export * from './pictures.ts';
export * from './sprite.ts';
export * from './stage.ts';
export * from './touch.ts';
export * from './tree.ts';
export * from './widget.ts';
export * from './world.ts';
