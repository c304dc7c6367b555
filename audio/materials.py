"""What sounds are made of: single layers, and materials that are lists of layers.

Seconds and hertz throughout; `at` is when a layer starts, `gain` its share in the mix."""
import subprocess
from typing import NamedTuple

import midi


class Notes(NamedTuple):
    instrument: str
    score: str  # as midi.py reads it, in seconds
    step: float = .08
    gain: float = 1
    at: float = 0

    def render(self, out):
        score = midi.read_score(self.score, self.step)
        notes = [midi.Note(beat, max(length, .3), 0, key, 110) for beat, length, keys in score for key in keys]
        midi.render(notes, {0: midi.Part(self.instrument)}, 60, out, volume=.8)


class Synth(NamedTuple):
    recipe: str  # sox arguments
    gain: float = 1
    at: float = 0

    def render(self, out):
        subprocess.run(["sox", "-R", "-r", "44100", "-c", "1", "-n", out, *self.recipe.split()], check=True)


def decay(seconds):
    """Like all that is struck: by as many decibels each moment, 33 of them in this time."""
    return f"fade l .002 {seconds * 3} {seconds * 3 - .002}"


def sweep(start, end, seconds=.09, gain=1, at=0):
    """A pop when it rises, a thud when it falls."""
    return Synth(f"synth {seconds} sine {start}/{end} fade h .003 {seconds} {seconds * .8}", gain, at)


def burst(low, high, seconds=.2, gain=1, at=0, grains=0):
    """Noise between two pitches that dies away; grains a second make it crumble."""
    crumble = f"tremolo {grains} 95" if grains else ""
    return Synth(f"synth {seconds * 3} whitenoise {band(low, high)} {crumble} {decay(seconds)}", gain, at)


def air(low, high, seconds=.4, gain=1, at=0, flutter=0):
    """Noise that swells and fades: something flies by."""
    beats = f"tremolo {flutter} 70" if flutter else ""
    return Synth(f"synth {seconds} pinknoise {band(low, high)} {beats} fade h {seconds * .2} {seconds} {seconds * .7}", gain, at)


def band(low, high):
    """Half level first: a filter may add, and sox clips between two steps."""
    return f"vol .5 highpass {low} lowpass {high}"


def glass(pitch, seconds=.25, gain=1, at=0):
    """A struck pane or cup: partials that don't fit together, each twice as loud as the one above."""
    partials = " ".join(f"synth sine mix {pitch * ratio:.0f}" for ratio in (4.25, 2.32, 1))
    return Synth(f"synth {seconds * 3} sine {pitch * 6.63:.0f} {partials} {decay(seconds)}", gain, at)


# Materials: what is made of the same stuff sounds of the same instrument.

def pop(instrument, note, start, end, gain=.5):
    """A crushed tile: its note, a bubble that bursts, and a tick that also a phone's speaker plays."""
    return [Notes(instrument, note, gain=.6), sweep(start, end, .07, gain), burst(2000, 5000, .045, 1)]


def tick(gain=1, at=0, low=2000, high=5000):
    """What makes the ear say "now"."""
    return burst(low, high, .015, gain, at)


def wood(score, crumbs, gain=.7, step=.07):
    """Biscuits: a dry knock, then crumbs for so many seconds."""
    return [Notes("xylophone", score, step, .6), Notes("wood block", score, step, .6), burst(1200, 7000, crumbs, gain, .01, grains=38)]


def ice(pitch, seconds, glints=""):
    splinters = [burst(3000, 12000, seconds, .9, grains=24), glass(pitch, seconds * .8, .4)]
    return splinters + ([Notes("celesta", glints, .05, .5, .03)] if glints else [])


def jar(pitch, score):
    """Glass with something sweet in it."""
    return [glass(pitch, .2, .6), Notes("kalimba", score, .06, .8), sweep(300, 700, .1, .3, .04)]


def bubbles(*pitches, gap=.06):
    return [sweep(pitch, pitch * 2.6, .08, 1, i * gap) for i, pitch in enumerate(pitches)]


def puff(low, high, seconds, gain=1):
    return [air(low, high, seconds, gain), burst(low, high, seconds * .6, gain * .5)]


def squeak(start, end, seconds=.14, gain=1, at=0):
    """Rubber, or marshmallow."""
    return [sweep(start, end, seconds, gain, at), sweep(start * 3, end * 3, seconds, gain * .25, at)]


def reward(score, step=.07, gain=1):
    return [Notes("glockenspiel", score, step, gain), Notes("celesta", score, step, gain * .5)]


def blast(depth, seconds):
    """A crack, the thud, and what falls down after it."""
    return [burst(1000, 3500, .09, 1.6), tick(1.5), sweep(depth * 7, depth * 2, seconds, .4), burst(220, 1800, seconds, .7),
            burst(2500, 8000, seconds, .25, .08, grains=30)]


def hum(low, high, seconds, gain=1, at=0):
    """What turns and slowly comes to rest."""
    return Synth(f"synth {seconds} pinknoise {band(low, high)} tremolo 11 35 fade h .05 {seconds} {seconds * .9}", gain, at)
