/*
 * Holds the looping background music as data, which `partsOf` in `score.ts` turns into timed
 * notes. The `chords` string sets how many bars a theme lasts, and a player's `tune` or `riff`
 * wraps round by bar number, so a one-bar riff fills the whole piece while a melody has to be
 * written out. A tune is read in the scale regardless of the chord, whereas a riff moves with the
 * chord of its bar. Phrases that return are constants spliced into the tunes, and they rely on the
 * chords returning too. The constants' own names become the lookup keys of `themes`.
 */
import {
  accordion,
  bass,
  brush,
  celesta,
  clave,
  conga,
  flute,
  guitar,
  harp,
  hat,
  horn,
  kick,
  marimba,
  pad,
  pizzicato,
  shaker,
  snap,
  steelDrum,
  strings,
  taiko,
  tambourine,
  vibraphone,
  whistle,
  woodblock,
  zither,
} from './band.ts';
import { DORIAN, MAJOR, MINOR, TENSE_MINOR, type Theme } from './score.ts';

/**
 * Each bar of rest is a single `.`, which takes up the whole bar because a bar is divided evenly
 * among its signs. The trailing space separates the bars, and doubled spaces around an insertion
 * do no harm, since bars are split on runs of whitespace. A closing `rest(4)` matters where a tune
 * is shorter than its chords: the horn in `mDuelMusic` has 16 written bars against 20 chords, so
 * without the rests it would start again from its first bar.
 */
const rest = (bars: number) => '. '.repeat(bars);
/** The same bar three times, followed by a fill. */
const withFill = (bar: string, fill: string) => `${bar} ${bar} ${bar} ${fill}`;

/** The lobby: a lazy afternoon on the beach. */
const mHomeScene: Theme = {
  key: 'G4',
  scale: MAJOR,
  bar: 2.3,
  chords: '16251451 45362511 1451',
  players: [
    {
      voice: marimba,
      tune: `5--3--5- 8--6--5- 4--6--5- 2-----.. 5--3--5- 8--6--8- 9--7--5- 8-----..
             6-6-5-6- 7--5--.. 5-5-3-5- 6--3--.. 4-4-6-4- 5--7--9- 8--5--3- 5-----..
             5--3--5- 8--6--8- 9--8--7- 8-----..`,
      level: 0,
      echo: 0.3,
    },
    {
      voice: flute,
      tune: `${rest(8)} 8------- 9---7--- 7------- 8---6--- 6------- 7---5--- 5------- 3---.... ${rest(4)}`,
      level: -9,
      pan: 0.35,
      echo: 0.5,
    },
    { voice: guitar, riff: '(135).(135)..(135).(135)', octave: -1, level: -8, pan: -0.35, echo: 0.15 },
    { voice: pad, riff: '(135)', octave: -1, level: -16, echo: 0.3 },
    { voice: bass, riff: '1--5--1-', octave: -2, level: -7 },
    { voice: shaker, tune: 'xxxxxxxx', level: -15, pan: 0.3 },
    {
      voice: clave,
      tune: withFill('x..x..x...x..x..', 'x..x..x.x.x.....'),
      level: -19,
      pan: -0.5,
      echo: 0.3,
    },
  ],
};

/**
 * Eight bars of eight signs, used as the first and last third of the 24-bar steel drum tune. Both
 * places have the chords `14511451`, so a change to the melody has to suit both. The flute waits
 * 16 bars and then doubles the last statement an octave higher, entering at 16 × 1.95 = 31.2
 * seconds. Adding or dropping a bar here would shift the steel drum's middle section and its
 * return against the chords.
 */
const island = `5-.35-8- 6--8--6- 7-.57-9- 8--5--3- 5-.35-8- 6--8--6- 5--4--2- 1-----..`;

