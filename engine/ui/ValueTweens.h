// Tweens of sounds, sliders and numbers.
#pragma once
#include "engine/motion/Tween.h"

namespace quillow {

class AudioSource;
class Label;
class Slider;

Tween VolumeTo(AudioSource& source, float volume, double seconds);
Tween PitchTo(AudioSource& source, float pitch, double seconds);
Tween SlideTo(Slider& slider, float value, double seconds);
Tween CountTo(Label& label, int from, int to, double seconds);  // Shows all whole numbers in between.

}  // namespace quillow
