/*
 * Plays effects, music, aliases and vibrations through the sound helpers and judges them by the
 * audio sources in the scene, the log and a recording device. The fixture writes silent wave files
 * of known length, so a test can step the game loop for a given time and tell what must still be
 * playing. Some of the state is static or belongs to the process, which is why several tests end
 * by putting back a volume, the device or the environment.
 */
#include <doctest/doctest.h>

#include "engine/data/AtReset.h"
#include "engine/data/Preferences.h"
#include "engine/device/RecordingDevice.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Sound.h"
#include "tests/AssetFolder.h"
#include "ui/sound/AnimationSound.h"
#include "ui/sound/AudioObserver.h"
#include "ui/sound/GameSound.h"
#include "ui/sound/SoundHelper.h"
#include "ui/sound/SoundSelector.h"
#include "ui/sound/SoundSettings.h"

using namespace quillow;

namespace {

// A game with the sounds "pop" and "tick" of 0.5 s and the music "day" and "night" of 100 s.
struct Speaker : AssetFolder {
    Speaker()
    {
        for (const char* name : {"sounds/pop", "sounds/tick"}) WriteWave(name, 5);
        for (const char* name : {"music/day", "music/night"}) WriteWave(name, 1000);
        // Only "tick" is listed, so "pop" shows what happens without a limit of its own.
        Write("settings/SoundSettings.json", R"({ "sounds": [{ "soundName": "tick", "maxChannel": 2 }] })");
        // Keeps the first line of each message, so that a test can compare the whole log with one
        // short string.
        hearing = EngineLog::AddHook([this](LogKind, const std::string& text, const std::string&) {
            log += text.substr(0, text.find('\n')) + "; ";
        });
    }

    // Silence at 10 frames a second.
    void WriteWave(const std::string& name, int frames) const
    {
        // Lowest byte first, as RIFF wants it: 2036, the size field for 1000 frames, becomes F4 07
        // 00 00.
        const auto number = [](int value, int bytes) {
            std::string text;
            for (int i = 0; i < bytes; ++i) text += char(value >> 8 * i & 255);
            return text;
        };
        // The content is a WAVE file in spite of the name's ending: PCM, one channel, 10 frames a
        // second of 2 bytes each, so 20 bytes a second. The sizes have to match the data: 5 frames
        // are 10 bytes, which makes 46 in the RIFF field.
        Write(name + ".ogg", "RIFF" + number(36 + 2 * frames, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) +
                                 number(1, 2) + number(10, 4) + number(20, 4) + number(2, 2) + number(16, 2) + "data" +
                                 number(2 * frames, 4) + std::string(size_t(2 * frames), '\0'));
    }

    // What plays and how loud, in percent: "day_0 100 ".
    static std::string Heard()
    {
        // Sources that have ended are left out. Adding 0.5 before the cast rounds, so that a
        // volume a hair under 0.7 reads as 70 and not as 69.
        std::string heard;
        for (const AudioSource* source : Node::Root().FindAllInChildren<AudioSource>())
            if (source->IsPlaying())
                heard += source->GetNode().name + " " + std::to_string(int(source->Volume() * 100 + 0.5f)) + " ";
        return heard;
    }
    // 60 steps are a second; rounding keeps a product just under a whole number from losing a
    // step.
    static void Wait(double seconds) { GameLoop::Steps(int(seconds * 60 + 0.5)); }

    // Declared before the subscription, which is therefore destroyed first, while the string that
    // its hook writes to still exists.
    std::string log;
    Subscription hearing;
};

}  // namespace