/** Steel drums on a sunny pier. */
const mGameRoom1: Theme = {
  key: 'C4',
  scale: MAJOR,
  bar: 1.95,
  chords: '14511451 63416345 14511451',
  players: [
    {
      voice: steelDrum,
      tune: `${island} 8-.8-76- 5--3--.. 6-.6-54- 3--1--.. 8-.8-98- 7--5--.. 6-.8-6-8 9-----.. ${island}`,
      level: 0,
      echo: 0.25,
    },
    { voice: flute, tune: `${rest(16)} ${island}`, octave: 1, level: -13, pan: 0.3, echo: 0.4 },
    { voice: guitar, riff: '.(135).(135).(135).(135)', octave: -1, level: -9, pan: -0.35, echo: 0.1 },
    { voice: marimba, riff: '1.5.8.5.', octave: -1, level: -12, pan: 0.4, echo: 0.2 },
    { voice: bass, riff: '1--5--8-', octave: -1, level: -6 },
    { voice: kick, tune: 'x...x...', level: -11 },
    {
      voice: conga,
      tune: withFill('..1.1...5,.1.5,.5,.', '..1.1.1.5,5,1.5,5,1.'),
      octave: -1,
      level: -15,
      pan: -0.2,
      echo: 0.2,
    },
    { voice: shaker, tune: 'xxxxxxxxxxxxxxxx', level: -15, pan: 0.35 },
  ],
};

/**
 * Four bars of twelve signs, which gives four beats of three and so the swing. In the first bar,
 * 3, 5 and 8 stand at places 0, 3 and 9, which are beats and sound at full gain, while 6 stands at
 * place 5 and is softened to 0.78. That 6 and its three holds last 4 × 1.9 / 12, about 0.63
 * seconds. The phrase opens the first and last eight bars, over the chords `1625` both times, and
 * a different four-bar answer follows it each time.
 */
const lounge = `3--5.6---8-- 6--..5--3... 2--4.6---4-- 5--..4--2...`;

/** Cards and dice: a small swinging band. */
const mGameRoom2: Theme = {
  key: 'G4',
  scale: MAJOR,
  bar: 1.9,
  chords: '16251625 44112255 16251451',
  players: [
    {
      voice: vibraphone,
      tune: `${lounge} 3--5.6---8-- 8--..9--8... 6--4.6---8-- 7--..5--....
             8-----6--4-- 6--..8--.... 5-----3--5-- 8--..5--.... 6-----4--6-- 8--..6--.... 9-----7--5-- 4--..2--....
             ${lounge} 3--5.6---8-- 8--..6--8... 9--..7--5... 8--.........`,
      level: 0,
      echo: 0.25,
    },
    { voice: guitar, riff: '(135)....(135)......', octave: -1, level: -10, pan: -0.35, echo: 0.1 },
    { voice: bass, riff: '1--3--5--3--', octave: -2, level: -5 },
    { voice: hat, tune: 'x..x.xx..x.x', level: -16, pan: 0.3 },
    { voice: snap, tune: withFill('...x.....x..', '...x..x..x.x'), level: -15, pan: -0.15, echo: 0.4 },
    { voice: kick, tune: 'x.....x.....', level: -16 },
  ],
};

/** Light in a crystal cave. */
const mGameRoom3: Theme = {
  key: 'A4',
  scale: DORIAN,
  bar: 2.15,
  chords: '14143741 34113455 1471',
  players: [
    {
      voice: celesta,
      tune: `5-3-5-8- 6---4-6- 5-3-5-8- 9---8-6- 7---5-3- 9---7-4- 6-4-6-8- 8-----..
             7--5--7- 8--6--8- 5-----.. 3-4-5-.. 7--5--7- 8--6--4- 2--4--5- 7-----..
             5-3-5-8- 9---8-6- 7---9-7- 8-----..`,
      level: 0,
      echo: 0.5,
    },
    { voice: harp, riff: '1.585.3.1.585.3.', octave: -1, level: -7, pan: -0.35, echo: 0.35 },
    { voice: pad, riff: '(135)', octave: -1, level: -13, pan: 0.2, echo: 0.4 },
    { voice: bass, riff: '1--1--5-', octave: -2, level: -7 },
    { voice: kick, tune: 'x..x..x.', level: -14 },
    { voice: clave, tune: '....x.......x.x.', level: -17, pan: 0.4, echo: 0.5 },
    { voice: shaker, tune: 'x.xxx.xxx.xxx.xx', level: -16, pan: -0.3 },
  ],
};

/**
 * Four bars whose longer notes follow the chords 1, 5, 6 and 4, which stand under both uses of the
 * phrase, at bars 1 and 17. A repeated digit strikes the note again, while `-` prolongs it: in
 * `3-355-3-` the first 3 lasts two steps of about 0.23 seconds, the second 3 only one, and the two
 * 5s are separate notes.
 */
const sailing = `3-355-3- 2-5-7-.. 8-876-3- 4-6-4-..`;

