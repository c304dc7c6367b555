/*
 * Plays effects and music by name, under switches and volumes that are kept in the preferences.
 * One component below the root node holds the rest of the state: a ClipInfo for each name that was
 * found and a MusicChannel for each number in use. Calls with a name go through
 * FindClipInfoByName(), which makes the entry, so even IsPlaying() can create one. Effects play
 * straight from their ClipInfo; music goes through a channel, which does the fading.
 */
#include "ui/sound/SoundHelper.h"

#include <map>

#include "engine/data/Log.h"
#include "engine/device/Device.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"
#include "engine/sound/Sound.h"
#include "foundation/Debugger.h"
#include "foundation/Prefs.h"
#include "ui/sound/MusicChannel.h"
#include "ui/sound/SoundSettings.h"

namespace quillow {
namespace {

const BoolPref enableSFX("Sound.enableSFX"), enableBGM("Sound.enableBGM"), enableHaptic("Sound.enableHaptic");
const FloatPref volumeMaster("Sound.volumeMaster"), volumeSFX("Sound.volumeSFX"), volumeBGM("Sound.volumeBGM");

// Carries all sources; made with the first sound.
class SoundModule : public Component {
public:
    static SoundModule& Instance()
    {
        // Tested on each call, so that a new module is made when the handle is empty.
        static Handle<SoundModule> instance;
        if (!instance) instance = Node::Root().AddChild("+SoundModule").Add<SoundModule>();
        return *instance.Get();
    }