TEST_CASE_FIXTURE(Speaker, "effects that overlap get a source each, up to the clip's limit")
{
    for (int i = 0; i < 3; ++i) SoundHelper::Play("pop", {.volume = 0.5f});
    CHECK(Heard() == "pop_0 50 pop_1 50 pop_2 50 ");
    Wait(0.5);
    CHECK(Heard() == "");
    SoundHelper::Play("pop");
    // Finds "pop" playing already and adds no second source.
    SoundHelper::PlayOnce("pop");
    CHECK(Heard() == "pop_0 100 ");
    // Without this the "pop" at normal pitch, 0.5 s long, would still be heard after the 0.3 s
    // below; the higher one ends after 0.25 s.
    SoundHelper::Stop("pop");
    SoundHelper::Play("pop", {.pitch = 2});
    Wait(0.3);
    CHECK(Heard() == "");  // Twice as high is half as long.

    // The settings allow "tick" two channels, so the third call is dropped with a message. A
    // maximum of 0, set further down, lifts the limit.
    for (int i = 0; i < 3; ++i) SoundHelper::Play("tick");
    CHECK(Heard() == "tick_0 100 tick_1 100 ");
    CHECK(log == "SoundHelper : ChannelCount(2) for clip[tick] exceeded. skipping..; ");
    SoundHelper::SetMaxChannelForClip("tick", 0);
    SoundHelper::Play("tick");
    CHECK(Heard() == "tick_0 100 tick_1 100 tick_2 100 ");
    SoundHelper::StopAll();
    CHECK(Heard() == "");
}

TEST_CASE_FIXTURE(Speaker, "music follows music with fades")
{
    SoundHelper::PlayBGM("day", {.usesFade = false});
    CHECK(Heard() == "day_0 100 ");
    SoundHelper::PlayBGM("night");
    // The old piece is gone somewhere between 0.4 and 0.6 s, and the new one has not begun by
    // then: the two do not overlap. By 1.3 s "night" has its full volume.
    Wait(0.4);
    CHECK(Heard().starts_with("day_0 "));
    Wait(0.2);
    CHECK(Heard() == "");
    Wait(0.7);
    CHECK(Heard() == "night_0 100 ");
    SoundHelper::StopBGM();
    Wait(0.4);
    CHECK(SoundHelper::IsPlaying("night"));
    Wait(0.1);
    CHECK(Heard() == "");
}

TEST_CASE_FIXTURE(Speaker, "the music of a screen goes on when the next one wants the same")
{
    WriteWave("music/bgm_main", 1000);
    GameSound::ChangeBgmAsMainTheme();
    CHECK(Heard() == "bgm_main_0 70 ");
    // Sound::Play hands out rising numbers. If the next "pop" gets the very next one, nothing was
    // begun in between, so the music went on and was not started again.
    const int lastBegun = Sound::Play("pop");
    GameSound::ChangeBgmAsMainTheme();
    CHECK(Sound::Play("pop") == lastBegun + 1);
}

// Each order comes 0.2 s after the one before; heard is what plays 2 s later.
TEST_CASE_FIXTURE(Speaker, "a fade cut short leaves no music behind")
{
    const auto night = [] { SoundHelper::PlayBGM("night"); };
    const auto day = [] { SoundHelper::PlayBGM("day"); };
    const auto dayAtOnce = [] { SoundHelper::PlayBGM("day", {.usesFade = false}); };
    const auto stop = [] { SoundHelper::StopBGM(); };
    const auto switchOff = [] { SoundHelper::SetEnableBGM(false); };
    const auto louderEffects = [] { SoundHelper::SetVolumeSFX(0.9f); };
    const auto softerMusic = [] { SoundHelper::SetVolumeBGM(0.7f); };
    struct Case {
        const char* name;
        std::vector<void (*)()> orders;
        const char* heard;
    };
    // A second order comes 0.2 s after the first and so falls into the fade that the first began.
    // In "to and back", "day" is still fading out when it is wanted again: it has to return to
    // full volume, and "night" must not be heard.
    const Case cases[] = {
        {"the playing piece again", {day}, "day_0 100 "},
        {"the playing piece again, at once", {dayAtOnce}, "day_0 100 "},
        {"the same piece while it fades out", {stop, day}, "day_0 100 "},
        {"to and back", {night, day}, "day_0 100 "},
        {"stopped before the next piece began", {night, stop}, ""},
        {"switched off before the next piece began", {night, switchOff}, ""},
        {"stopped twice", {stop, stop}, ""},
        {"effects made louder in between", {night, louderEffects}, "night_0 100 "},
        {"effects made louder after a stop", {stop, day, louderEffects}, "day_0 100 "},
        {"music made softer in between", {night, softerMusic}, "night_0 70 "},
        {"music made softer while it fades in", {stop, day, softerMusic}, "day_0 70 "},
    };
    for (const Case& test : cases) {
        CAPTURE(test.name);
        // Without this the music and the softer volume of one case would reach into the next.
        ResetAll();
        SoundHelper::PlayBGM("day", {.usesFade = false});
        for (const auto order : test.orders) {
            Wait(0.2);
            order();
        }
        Wait(2);
        CHECK(Heard() == test.heard);
    }
}