/** Whistling under full sail. */
const mGameRoom4: Theme = {
  key: 'C5',
  scale: MAJOR,
  bar: 1.85,
  chords: '15641564 41454155 15641451',
  players: [
    {
      voice: whistle,
      tune: `${sailing} 3-355-8- 9-7-5-.. 8-876-5- 6-----..
             8-868-6- 5-3-5-.. 8-868-9- 7-5-7-.. 6-646-8- 5-3-1-.. 2-234-5- 7-----..
             ${sailing} 3-355-8- 8-6-8-.. 9-7-5-7- 8-----..`,
      level: 0,
      echo: 0.3,
    },
    { voice: guitar, riff: '(135).(135)(135).(135)(135).', octave: -1, level: -8, pan: -0.35, echo: 0.1 },
    { voice: marimba, riff: '1.358.53', octave: -1, level: -13, pan: 0.4, echo: 0.2 },
    { voice: bass, riff: '1---5-1-', octave: -2, level: -6 },
    { voice: kick, tune: 'x...x...', level: -11 },
    { voice: snap, tune: withFill('..x...x.', '..x...xx'), level: -13, echo: 0.3 },
    { voice: tambourine, tune: 'x.xxx.xxx.xxx.xx', level: -16, pan: 0.3 },
  ],
};

/**
 * Eight bars of six signs. Only places 0 and 3 count as beats with six signs, so `5-35--` has a
 * full 5, a softer 3 and another full 5, which makes the two-part sway. Every note belongs to its
 * bar's chord in `15634145`, for example 7 and 5 over chord 3, which consists of 3, 5 and 7. The
 * celesta joins for the return an octave above the flute, after 16 × 1.75 = 28 seconds.
 */
const rocking = `5-35-- 7-57-- 8-68-- 7-57-- 6-46-- 5-35-- 4-68-- 7--5--`;

/** The mermaid's lagoon, rocking like a boat. */
const mGameRoom5: Theme = {
  key: 'C4',
  scale: MAJOR,
  bar: 1.75,
  chords: '15634145 64156455 15634145',
  players: [
    {
      voice: flute,
      tune: `${rocking} 8----- 6--8-- 5----- 2--5-- 8--9-8 6--4-- 5--7-- 9----- ${rocking}`,
      level: 0,
      echo: 0.45,
    },
    { voice: harp, riff: '135853', octave: -1, level: -5, pan: -0.3, echo: 0.3 },
    { voice: celesta, tune: `${rest(16)} ${rocking}`, octave: 1, level: -13, pan: 0.4, echo: 0.5 },
    { voice: pad, riff: '(135)', octave: -1, level: -14, echo: 0.3 },
    { voice: bass, riff: '1--5--', octave: -1, level: -7 },
    { voice: conga, tune: '1..5,.1', octave: -1, level: -16, pan: 0.2, echo: 0.2 },
    { voice: shaker, tune: 'xxxxxx', level: -16, pan: -0.3 },
  ],
};

/**
 * Eight bars of twelve signs; the line break separates two bars just as a space does. A comma
 * belongs to the digit before it and takes no time of its own, so `7,-7,2-24-42-7,` is still
 * twelve signs of 2 / 12, about 0.17 seconds each. In the Dorian scale 7 is 10 semitones above the
 * tonic, so `7,` is 2 below it: C4 in the key of D4. When the pizzicato repeats the tune with
 * `octave: 1`, these marks still apply on top of that shift.
 */
const jig = `1-13-35-53-1 7,-7,2-24-42-7, 1-13-35-58-- 7-75-52-----
             1-13-35-53-1 7,-7,2-24-42-7, 5-54-32-27,-5, 1--1--1-----`;

/** A pirates' jig. */
const mGameRoom6: Theme = {
  key: 'D4',
  scale: DORIAN,
  bar: 2,
  chords: '17151751 37153745 17151751',
  players: [
    {
      voice: accordion,
      tune: `${jig} 5--5-67--5-- 4--4-52--... 3--3-45--3-- 2-----5,-----
             5--5-67--5-- 9--9-87--4-- 8--6--4--6-- 5-----7----- ${jig}`,
      level: 0,
      echo: 0.2,
    },
    { voice: pizzicato, tune: `${rest(16)} ${jig}`, octave: 1, level: -9, pan: 0.4, echo: 0.3 },
    { voice: guitar, riff: '...(135).....(135)..', octave: -1, level: -9, pan: -0.35, echo: 0.1 },
    { voice: bass, riff: '1--5--1--5--', octave: -1, level: -5 },
    { voice: kick, tune: 'x.....x.....', level: -9 },
    { voice: snap, tune: withFill('...x.....x..', '...x..x..x.x'), level: -12, echo: 0.3 },
    { voice: tambourine, tune: 'x.xx.xx.xx.x', level: -15, pan: 0.3 },
  ],
};

