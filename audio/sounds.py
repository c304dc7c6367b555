"""Makes the sound effects in assets/sounds: python3 audio/sounds.py [NAME...]

A sound is a list of layers, mixed, cut at its silence and brought to the loudness of its family.
Every pitch is of C D E G A, so that sounds of one cascade agree with each other and with the music."""
import pathlib
import subprocess
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor
from typing import NamedTuple

import loudness
import packages
from materials import (
    air, blast, bubbles, burst, glass, hum, ice, jar, Notes, pop, puff,
    reward, squeak, sweep, Synth, tick, wood)

TARGET = pathlib.Path(__file__).parent.parent / "assets" / "sounds"
HIGHEST_PEAK = -1.5  # decibels


class Family(NamedTuple):
    heard: float  # decibels below full scale; what sounds most often is softest
    longest: float  # seconds
    sounds: dict


FAMILIES = [
    # Tiles and what breaks beside them: short, so that a cascade is rich and not loud.
    Family(-25, .35, {
        "block1": pop("marimba", "C5", 420, 980),
        "block2": pop("kalimba", "A5", 1300, 600, .7),
        "block3": pop("xylophone", "E6", 700, 1900, .4),
    }),
    Family(-23, .6, {
        # Biscuits, chocolate, cake
        "chocoball": [Notes("marimba", "C4+G4"), burst(500, 4000, .12, .8, grains=45)],
        "chocoballbox": [Notes("wood block", "G4 C5", .06), *bubbles(350, gap=.05)],
        "chocoballarrive": [tick(1, 0, 800, 3000), Notes("pizzicato", "C5 E5", .07), sweep(420, 900, .07, .5, .05)],
        "parcel2": [Notes("wood block", "E5", gain=.5), burst(1800, 7000, .2, 1, grains=46)],
        "parcel3": [*squeak(1100, 500, .07, .6), Notes("kalimba", "D5", gain=.8), burst(700, 2500, .22, 1.2, .03, grains=20)],
        "parcel1": wood("C5 E5 A5", .3, .9),
        "mugleg": [Notes("kalimba", "A4 D5", .06), burst(600, 2600, .22, 1, grains=18)],
        "mugleg_earn": [glass(1050, .12, .5), Notes("kalimba", "D5 A5", .05, .8), tick()],
        "line": wood("G5 G5", .12, .9, .04),
        "book_match": [*squeak(420, 700, .09, .7), Notes("marimba", "E5", gain=.7), burst(3000, 9000, .06, .7)],
        "box": wood("C4+G4 C5 E5 G5", .4),
        "donutboard": [tick(.7, 0, 1500, 6000), glass(760, .12, .6), Notes("wood block", "G4", gain=.6)],
        "acorn": [sweep(500, 1500, .06), tick(1.2, .05, 3000, 9000), Notes("pizzicato", "G5", gain=.8, at=.02)],
        "apple": [tick(1.2, 0, 3000, 9000), glass(1320, .07, .7), *squeak(700, 1250, .08, .5), burst(2500, 9000, .1, .6, .02, grains=55)],
        "fish_create": [burst(1500, 6000, .2, 1.5, grains=30), *bubbles(420)],
        "fishbowl_earn": [*puff(900, 5000, .16, .7), Notes("kalimba", "E5 A5", .07, .9), Notes("celesta", "E6", gain=.4, at=.14)],
        "gingerbread": [Notes("wood block", "C4 C4 G4", .1), burst(500, 2500, .25, .8, .2, grains=16),
                        Notes("celesta", "C6", gain=.4, at=.2)],
        "airUP": [air(900, 7000, .3, .9, flutter=22), Notes("celesta", "C5 G5 C6", .05, .7)],
        "airDown": [air(300, 1800, .3, .9, flutter=12), Notes("pizzicato", "E5 A4", .1, .9)],
        "airGet": wood("E5 A5 C6", .28, .8),

        # Ice and glass
        "ring": [*ice(2900, .2, "A6 E6"), tick(1.5), burst(500, 1800, .12, .6, .03)],
        "rocketicepang": ice(1600, .45, "G6 D6"),
        "paperstar_match": ice(2600, .18),
        "slush_break": [burst(400, 2600, .16, 1.1, grains=30), *bubbles(500, 380)],
        "ice_break": ice(2100, .3, "D6 A6"),
        "jar_break": [glass(1700, .3, .8), glass(2450, .22, .5, .05), burst(3500, 11000, .2, .7, .02, grains=34)],
        "birdcage_match": [glass(1250, .4), Notes("celesta", "G5", gain=.4)],
        "birdcage_destroy": [glass(820, .5, .8), glass(1250, .4, .6, .06), *reward("C5 G5 C6", .07, .6)],
        "cage": [glass(900, .3, .8), glass(1380, .25, .6, .05), burst(3000, 9000, .06, .4)],

        # Jars, syrup and jelly
        "easel_match": jar(1100, "C5 G5"),
        "easel_break": jar(800, "G5 E5 C5"),
        "closet_match": jar(1500, "A5 E5"),
        "trifle": [glass(1850, .22, .5), Notes("kalimba", "C6 A5", .07), *bubbles(450)],
        "moodlight_color": [Synth("synth .4 sine 260/390 tremolo 14 60 fade h .01 .4 .3", .7), Notes("kalimba", "E5 A5", .09)],
        "moodlight_match": [Notes("kalimba", "A5 E5 C5", .06), *bubbles(300, 240, gap=.08)],
        "cherry_match": [Notes("kalimba", "G5 C6", .06), burst(700, 3500, .1, .5), *bubbles(600)],

        # Bubbles and clouds
        "bubble": bubbles(420, 640),
        "handwasher_match": bubbles(260, 340, 440, gap=.07),
        "handwasher_make": bubbles(700),
        "handwasher_off": [sweep(900, 350, .1), sweep(600, 230, .12, .9, .09)],
        "smoke_create": [air(300, 1600, .5, .7), Notes("clarinet", "E5 C5:.3", .12)],
        "smoke_destroy": [*puff(400, 1600, .2, .6), Notes("clarinet", "C5 G5:.2", .07, .6), *bubbles(520)],
        "accordion_match": squeak(330, 520, .12) + squeak(520, 300, .14, 1, .12),
        "accordian_break": [*squeak(260, 780, .16), Notes("marimba", "C5 G5", .07, .8, .1)],

        # Machines and creatures
        "camera_flash": [burst(700, 3000, .08, 1), Notes("wood block", "C5", gain=.6), glass(1568, .35, .8, .06)],
        "lantern_earn": [glass(620, .3, .7), Notes("glockenspiel", "C6 G6", .08, .8)],
        "parrot": [sweep(1400, 2300, .08), sweep(1700, 2800, .07, 1, .11), sweep(2600, 1900, .12, .9, .2)],
        "toyairplane": [air(300, 2500, .6, .9, flutter=32), *squeak(190, 420, .55, .4)],
        "sinker": [Notes("marimba", "C5 E5 G5", .08), Notes("glockenspiel", "C6", gain=.6, at=.24)],
        "paperstar_earn": reward("A5 D6", .06),
    }),

    # Rockets, bombs and what they make together
    Family(-20, 1.6, {
        "firerocket": [tick(2, 0, 1500, 7000), burst(700, 3500, .1, 1.2), air(700, 6000, .42, .9, flutter=30),
                       sweep(500, 1700, .35, .3)],
        "bigfirerocket": [burst(600, 3000, .16, 1.4), air(400, 5500, .8), sweep(240, 1300, .7, .4), burst(200, 1200, .4, .5)],
        "rocketiceshoot": [air(1500, 9000, .5), Notes("celesta", "C6 E6 G6", .05, .5)],
        "rocketicecollection": [glass(1900, .2, .4), Notes("celesta", "E6 A6", .06)],
        "bomb": blast(55, .6),
        "crystal": [Notes("celesta", "C6 E6 G6 A6 C7", .06), Notes("harp", "C5+G5", gain=.5)],
        "super_ceilingfan": [air(300, 5000, 1.4, 1, flutter=16), Notes("harp", "C4 E4 G4 A4 C5 D5 E5 G5 A5 C6 D6 E6", .08, .8)],
        "create_booster": [Notes("marimba", "G5 C6", .06), *bubbles(380), Notes("celesta", "E6 G6", .06, .5, .08)],
        "specialshow": [*bubbles(500), Notes("celesta", "C6 G6", .07, .8, .04)],
        "remain_move_start": [air(900, 6000, .45, .6), Notes("celesta", "C6 D6 E6 G6", .06)],
        "item_hammer": [*blast(70, .25), *wood("C4 G4", .35)],
        "item_barrel2": [Notes("wood block", "C4 E4 G4 A4 C5 D5 E5 G5 A5", .085), burst(400, 4000, .7, .6, grains=12)],
        "item_wand": [Synth("synth 1.1 triangle 440/880 tremolo 22 60 fade h .01 1.1 .2", .3),
                      Notes("celesta", "E6 G6 A6 C7 E6 G6 A6 C7", .12, 1),
                      Notes("harp", "C5 D5 E5 G5 A5 C6 D6 E6 G6", .04, .9, 1.1)],
        "shuffle": [air(400, 4500, .6, .5, flutter=14), Notes("marimba", "C5 G5 D5 A5 E5 C6 G5 D6", .06)],
        "swish": [air(900, 7000, .3)],
    }),

    # Buttons, coins and small gifts
    Family(-21, 1.2, {
        "mission_arrive": [tick(1.5), Notes("celesta", "C6", gain=.8), sweep(700, 1500, .05, .6)],
        "button_click": [sweep(900, 500, .05), tick(.8), Notes("wood block", "C6", gain=.4)],
        "wrong": [*squeak(430, 330, .09), *squeak(330, 240, .12, 1, .1)],
        "coin": [glass(2350, .12, .4), *reward("A5 E6", .06)],
        "coin_get": [glass(2640, .08, .4), *reward("E6")],
        "jewel": reward("G5 D6 G6", .05),
        "useCoin": [Notes("wood block", "C5", gain=.7), Notes("kalimba", "A5 E5", .07), glass(1500, .1, .4, .12)],
        "all_collect": reward("G5 C6 E6", .07),
        "common_get": reward("C6 G6", .08),
        "collection_appear": [air(800, 6000, .4, .4), *reward("C5 E5 G5 C6", .06)],
        "reward_open": [*bubbles(330), Notes("marimba", "C5 E5", .07)],
        "dailybox": [*puff(900, 7000, .3, .5), *reward("C6 E6 G6 C7", .05)],
        "play_star_arrive": [tick(1.2), burst(5000, 12000, .35, .4, .02, grains=20), Notes("celesta", "C7", gain=.8),
                             Notes("harp", "C5+G5", gain=.6)],
        "piggybank_save": [Notes("kalimba", "C5 E5", .08), glass(2000, .1, .5, .08), glass(2350, .1, .5, .18)],
        "piggybank_full": [Notes("glockenspiel", "C6 E6 G6 C6"), Notes("kalimba", "C5+E5+G5", gain=.8, at=.3)],
        "moveleft": [Notes("wood block", "G5 C5 G5 C5", .14, .8), Notes("marimba", "E5 - E5 -", .14)],
    }),

    # Pages that open, and what there is to celebrate
    Family(-19, 2.8, {
        "ready_start": [air(500, 4500, .4, .5), Notes("marimba", "G4 C5 E5 G5", .09)],
        "ready_end": [Notes("marimba", "E5+G5 C6", .12), air(700, 6000, .35, .5, .12)],
        "continue": [Notes("marimba", "C5 D5 E5 G5 C6", .08), Notes("pizzicato", "C4 - - G4 C5", .08, .7)],
        "tutorial_start": [Notes("marimba", "G5 E5 G5 C6", .12), Notes("kalimba", "C5 - E5 G5", .12, .6)],
        "unlock_popup": [*reward("C5 E5 G5 C6 E6", .08), Notes("harp", "C4+G4+E5", gain=.6, at=.32)],
        "clear_level_arrive": [*reward("G5 A5 C6 E6 G6", .08), Notes("pizzicato", "C4 - E4 - G4", .08, .7)],
        "daily_wheel_reward": [*reward("G5 C6 E6 G6", .09), Notes("harp", "C5 E5 G5 C6", .09, .6)],
        "jackpot_reward": [*reward("C6 E6 G6 C7 G6 C7", .1), Notes("harp", "C4 E4 G4 C5 E5 G5 C6", .08, .8),
                           Notes("tubular bells", "C5", gain=.5, at=.6)],
        "outofmoves": [Notes("marimba", "G5 E5 D5 C5:.5", .18), Notes("pizzicato", "C4 - A3 G3", .18, .7)],
        "fail": [Notes("marimba", "E5 D5 C5 A4:.6", .24), Notes("clarinet", "- - E4:.24 C4:.8", .24, .5)],
        "clear_ribbon": [Notes("brass", "G4+C5 - G4+C5 C5+E5:.5", .11, .8), *reward("G5 C6 E6 G6", .11, .6)],
        "clear": [Notes("brass", "C5+E5 C5+E5 D5+G5 E5+G5+C6:.9", .17, .8), Notes("timpani", "C3 - G2 C3", .17, .7),
                  *reward("C5 E5 G5 C6 E6 G6 C7", .1, .6)],
    }),
    Family(-24, 3.4, {
        # The push, and the wheel that runs out. Its pegs sound by themselves, as they pass the pointer.
        "daily_wheel": [air(300, 3500, .5), hum(250, 1300, 3.2, .7)],
    }),
    Family(-23, .4, {
        "daily_wheel_peg": [Notes("wood block", "G5"), Notes("marimba", "G5", gain=.5), tick(.4)],
    }),
]


