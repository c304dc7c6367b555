"""Makes the music in assets/music: python3 audio/music.py [NAME...]

A song is a row of sections of eight bars: chords, a melody, who plays it and what accompanies it. It is played three times and
the second pass is cut out, so that the last notes already ring under the first bar."""
import pathlib
import random
import subprocess
import sys
import tempfile
from typing import NamedTuple

import loudness
import midi
import packages
from midi import Part

TARGET = pathlib.Path(__file__).parent.parent / "assets" / "music"
BLEND = .03  # seconds
LOUDNESS = -25.3  # decibels below full scale, of each song on average; the effects stand out above it
CHORDS = {"": (0, 4, 7), "m": (0, 3, 7), "7": (0, 4, 7, 10), "m7": (0, 3, 7, 10), "maj7": (0, 4, 7, 11)}
DRUM_KEYS = {"kick": 36, "clap": 39, "shaker": 70, "high block": 76, "low block": 77, "triangle": 81}


class Pattern(NamedTuple):
    """One bar of accompaniment, in the steps of the song. For a drum a digit says how hard; for the bass it is 1, 3, 5 or 8 of
    the chord; for all others it counts the chord's tones upwards from the lowest key, and "123" are three at once."""
    player: str
    steps: str
    force: int = 70
    lowest: int = 60


class Section(NamedTuple):
    lead: str  # who plays the melody; after a plus who doubles it softly
    band: str  # patterns by name
    chords: str  # by bar; "F/G" changes in the middle
    melody: str  # bars between "|"


class Song(NamedTuple):
    beats_per_minute: int
    bar: int  # beats
    late: float  # beats by which the second half of a beat comes late, so that it swings
    players: dict
    patterns: dict
    sections: list

    def beats(self):
        return self.bar * sum(len(section.chords.split()) for section in self.sections)


PLAY = Song(120, 4, .07, {
    "marimba": Part("marimba", 112, 70, 45), "glockenspiel": Part("glockenspiel", 100, 84, 60), "recorder": Part("recorder", 68, 76, 60),
    "kalimba": Part("kalimba", 120, 58, 60), "clarinet": Part("clarinet", 100, 52, 50), "pizzicato": Part("pizzicato", 90, 40, 45),
    "nylon guitar": Part("nylon guitar", 74, 92, 40), "upright bass": Part("upright bass", 100, 64, 15), "drums": Part("drums", 96, 64, 25),
}, {
    "bass": Pattern("upright bass", "1 - - 1 5 - 1 -", 88, 43),
    "walk": Pattern("upright bass", "1 - 5 - 8 - 5 3", 86, 43),
    "slow": Pattern("upright bass", "1:2 5:2", 74, 43),
    "pluck": Pattern("pizzicato", "- 1 2 3 - 1 3 2", 72),
    "soft": Pattern("pizzicato", "1 - 2 - 3 - 2 -", 56),
    "strum": Pattern("nylon guitar", "- - 123 - - - 123 123", 66),
    "roll": Pattern("marimba", "1 3 2 3 1 3 2 3", 46),
    "shaker": Pattern("shaker", "3 5 3 6 3 5 3 6"),
    "kick": Pattern("kick", "8 - - - 7 5 - -"),
    "clap": Pattern("clap", "- - 5 - - - 5 -"),
    "blocks": Pattern("high block", "- - - 4 - - 4 -"),
}, [
    Section("marimba", "bass pluck shaker", "C Am F G C Em F/G C",
            "G5 E5 G5 C6:1 G5 A5:1 | G5 E5 D5 C5:1 D5 E5:1 | A5 F5 A5 C6:1 A5 G5:1 | D5 E5 D5 B4:1.5 -:1 |"
            "G5 E5 G5 C6:1 D6 E6:1 | D6 B5 G5 E5:1 G5 B5:1 | A5 F5 A5 C6 B5 G5 B5 D6 | C6:1 G5 E5 C5:1 -:1"),
    Section("marimba+glockenspiel", "bass pluck strum shaker kick clap", "C Am F G F C Dm/G C",
            "G5 E5 G5 C6:1 G5 A5:1 | G5 E5 D5 C5:1 D5 E5:1 | A5 F5 A5 C6:1 A5 G5:1 | D5 E5 G5 B5:1.5 -:1 |"
            "A5 C6 A5 F5:1 A5 C6:1 | E6 C6 G5 E5:1 G5 C6:1 | D5 F5 A5 D6 B5 G5 A5 B5 | C6:1.5 G5 C6:1 -:1"),
    Section("recorder", "walk strum roll shaker kick", "F G Em Am F G C G",
            "A5:1.5 G5 A5:1 C6:1 | B5:1.5 A5 G5:1 D5:1 | G5:1.5 A5 B5:1 G5:1 | A5:2 E5:1 -:1 |"
            "A5:1.5 G5 A5:1 C6:1 | D6:1.5 C6 B5:1 G5:1 | E6:1.5 D6 C6:1 G5:1 | D6:2 B5:1 -:1"),
    Section("marimba+kalimba", "bass pluck strum shaker kick clap blocks", "C Am F G C Em F/G C",
            "E5 G5 E5 A5:1 G5 E5:1 | C5 E5 A5 G5:1 E5 C5:1 | F5 A5 F5 C6:1 A5 F5:1 | D5 G5 B5 A5:1.5 -:1 |"
            "G5 E5 G5 C6:1 D6 E6:1 | D6 B5 G5 E5:1 G5 B5:1 | A5 F5 A5 C6 B5 G5 B5 D6 | C6:1 G5 E5 C5:1 -:1"),
    Section("kalimba", "slow soft", "Am Em F C Dm Am F G",
            "E5 - A5 - C6:1 B5 A5 | B5:1 G5:1 E5:1 -:1 | C5 - F5 - A5:1 G5 F5 | G5:1 E5:1 C5:1 -:1 |"
            "D5 - F5 - A5:1 C6 A5 | E5:1 A5:1 C6:1 -:1 | A5:1 C6 A5 F5:1 A5:1 | G5:1 A5 B5 D6:1 -:1"),
    Section("clarinet+marimba", "walk pluck strum shaker kick", "C Am7 Dm G C F Dm/G G7",
            "G5 - G5 A5 G5:1 E5:1 | - - E5 G5 A5:1 C6:1 | A5 - A5 C6 A5:1 F5:1 | - - D5 E5 G5:1 B5:1 |"
            "C6 - C6 D6 C6:1 G5:1 | - - A5 C6 D6:1 C6:1 | A5:1 F5:1 G5:1 B5:1 | D6 B5 G5 F5 D5:1 -:1"),
])

