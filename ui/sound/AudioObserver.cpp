/*
 * Keeps one volume rate and two switches for all observers in variables of the file, and sets the
 * sources by them. Each setter stores its value before it raises the event, on which the
 * subscribed observers work out their volume anew.
 */
#include "ui/sound/AudioObserver.h"

#include "engine/data/AtReset.h"
#include "engine/scene/Node.h"
#include "engine/sound/AudioSource.h"

namespace quillow {
namespace {

const Registered<AudioObserver> audioObserver("AudioObserver");

Event<> onChange;
float volumeRate = 1;
bool isSfxOn = true;
bool isBgmOn = true;
const AtReset atReset([] {
    volumeRate = 1;
    isSfxOn = isBgmOn = true;
});

}  // namespace

void AudioObserver::SetVolume(float rate)
{
    volumeRate = rate;
    onChange.Raise();
}

void AudioObserver::SetSFX(bool on)
{
    isSfxOn = on;
    onChange.Raise();
}

void AudioObserver::SetBGM(bool on)
{
    isBgmOn = on;
    onChange.Raise();
}

void AudioObserver::Created()
{
    // Has to be read before Apply() overwrites it. A source at 0.5 with a rate of 0.4 then plays
    // at 0.2, and returns to 0.5 when the rate is 1 again.
    if (const auto* source = GetNode().Find<AudioSource>()) volume = source->Volume();
    change = onChange.Subscribe([this] { Apply(); });
    Apply();
}

void AudioObserver::Apply()
{
    const bool isOn = sfx ? isSfxOn : isBgmOn;
    if (auto* source = GetNode().Find<AudioSource>()) source->SetVolume(isOn ? volume * volumeRate : 0);
}

}  // namespace quillow