def make(name, family):
    layers = family.sounds[name]
    with tempfile.TemporaryDirectory() as scratch:
        mix = pathlib.Path(scratch, "mix.wav")
        parts = []
        for i, layer in enumerate(layers):
            raw, part = pathlib.Path(scratch, f"raw{i}.wav"), pathlib.Path(scratch, f"part{i}.wav")
            layer.render(raw)
            # The instruments' own delay goes, so that layers meet and a sound starts with the touch that asked for it.
            subprocess.run(["sox", "-R", raw, "-c", "1", part,
                            "silence", "1", ".001", "0.5%", "norm", "-3", "pad", str(layer.at)], check=True)
            parts += ["-v", str(layer.gain / sum(layer.gain for layer in layers)), part]  # The sum can't clip.
        longest, fade = str(family.longest), str(family.longest / 3)
        subprocess.run(["sox", "-V1", "-R", *(["-m"] if len(layers) > 1 else []), *parts, mix, "pad", "0", longest, "trim", "0", longest,
                        "norm", "-3", "reverse", "fade", "h", fade, "silence", "1", ".01", "0.3%", "reverse"], check=True)

        measured = loudness.measure(mix)
        gain = family.heard - measured.heard
        effects = ["gain", f"{gain:.2f}"]
        if measured.peak + gain > HIGHEST_PEAK:  # A click can't reach its loudness without the limiter.
            effects = ["gain", "-l", f"{gain - HIGHEST_PEAK:.2f}", "gain", str(HIGHEST_PEAK)]
        subprocess.run(["sox", "-R", mix, "-C", "4", TARGET / f"{name}.ogg", *effects], check=True)


def main():
    wanted = sys.argv[1:]
    unknown = set(wanted) - {name for family in FAMILIES for name in family.sounds}
    if unknown:
        sys.exit(f"Without a row in audio/sounds.py: {', '.join(sorted(unknown))}")
    packages.need(*packages.INSTRUMENTS)
    TARGET.mkdir(parents=True, exist_ok=True)
    with ThreadPoolExecutor(4) as pool:
        for done in [pool.submit(make, name, family) for family in FAMILIES for name in family.sounds if not wanted or name in wanted]:
            done.result()


if __name__ == "__main__":
    main()