MAIN = Song(96, 3, 0, {
    "vibraphone": Part("vibraphone", 110, 72, 70), "flute": Part("flute", 74, 76, 75), "clarinet": Part("clarinet", 94, 54, 70),
    "celesta": Part("celesta", 112, 80, 75), "nylon guitar": Part("nylon guitar", 92, 48, 55), "harp": Part("harp", 92, 88, 70),
    "strings": Part("strings", 76, 60, 80), "upright bass": Part("upright bass", 92, 64, 20), "drums": Part("drums", 96, 70, 50),
}, {
    "bass": Pattern("upright bass", "1:3", 76, 43),
    "steps": Pattern("upright bass", "1:2 5:1", 76, 43),
    "guitar": Pattern("nylon guitar", "1 2 3 4 3 2", 66, 55),
    "chords": Pattern("nylon guitar", "- - 123 - 123 -", 58, 55),
    "harp": Pattern("harp", "1 2 3 4 5 6", 54, 60),
    "pad": Pattern("strings", "123:3", 52, 55),
    "shaker": Pattern("shaker", "- - 4 - 3 -"),
    "triangle": Pattern("triangle", "3 - - - - -"),
}, [
    Section("vibraphone", "bass guitar", "F Am Bb C7 Dm Bb C7 F",
            "C5:1 F5:1 A5:1 | G5:2 E5:1 | F5:1 D5:1 F5:1 | E5:3 | D5:1 F5:1 A5:1 | C6:2 Bb5:1 | A5:1 G5:1 E5:1 | F5:3"),
    Section("flute", "steps guitar pad shaker", "F Am Bb C7 Dm Bb C7 F",
            "C5:1 F5 G5 A5:1 | G5:1.5 E5 C5:1 | F5:1 D5 F5 Bb5:1 | A5 G5:2.5 |"
            "A5:1 F5 A5 D6:1 | D6 C6:1.5 Bb5:1 | A5:1 G5:1 E5:1 | F5:2 -:1"),
    Section("celesta+vibraphone", "steps chords pad shaker", "Bb C Am Dm Gm C7 F C",
            "D6:2 C6:1 | C6:1 Bb5 A5 G5:1 | A5:2 C6:1 | A5:3 | Bb5:2 A5:1 | G5:1 E5:1 G5:1 | F5:1 A5:1 C6:1 | G5:3"),
    Section("clarinet", "bass harp pad", "Dm Am Bb F Gm Dm Bb C",
            "D5:2 E5:1 | E5:2 C5:1 | D5:1 F5:1 Bb5:1 | A5:3 | Bb5:1 A5:1 G5:1 | A5:2 F5:1 | G5:1 F5:1 D5:1 | E5:2 G5:1"),
    Section("flute+celesta", "steps guitar pad shaker triangle", "F Dm Gm C7 Am Dm Gm/C F",
            "A5:1.5 G5 F5:1 | A5:1 D6:2 | Bb5:1.5 A5 G5:1 | Bb5:1 G5:2 | C6:1.5 Bb5 A5:1 | F5:1 A5:2 | Bb5:1 G5 E5 G5:1 | F5:3"),
    Section("vibraphone", "bass harp", "Bb F Gm Dm Bb Am Gm C7",
            "D5:1 F5:2 | C5:1 F5:2 | D5:1 G5:1 Bb5:1 | A5:3 | F5:1 D5:2 | E5:1 C5:2 | D5:1 G5:1 F5:1 | E5:2 -:1"),
])