TEST_CASE_FIXTURE(Speaker, "a volume of the effects leaves fading music alone")
{
    SoundHelper::PlayBGM("day", {.usesFade = false});
    SoundHelper::Play("pop", {.isLooping = true});
    SoundHelper::StopBGM();
    Wait(0.4);
    // The level in the midst of the fade is read and not worked out, so the test holds for any
    // curve of the fade.
    const std::string before = Heard();
    SoundHelper::SetVolumeSFX(0.5f);
    // What stands before "pop" is the music, which has to stay as it was; the effect alone drops
    // to 50.
    CHECK(Heard() == before.substr(0, before.find("pop")) + "pop_0 50 ");
}

TEST_CASE_FIXTURE(Speaker, "the player's settings hold, now and after the next start")
{
    Preferences::Open(folder / "saved");
    SoundHelper::SetEnableSFX(false);
    SoundHelper::Play("pop");
    SoundHelper::SetVolumeBGM(0.7f);
    SoundHelper::SetVolumeMaster(0.4f);
    // Together with opening the same folder again this acts as the next start of the game: what
    // holds afterwards comes from the saved preferences.
    ResetAll();
    Preferences::Open(folder / "saved");
    CHECK_FALSE(SoundHelper::EnableSFX());
    SoundHelper::PlayBGM("day", {.usesFade = false});
    CHECK(Heard() == "day_0 70 ");
    // The master volume applies to Sound as a whole and is not multiplied into the source, which
    // reads 70 and not 28.
    CHECK(Sound::Volume() == 0.4f);
    // VolumeOfBGM and VolumeBGM are separate values: changing the first leaves the second at 0.7.
    SoundHelper::SetVolumeOfBGM(0.1f);
    CHECK(SoundHelper::VolumeOfBGM() == 0.1f);
    CHECK(SoundHelper::VolumeBGM() == 0.7f);
    // A stored 2 does not count as switched on.
    Preferences::SetInt("Sound.enableBGM", 2);
    CHECK_FALSE(SoundHelper::EnableBGM());
}

TEST_CASE_FIXTURE(Speaker, "what cannot be played is told, and music gives way to that of the device")
{
    SoundHelper::PlayBGM("day", {.usesFade = false});
    // There is no such clip. The order fails with two messages, and "day" plays on, as the last
    // check shows.
    SoundHelper::PlayBGM("dawn");
    CHECK(log.find("[ASSERT]_Can't_found_audio_clip_-_dawn; ") != std::string::npos);
    CHECK(log.ends_with("SoundModule.PlayBGM fail : clip not found dawn; "));
    Device::Use<RecordingDevice>().isOtherMusicPlaying = true;
    SoundHelper::PlayBGM("night");
    Wait(2);
    CHECK(Heard() == "day_0 100 ");
    // A fresh device, so that its other music does not reach into later tests.
    Device::Use<RecordingDevice>();
}

