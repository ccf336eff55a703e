/** The resort's games by the last part of their address, with the coins and the cannon level that they require. */
export const resortGames: Record<
  string,
  { name: string; icon: string; coins?: number; cannonLevel?: number; isVertical?: boolean }
> = {
  dolphins: { name: '海豚乐园', icon: 'dolphin' },
  sailing: { name: '帆船大赛', icon: 'boat', coins: 5000 },
  pearls: { name: '珍珠消消乐', icon: 'pearl', coins: 20_000, cannonLevel: 50, isVertical: true },
  treasure: { name: '沉船寻宝', icon: 'chest-gold-open', coins: 100_000, cannonLevel: 300 },
};