    // Fades and tweens keep pointers and references to the entries, so the container must not move
    // them when others are added; a map doesn't. `std::less<>` lets find() take a string_view
    // without making a string.
    std::map<std::string, ClipInfo, std::less<>> clips;
    // Declared after `clips` and therefore destroyed before them: a channel kills its fade, whose
    // callback refers to a ClipInfo.
    std::map<int, MusicChannel> channels;

private:
    // Brings the stored master volume into effect; later changes go straight to Sound in
    // SetVolumeMaster().
    void Created() override { Sound::SetVolume(SoundHelper::VolumeMaster()); }
};

void Save(const FloatPref& pref, float value)
{
    pref.Set(value);
    Preferences::Flush();
}

}  // namespace

bool SoundHelper::EnableSFX()
{
    return enableSFX.Get(true);
}
bool SoundHelper::EnableBGM()
{
    return enableBGM.Get(true);
}
bool SoundHelper::EnableHaptic()
{
    return enableHaptic.Get(true);
}

void SoundHelper::SetEnableSFX(bool on)
{
    // Effects that already sound go on, since the switch is only asked when one is to start.
    if (on != EnableSFX()) enableSFX.Set(on);
}

void SoundHelper::SetEnableBGM(bool on)
{
    // An unchanged value leaves at once, so switching off twice doesn't begin a second fade-out.
    if (on == EnableBGM()) return;
    enableBGM.Set(on);
    if (!on) StopBGMAll();
}

void SoundHelper::SetEnableHaptic(bool on)
{
    if (on != EnableHaptic()) enableHaptic.Set(on);
}

float SoundHelper::VolumeMaster()
{
    return volumeMaster.Get(1);
}
float SoundHelper::VolumeSFX()
{
    return volumeSFX.Get(1);
}
float SoundHelper::VolumeBGM()
{
    return volumeBGM.Get(1);
}

void SoundHelper::SetVolumeMaster(float volume)
{
    if (volume == VolumeMaster()) return;
    Save(volumeMaster, volume);
    Sound::SetVolume(volume);
}

void SoundHelper::SetVolumeSFX(float volume)
{
    if (volume == VolumeSFX()) return;
    Save(volumeSFX, volume);
    // Clips that were ever played as music are left out, as their channel sets their volume.
    for (auto& [name, clip] : SoundModule::Instance().clips)
        if (!clip.isMusic) clip.SetVolume(volume);
}

void SoundHelper::SetVolumeBGM(float volume)
{
    if (volume == VolumeBGM()) return;
    Save(volumeBGM, volume);
    // Reaches the channels that exist; one that is made later takes the stored value in PlayBGM().
    SetVolumeOfBGM(volume);
}

void SoundHelper::Play(std::string_view clipName, const Playing& how)
{
    if (!EnableSFX()) return;
    Playing scaled = how;
    // The volume asked for is a share of the setting: 0.2 with effects at 0.5 plays at 0.1.
    scaled.volume *= VolumeSFX();
    if (ClipInfo* clip = FindClipInfoByName(clipName)) clip->Play(scaled);
}

void SoundHelper::PlayOnce(std::string_view clipName, const Playing& how)
{
    // A source at volume 0 doesn't count as playing here, so a muted sound doesn't keep a new one
    // from starting.
    if (EnableSFX() && !IsPlaying(clipName)) Play(clipName, how);
}

void SoundHelper::SetMaxChannelForClip(std::string_view clipName, int max)
{
    if (ClipInfo* clip = FindClipInfoByName(clipName)) clip->SetMaxChannel(max);
}

bool SoundHelper::IsPlaying(std::string_view clipName)
{
    const ClipInfo* clip = FindClipInfoByName(clipName);
    return clip && clip->IsPlaying();
}

void SoundHelper::Stop(std::string_view clipName)
{
    if (ClipInfo* clip = FindClipInfoByName(clipName)) clip->Stop();
}

void SoundHelper::StopAll()
{
    // Stopping the clips alone wouldn't do: a channel between two pieces would still start the
    // next one.
    for (auto& [number, channel] : SoundModule::Instance().channels) channel.Stop(0);
    for (auto& [name, clip] : SoundModule::Instance().clips) clip.Stop();
}

void SoundHelper::SetPitch(std::string_view clipName, float pitch, double fadeSeconds)
{
    ClipInfo* clip = FindClipInfoByName(clipName);
    if (!clip) return;
    const std::string id = "SetPitch_" + std::string(clipName);
    // Comes before the return for no fade, or a tween still running for this sound would overwrite
    // the pitch that is set at once.
    Tweens::Complete(id);
    if (fadeSeconds <= 0) return clip->SetPitch(pitch);
    const auto get = [clip] { return clip->Pitch(); };
    const auto set = [clip](float value) { clip->SetPitch(value); };
    // The tween holds a bare pointer to the clip, and the module that owns the clip is made its
    // owner.
    TweenValue(get, set, pitch, fadeSeconds).SetId(id).SetOwner(SoundModule::Instance());
}

void SoundHelper::PlayBGM(std::string_view clipName, const MusicPlaying& how)
{
    // The request is dropped, not kept for later: when the other music ends, somebody has to call
    // again.
    if (!EnableBGM() || Device::Get().IsOtherMusicPlaying()) return;
    ClipInfo* clip = FindClipInfoByName(clipName);
    if (!clip) return LogError("SoundModule.PlayBGM fail : clip not found " + std::string(clipName));
    // Stays set for good, so from now on SetVolumeSFX() passes over this clip, even when it is
    // played as an effect.
    clip->isMusic = true;
    // The channel is made here on first use. The functions that stop or ask use find() instead, so
    // they add none.
    MusicChannel& channel = SoundModule::Instance().channels[how.channel];
    if (how.usesFade)
        channel.FadeTo(*clip, VolumeBGM(), how.isLooping);
    else
        channel.Play(*clip, VolumeBGM(), how.isLooping);
}

void SoundHelper::StopBGM(int channel, double fadeSeconds)
{
    auto& channels = SoundModule::Instance().channels;
    if (const auto found = channels.find(channel); found != channels.end()) found->second.Stop(fadeSeconds);
}

void SoundHelper::StopBGMAll(double fadeSeconds)
{
    for (auto& [number, channel] : SoundModule::Instance().channels) channel.Stop(fadeSeconds);
}

bool SoundHelper::IsPlayingBGM(int channel)
{
    const auto& channels = SoundModule::Instance().channels;
    const auto found = channels.find(channel);
    return found != channels.end() && found->second.IsPlaying();
}

float SoundHelper::VolumeOfBGM()
{
    const auto& channels = SoundModule::Instance().channels;
    // Looks at channel 0 alone and gives 0 until a piece was started there.
    return channels.contains(0) ? channels.at(0).Volume() : 0;
}

void SoundHelper::SetVolumeOfBGM(float volume)
{
    // Nothing is stored, so the next PlayBGM() on a channel goes back to VolumeBGM().
    for (auto& [number, channel] : SoundModule::Instance().channels) channel.SetVolume(volume);
}

void SoundHelper::Vibrate(int milliseconds)
{
    if (Device::Get().facts.canVibrate && EnableHaptic()) Device::Get().Vibrate(milliseconds);
}

// Each sound gets its sources when it is first asked for.
ClipInfo* SoundHelper::FindClipInfoByName(std::string_view clipName)
{
    SoundModule& module = SoundModule::Instance();
    if (const auto found = module.clips.find(clipName); found != module.clips.end()) return &found->second;
    const std::string name(clipName);
    // No entry is made for a clip that can't be had, so the next call tries again. The assertion
    // tells a name that Sound doesn't know from a clip that it has but didn't give.
    if (!Sound::GetClip(name)) {
        Debugger::Assert(Sound::Has(name), "Can't found audio clip - " + name);
        return nullptr;
    }
    // Built in place with the module's node as holder, so the sources of all clips become children
    // of that node.
    ClipInfo& clip = module.clips.try_emplace(name, module.GetNode(), name).first->second;
    // Applied only when the entry is made, so a later SetMaxChannelForClip() prevails. If a name
    // is listed twice, the last limit counts.
    for (const SoundMaxChannel& limit : SoundSettings::Instance().sounds)
        if (limit.soundName == name) clip.SetMaxChannel(limit.maxChannel);
    return &clip;
}

}  // namespace quillow
