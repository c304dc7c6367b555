"""Notes written as text, and the General MIDI instruments that play them.

A score is a row of notes, each "NAME:BEATS" or "NAME" for one step: "C5 E5+G5 - C6:2".
A plus sounds notes together, a minus is a rest."""
import struct
import subprocess
from typing import NamedTuple

SOUNDFONT = "/usr/share/sounds/sf3/MuseScore_General_Lite.sf3"  # Debian's musescore-general-soundfont-small
TICKS = 480  # a beat
DRUMS = 9  # the channel where each key is another drum
CLASSES = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}
PROGRAMS = {
    "celesta": 8, "glockenspiel": 9, "music box": 10, "vibraphone": 11, "marimba": 12, "xylophone": 13, "tubular bells": 14,
    "nylon guitar": 24, "upright bass": 32, "strings": 48, "pizzicato": 45, "harp": 46, "timpani": 47, "brass": 61,
    "clarinet": 71, "flute": 73, "recorder": 74, "whistle": 78, "kalimba": 108, "wood block": 115, "drums": 0,
}


class Note(NamedTuple):
    beat: float
    length: float
    channel: int
    key: int
    force: int  # 1 to 127


class Part(NamedTuple):
    """One player: how loud, where from left (0) to right (127), how much room around it."""
    instrument: str
    volume: int = 100
    pan: int = 64
    room: int = 0


def pitch_class(name):
    return CLASSES[name[0]] + {"#": 1, "b": -1}.get(name[1:2], 0)


def key(name):
    """Middle C is C4, key 60."""
    return pitch_class(name) + 12 * (int(name[-1]) + 1)


def read_steps(text, step):
    """Yields (beat, length, names) of all but the rests."""
    beat = 0
    for word in text.split():
        names, _, length = word.partition(":")
        length = float(length or step)
        if names != "-":
            yield beat, length, names
        beat += length


def read_score(score, step):
    """Yields (beat, length, keys)."""
    for beat, length, names in read_steps(score, step):
        yield beat, length, [key(name) for name in names.split("+")]


def render(notes, parts, beats_per_minute, out, volume=.5):
    """Plays the notes into a stereo WAV; part i plays channel i, a part of drums channel 9."""
    score = f"{out}.mid"
    with open(score, "wb") as file:
        file.write(midi_file(notes, parts, beats_per_minute))
    subprocess.run(["fluidsynth", "-niq", "-g", str(volume), "-r", "44100", "-C", "0", "-o", "synth.reverb.room-size=0.5",
                    "-o", "synth.dynamic-sample-loading=1", "-F", str(out), SOUNDFONT, score], check=True, stdout=subprocess.DEVNULL)


def midi_file(notes, parts, beats_per_minute):
    messages = []  # (tick, order within the tick, message)
    for channel, part in parts.items():
        messages.append((0, 0, bytes([0xC0 | channel, PROGRAMS[part.instrument]])))
        for control, value in ((7, part.volume), (10, part.pan), (91, part.room)):
            messages.append((0, 1, bytes([0xB0 | channel, control, value])))
    for note in notes:
        start = round(note.beat * TICKS)
        messages.append((start, 3, bytes([0x90 | note.channel, note.key, note.force])))
        messages.append((start + round(note.length * TICKS), 2, bytes([0x80 | note.channel, note.key, 0])))

    track = b"\x00\xff\x51\x03" + round(60_000_000 / beats_per_minute).to_bytes(3, "big")
    now = 0
    for tick, _, message in sorted(messages):
        track += variable_length(tick - now) + message
        now = tick
    track += b"\x00\xff\x2f\x00"
    return b"MThd" + struct.pack(">IHHH", 6, 0, 1, TICKS) + b"MTrk" + struct.pack(">I", len(track)) + track


def variable_length(value):
    """Seven bits a byte, all but the last marked by the top bit."""
    out = [value & 127]
    while value := value >> 7:
        out.insert(0, value & 127 | 128)
    return bytes(out)
