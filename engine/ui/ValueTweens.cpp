/*
 * Builds the tweens that move a sound's volume or pitch, a slider's value or a label's number.
 * Each public function wraps the reading and writing of its value in two lambdas, and Start puts
 * them with goal and duration into an AccessTween for Tweens::Start. The setters hold the object
 * by reference, so they don't keep it alive.
 */
#include "engine/ui/ValueTweens.h"

#include "engine/sound/AudioSource.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace quillow {
namespace {

// Two of the same index move the same value of the object.
template <class Object, class Getter, class Setter, class T>
Tween Start(Object& object, int index, Getter get, Setter set, T to, double seconds)
{
    auto state = std::make_shared<AccessTween<Getter, Setter>>(std::move(get), std::move(set));
    state->to = ToNumbers(to);
    state->duration = seconds;
    state->target = &object;
    state->property = {&object, index};
    return Tweens::Start(std::move(state));
}

}  // namespace

Tween VolumeTo(AudioSource& source, float volume, double seconds)
{
    const auto get = [&source] { return source.Volume(); };
    const auto set = [&source](float value) { source.SetVolume(value); };
    return Start(source, 0, get, set, volume, seconds);
}

Tween PitchTo(AudioSource& source, float pitch, double seconds)
{
    const auto get = [&source] { return source.Pitch(); };
    const auto set = [&source](float value) { source.SetPitch(value); };
    // Not 0, the volume's index, so that both tweens of one source count as moving different
    // values.
    return Start(source, 1, get, set, pitch, seconds);
}

Tween SlideTo(Slider& slider, float value, double seconds)
{
    const auto get = [&slider] { return slider.Value(); };
    const auto set = [&slider](float now) { slider.SetValue(now); };
    return Start(slider, 0, get, set, value, seconds);
}

Tween CountTo(Label& label, int from, int to, double seconds)
{
    // Counts from the given number, whatever the label shows: its text is never read.
    const auto get = [from] { return from; };
    const auto set = [&label](int number) { label.text = std::to_string(number); };
    return Start(label, 0, get, set, to, seconds);
}

}  // namespace quillow