/**
 * Four bars that use only 1, 2, 3, 5 and 6 and their octaves, leaving out 4 and 7 although the
 * scale is a full major one; a note on either would break the five-note sound. The zither plays
 * them at bars 5 and 17, both times over the chords `1651`. The flute doubles the second time at
 * the same pitch. The last 1 is held for six of eight signs, about 1.6 seconds, and the two rests
 * leave a breath before the next phrase or the loop.
 */
const pearls = `3--56-8- 9--86--- 5-6-3-2- 1-----..`;

/** The pearl palace: zither and bamboo flute on five notes. */
const mGameRoom7: Theme = {
  key: 'G4',
  scale: MAJOR,
  bar: 2.1,
  chords: '16451651 63416355 1651',
  players: [
    {
      voice: zither,
      tune: `3--56-8- 6--53--- 6-8-6-5- 2--35--- ${pearls}
             8--8-65- 3--5---- 6--6-56- 5-----.. 8--8-98- 5--3---- 2-3-5-6- 5-----.. ${pearls}`,
      level: 0,
      echo: 0.3,
    },
    {
      voice: flute,
      tune: `${rest(8)} 8--8-65- 3--5---- 6--6-56- 5-----.. 8--8-98- 5--3---- 2-3-5-6- 5-----.. ${pearls}`,
      level: -6,
      pan: 0.3,
      echo: 0.5,
    },
    { voice: harp, riff: '1.5.8.5.', octave: -1, level: -9, pan: -0.35, echo: 0.3 },
    { voice: pad, riff: '(15)', octave: -1, level: -15, echo: 0.3 },
    { voice: bass, riff: '1---1-5-', octave: -2, level: -7 },
    { voice: taiko, tune: 'x.....x.', level: -14, echo: 0.2 },
    { voice: woodblock, tune: '....x.......x.x.', level: -18, pan: 0.4, echo: 0.4 },
    { voice: shaker, tune: 'x.xxx.xx', level: -16, pan: -0.3 },
  ],
};

/**
 * Eight bars of eight signs that open and close the 24-bar horn tune, over `16371675` both times.
 * Digits end at 9, so the tenth note of the scale is written `3'`: 3 semitones for the minor third
 * plus 12 for the octave, which is G5 in the key of E4. Writing `10` would not work, because the
 * sign pattern skips 0 and would read a plain 1. With the mark counted as part of its note,
 * `8--9--3'-` still has eight signs of 0.225 seconds.
 */
const charge = `5--5-678 8---6--- 7--7-65- 4------- 5--5-678 8--9--3'- 9---7--- 5-------`;

/** The arena: everybody against everybody. */
const mGameRoom8: Theme = {
  key: 'E4',
  scale: MINOR,
  bar: 1.8,
  chords: '16371675 41674167 16371675',
  players: [
    {
      voice: horn,
      tune: `${charge} 8---6--- 5---3--- 6--5-6-8 9------- 8---6--- 8---5--- 6--8-9-8 9---7-9- ${charge}`,
      level: 0,
      echo: 0.35,
    },
    { voice: strings, riff: '1.1.1.151.1.1.15', octave: -1, level: -8, pan: -0.3, echo: 0.1 },
    { voice: marimba, riff: '1358', octave: 0, level: -13, pan: 0.4, echo: 0.3 },
    { voice: bass, riff: '1-1-1-1-', octave: -2, level: -6 },
    { voice: kick, tune: 'x..x..x.', level: -9 },
    { voice: brush, tune: withFill('..x...x.', '..x..xxx'), level: -11, echo: 0.15 },
    { voice: hat, tune: 'x.xxx.xxx.xxx.xx', level: -17, pan: 0.3 },
  ],
};