SONGS = {"bgm_play": PLAY, "bgm_main": MAIN}


def root_and_kind(chord):
    length = 2 if chord[1:2] in ("#", "b") else 1
    return midi.pitch_class(chord[:length]), CHORDS[chord[length:]]


def chord_keys(chord, pattern):
    """The keys that each digit of the pattern stands for."""
    root, tones = root_and_kind(chord)
    if "bass" in pattern.player:
        lowest = pattern.lowest + (root - pattern.lowest) % 12
        return {"1": lowest, "3": lowest + tones[1], "5": lowest + tones[2], "8": lowest + 12}
    # All from the lowest key upwards: chords that follow each other lie close together.
    near = sorted(pattern.lowest + (root + tone - pattern.lowest) % 12 for tone in tones)
    return {str(i + 1): key for i, key in enumerate(near + [key + 12 for key in near])}


def chord_at(bar_chords, beat, bar):
    chords = bar_chords.split("/")
    return chords[int(beat / bar * len(chords))]


def accompaniment(song, pattern, chords):
    """Yields (player, beat, length, key, force)."""
    for beat, length, digits in midi.read_steps(pattern.steps, .5):
        if pattern.player in DRUM_KEYS:
            yield "drums", beat, length, DRUM_KEYS[pattern.player], int(digits) * 11
            continue
        keys = chord_keys(chord_at(chords, beat, song.bar), pattern)
        for i, digit in enumerate(digits):
            yield pattern.player, beat + i * .02, length, keys[digit], pattern.force  # A strum, not a block.


def melody(song, section, text):
    lead, _, double = section.lead.partition("+")
    for beat, length, keys in midi.read_score(text, .5):
        accent = 8 if beat == 0 else 4 if beat % 1 == 0 else 0
        yield lead, beat, length * .95, keys[0], 84 + accent
        if double:
            yield double, beat, length * .95, keys[0], 60 + accent


def one_pass(song):
    """Yields (player, beat, length, key, force) from the first bar to the last."""
    start = 0
    for section in song.sections:
        band = [song.patterns[name] for name in section.band.split()]
        for chords, text in zip(section.chords.split(), section.melody.split("|"), strict=True):
            notes = list(melody(song, section, text))
            for pattern in band:
                notes += accompaniment(song, pattern, chords)
            for player, beat, *rest in notes:
                yield player, start + beat + (song.late if beat % 1 == .5 else 0), *rest
            start += song.bar


def notes(song, passes):
    channels = {player: midi.DRUMS if player == "drums" else i for i, player in enumerate(song.players)}
    touch = random.Random(1)  # No two notes of a player are quite alike.
    played = [midi.Note(beat, length, channels[player], key, force + touch.randint(-5, 5))
              for player, beat, length, key, force in one_pass(song)]
    parts = {channels[player]: part for player, part in song.players.items()}
    return [note._replace(beat=note.beat + turn * song.beats()) for turn in range(passes) for note in played], parts


def sox(*words):
    subprocess.run(["sox", "-R", *map(str, words)], check=True)


def make(name):
    song = SONGS[name]
    seconds = song.beats() * 60 / song.beats_per_minute
    with tempfile.TemporaryDirectory() as scratch:
        raw, body, ring, loop = (pathlib.Path(scratch, f"{part}.wav") for part in ("raw", "body", "ring", "loop"))
        midi.render(*notes(song, passes=3), song.beats_per_minute, raw, volume=.3)
        # The cut lies just before the beat, where no note begins. What rang at the end fades into what rang at the start.
        cut = seconds - BLEND - .01
        sox(raw, body, "highpass", 35, "trim", cut, seconds, "fade", "t", BLEND)
        sox(raw, ring, "highpass", 35, "trim", cut + seconds, BLEND, "fade", "t", 0, "-0", BLEND)
        sox("-m", "-v", 1, body, "-v", 1, ring, loop)
        gain = LOUDNESS - loudness.measure_music(loop)
        sox(loop, "-C", 4, TARGET / f"{name}.ogg", "gain", gain)


def main():
    packages.need(*packages.INSTRUMENTS)
    TARGET.mkdir(parents=True, exist_ok=True)
    for name in sys.argv[1:] or SONGS:
        make(name)


if __name__ == "__main__":
    main()