TEST_CASE_FIXTURE(Speaker, "the device vibrates when it can and may")
{
    auto& device = Device::Use<RecordingDevice>();
    SoundHelper::Vibrate(30);
    SoundHelper::SetEnableHaptic(false);
    SoundHelper::Vibrate(40);
    SoundHelper::SetEnableHaptic(true);
    // Haptics are switched on again by now, so it is this fact alone that keeps the 50 from being
    // recorded.
    device.facts.canVibrate = false;
    SoundHelper::Vibrate(50);
    CHECK(device.vibrations == std::vector{30});
    Device::Use<RecordingDevice>();
}

TEST_CASE_FIXTURE(Speaker, "an animation plays the sounds that it lists")
{
    Node& chest = Node::Root().AddChild("Chest");
    chest.Add<AnimationSound>().sounds = {"pop", "tick"};
    // The name of the sound is part of the message, and of the two listed only that one plays.
    CHECK(chest.Call("Play tick"));
    CHECK(Heard() == "tick_0 100 ");
}

TEST_CASE_FIXTURE(Speaker, "a watched source follows its switch and the common volume")
{
    Node& node = Node::Root().AddChild("Radio");
    auto& source = node.Add<AudioSource>();
    source.SetVolume(0.8f);
    node.Add<AudioObserver>().sfx = false;
    const auto volumeAfter = [&](auto change) {
        change();
        return source.Volume();
    };
    // The source keeps its own volume as a factor: 0.8 * 0.5 = 0.4. The observer watches music
    // here, so the switch for effects changes nothing, while the one for music takes the volume to
    // 0 and back.
    CHECK(volumeAfter([] { AudioObserver::SetVolume(0.5f); }) == 0.4f);
    CHECK(volumeAfter([] { AudioObserver::SetSFX(false); }) == 0.4f);
    CHECK(volumeAfter([] { AudioObserver::SetBGM(false); }) == 0);
    CHECK(volumeAfter([] { AudioObserver::SetBGM(true); }) == 0.4f);
    // These values are static and outlive the node, so later tests would meet half the volume and
    // no effects.
    AudioObserver::SetVolume(1);
    AudioObserver::SetSFX(true);
}

TEST_CASE_FIXTURE(Speaker, "an alias plays a sound of the game or a file on the device")
{
    // Has to come before DefaultFolder is asked, so that the file lands in the folder of the test
    // and not among the user's data.
    setenv("XDG_DATA_HOME", folder.c_str(), 1);
    const auto files = Preferences::DefaultFolder() / "Sound";
    std::filesystem::create_directories(files);
    std::filesystem::copy(folder / "sounds/pop.ogg", files / "new.wav");
    SoundSelector& table = SoundSelector::Instance();
    log.clear();  // This game has no table of its own.
    const SoundAdjustment sound{SoundAdjustment::AdjType::MODULE_SOUND, "pop", ""};
    const SoundAdjustment file{SoundAdjustment::AdjType::RUNTIME, "", "new.wav"};
    // The number picks from the list behind it: "crush" has an empty entry at 0 and uses the one
    // at 1, which is "pop".
    table.soundPairList = {{"crush", 1, {{}, sound}}, {"new", 0, {file}}};

    SoundHelper::SetEnableSFX(false);
    SoundSelector::Play("crush");
    SoundSelector::Play("none");
    CHECK(Heard() == "");
    // No frame passes between the calls, so none of the files has ended. Twenty get a source each,
    // and the 21st is refused with a message. The sources are made even though effects are
    // switched off.
    for (int i = 0; i < 21; ++i) SoundSelector::Play("new");
    const auto& sources = Node::Root().FindNode("TemporarySoundPlayer")->Components();
    CHECK(sources.size() == 1 + 20);
    CHECK(log == "alias is Not Found; No more than 20 sound files play at once; ");
    // The file is a copy of "pop", so all have ended after 0.5 s and the next one is accepted
    // again.
    Wait(0.5);
    SoundHelper::SetEnableSFX(true);
    SoundSelector::Play("new");
    SoundSelector::Play("crush");
    CHECK(Heard() == "TemporarySoundPlayer 100 pop_0 100 ");
    unsetenv("XDG_DATA_HOME");
}