/** The duel: a tense, driving pulse. */
const mDuelMusic: Theme = {
  key: 'E4',
  scale: TENSE_MINOR,
  bar: 2.1,
  chords: '11664455 11664455 1111',
  players: [
    {
      voice: horn,
      tune: `1------- 3---2--- 1------- 6,---1--- 4------- 6---5--- 5------- 7,---2---
             5------- 8---5--- 8---6--- 3---6--- 4---8--- 6---4--- 5---7--- 9------- ${rest(4)}`,
      level: 0,
      echo: 0.4,
    },
    { voice: strings, riff: '1.1.1.3.1.1.5.3.', octave: -1, level: -4, pan: -0.25, echo: 0.15 },
    { voice: pizzicato, riff: '8.5.3.5.', level: -10, pan: 0.35, echo: 0.3 },
    { voice: pad, riff: '(15)', octave: -1, level: -14, echo: 0.3 },
    { voice: bass, riff: '1--1--1-', octave: -1, level: -7 },
    { voice: taiko, tune: 'x..x..x. x..x..xx', level: -7, echo: 0.25 },
    { voice: hat, tune: 'x.x.x.xx', level: -17, pan: -0.35 },
    { voice: woodblock, tune: 'x.x.x.x.', level: -16, pan: 0.4, echo: 0.3 },
  ],
};

/** The queen's gifts: a lively music box. */
const mQueenGift: Theme = {
  key: 'G4',
  scale: MAJOR,
  bar: 1.3,
  chords: '1122551144112511',
  players: [
    {
      voice: celesta,
      tune: `5-3-5- 8----- 6-4-6- 9----- 7-5-7- 9-7-5- 8-5-3- 5-----
             6-8-6- 4----- 5-8-5- 3----- 4-6-4- 2-5-7- 8----- 8---..`,
      level: 0,
      echo: 0.4,
    },
    { voice: pizzicato, riff: '..(135).(135).', octave: -1, level: -8, pan: -0.3, echo: 0.2 },
    { voice: bass, riff: '1-----', octave: -2, level: -7 },
    { voice: strings, riff: '(35)-----', octave: -1, level: -15, pan: 0.3, echo: 0.3 },
    { voice: shaker, tune: '..x.x.', level: -16, pan: 0.3 },
  ],
};

/** The card-guessing game: quiet and suspenseful. */
const mPokerColorGame: Theme = {
  key: 'E4',
  scale: TENSE_MINOR,
  bar: 1.9,
  chords: '114411654151',
  players: [
    {
      voice: vibraphone,
      tune: `8--..7--8... 5--..3--1... 6--..5--6... 8--..6--4... 8--..7--8... 9--..8--5...
             6--..8--6... 7--..5--2... 4--..6--8... 3--..5--8... 7--..9--7... 8--.........`,
      level: 0,
      echo: 0.3,
    },
    { voice: pizzicato, riff: '1..3..5..3..', octave: -1, level: -4, pan: -0.25, echo: 0.2 },
    { voice: bass, riff: '1.....5.....', octave: -2, level: -7 },
    { voice: snap, tune: '...x.....x..', level: -12, pan: 0.2, echo: 0.4 },
    { voice: hat, tune: 'x..x.xx..x.x', level: -17, pan: 0.3 },
  ],
};

/** The old turtle's drum and call. It plays over the pearl palace theme, in the same key. */
const fish_guichengxiang: Theme = {
  key: 'G3',
  scale: MAJOR,
  bar: 2.1,
  chords: '11111111',
  players: [
    {
      voice: horn,
      tune: '1---5--- 6------- 5---3--- 2------- 3---5--- 6---8--- 5------- 5---....',
      level: 0,
      echo: 0.6,
    },
    { voice: taiko, tune: 'x.x.....', level: 0, echo: 0.4 },
    { voice: conga, tune: '....5,.1.', octave: -1, level: -8, pan: 0.3, echo: 0.4 },
  ],
};

/** The slot machine's reels spinning. */
const sLaBa_1: Theme = {
  key: 'C5',
  scale: MAJOR,
  bar: 1.2,
  chords: '1245',
  players: [
    { voice: marimba, riff: '13583583', level: 0, echo: 0.2 },
    { voice: woodblock, tune: 'xxxxxxxxxxxxxxxx', level: -7 },
    { voice: bass, riff: '1.1.1.1.', octave: -2, level: -8 },
  ],
};

/** Music that plays in a loop, by name. */
export const themes: Record<string, Theme> = {
  mHomeScene,
  mGameRoom1,
  mGameRoom2,
  mGameRoom3,
  mGameRoom4,
  mGameRoom5,
  mGameRoom6,
  mGameRoom7,
  mGameRoom8,
  mDuelMusic,
  mQueenGift,
  mPokerColorGame,
  fish_guichengxiang,
  sLaBa_1,
};
