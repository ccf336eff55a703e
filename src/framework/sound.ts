import { loop, type PlayingSound, world } from '#engine';

/** The volume factor for music while a priority track plays. */
const DUCKED = 0.2;

/** Plays music and effects at the player's two volume settings. The sounds are defined in `src/ui/sounds`. */
class SoundService {
  /** Starts the current scene's music. Set by the scene. */
  playSceneMusic: () => void = () => {};
  private readonly musics = new Map<string, PlayingSound>();
  /** Priority tracks of features: other music stays quiet until the last of them has ended. */
  private readonly priorityTracks = new Map<string, PlayingSound>();
  private musicScale = 1;

  playSound(name: string) {
    const volume = this.getSoundVol();
    // The sounds of missed frames would all come at once.
    if (volume > 0 && !loop.isCatchingUp) world.speaker.play(name, { volume });
  }

  playMusic(name: string, loop = true) {
    const volume = this.getMusicVol();
    if (volume === 0) return;
    this.stopMusic(name);
    this.musics.set(name, world.speaker.play(name, { loop, volume: volume * this.musicScale }));
  }

  stopMusic(name: string) {
    this.musics.get(name)?.stop();
    this.musics.delete(name);
  }

  playMusicStress(name: string, loop = true) {
    this.priorityTracks.get(name)?.stop();
    this.setMusicVolScale(DUCKED);
    const track = world.speaker.play(name, {
      loop,
      volume: this.getMusicVol(),
      finished: () => this.stopMusicStress(name),
    });
    this.priorityTracks.set(name, track);
  }

  stopMusicStress(name: string) {
    this.priorityTracks.get(name)?.stop();
    this.priorityTracks.delete(name);
    this.checkStressMusic();
  }

  checkStressMusic() {
    if (this.priorityTracks.size === 0) this.setMusicVolScale(1);
  }

  setMusicVolScale(scale: number) {
    if (scale === this.musicScale) return;
    this.musicScale = scale;
    this.applyMusicVolume();
  }

  stopAll() {
    world.speaker.stopAll();
    this.musics.clear();
    this.priorityTracks.clear();
    this.checkStressMusic();
  }

  setMusicVol(volume: number) {
    const wasOff = this.getMusicVol() === 0;
    world.storage.setItem('musicVol', String(volume));
    if (wasOff && volume > 0) this.playSceneMusic();
    this.applyMusicVolume();
  }

  setSoundVol(volume: number) {
    world.storage.setItem('soundVol', String(volume));
  }

  getMusicVol() {
    return storedVolume('musicVol');
  }

  getSoundVol() {
    return storedVolume('soundVol');
  }

  /** The music that is playing, by name. */
  getMusicIds(): ReadonlyMap<string, PlayingSound> {
    return this.musics;
  }

  private applyMusicVolume() {
    const volume = this.getMusicVol() * this.musicScale;
    for (const track of this.musics.values()) track.volume = volume;
    for (const track of this.priorityTracks.values()) track.volume = this.getMusicVol();
  }
}

function storedVolume(key: string) {
  const volume = Number(world.storage.getItem(key) ?? 1);
  return volume >= 0 && volume <= 1 ? volume : 1;
}

export const Sound = new SoundService();
