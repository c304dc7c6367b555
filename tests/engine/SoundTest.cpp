/*
 * Checks sound from single samples up to the audio device. Some tests build a mixer of their own
 * and hear it frame by frame, with clips and rates small enough to work out the numbers by hand.
 * Others go through Sound, where the steps of the game decide when a sound is over. The rest feed
 * good, damaged and hand-made bytes to the readers, and decode the music and sounds of the game
 * itself.
 */
#include <SDL.h>
#include <doctest/doctest.h>
#include <ogg/ogg.h>

#include <cmath>
#include <filesystem>
#include <fstream>

#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/OggHeaders.h"
#include "engine/sound/Sound.h"
#include "scripting/TemporaryFolder.h"
#include "tests/FullDisk.h"
#include "tests/QuietLog.h"

using namespace quillow;

namespace {

// Makes a clip that counts as decoded from the start, so its samples are played as given. Samples
// of several channels are interleaved, and their number should be a multiple of the channels, as
// the division drops a rest.
std::shared_ptr<SoundClip> MakeClip(int channels, int rate, std::vector<int16_t> samples)
{
    auto clip = std::make_shared<SoundClip>();
    clip->channels = channels;
    clip->rate = rate;
    // Must come before the move below, which empties the samples.
    clip->frameCount = samples.size() / size_t(channels);
    clip->samples = std::move(samples);
    clip->isDecoded = true;
    return clip;
}

// The left side of the next frames, as samples of 16 bits.
std::vector<int> Hear(Mixer& mixer, int frames)
{
    // The mixer writes two floats for each frame, left then right, so the left side is at the even
    // places. Full scale is 1.0, which becomes 32768 here. Each call goes on where the last one
    // stopped.
    std::vector<float> out(size_t(frames) * 2);
    mixer.Mix(out.data(), frames);
    std::vector<int> left;
    for (int i = 0; i < frames; ++i) left.push_back(int(std::lround(out[size_t(i) * 2] * 32768)));
    return left;
}

}  // namespace

TEST_CASE("voices are mixed at their speed, from their delay to their end")
{
    const auto ramp = MakeClip(1, 10, {0, 100, 200, 300});
    struct Case {
        const char* name;
        Playing how;
        std::vector<int> heard;
    };
    // Clip and mixer both run at 10 frames a second, so at normal pitch one sample is one frame.
    // At half pitch the last value, 150, lies between the final 300 and the silence after it. A
    // delay of 0.3 seconds is 3 silent frames, and the fourth 0 is the first sample of the ramp. A
    // missing field keeps its default.
    const Case cases[] = {
        {"as it is", {}, {0, 100, 200, 300, 0, 0, 0, 0}},
        {"twice as fast", {.pitch = 2}, {0, 200, 0, 0, 0, 0, 0, 0}},
        {"half as fast, between the samples", {.pitch = 0.5f}, {0, 50, 100, 150, 200, 250, 300, 150}},
        {"looping", {.isLooping = true}, {0, 100, 200, 300, 0, 100, 200, 300}},
        {"late", {.delay = 0.3f}, {0, 0, 0, 0, 100, 200, 300, 0}},
        {"softly", {.volume = 0.5f}, {0, 50, 100, 150, 0, 0, 0, 0}},
    };
    for (const Case& test : cases) {
        CAPTURE(test.name);
        // A new mixer for each case, so that no voice of the last one is still heard.
        Mixer mixer(10);
        mixer.Play(1, ramp, test.how);
        CHECK(Hear(mixer, 8) == test.heard);
    }
}

TEST_CASE("a volume glides, a stop fades, many loud voices stay in range")
{
    const auto flat = MakeClip(1, 10, std::vector<int16_t>(100, 1000));
    Mixer mixer(10);
    mixer.Play(1, flat, {});
    mixer.Change(1, 0.5f, 1);
    // The volume moves by a tenth in each frame, beginning with the first: from 1 to 0.5 in five
    // frames, which is 900 down to 500 for samples of 1000.
    CHECK(Hear(mixer, 5) == std::vector{900, 800, 700, 600, 500});
    mixer.SetPaused(true);
    // A pause holds the voice where it is: after it the fade goes on from 500 to 400.
    CHECK(Hear(mixer, 2) == std::vector{0, 0});
    mixer.SetPaused(false);
    mixer.Stop(1);
    CHECK(Hear(mixer, 5) == std::vector{400, 300, 200, 100, 0});
    CHECK(Hear(mixer, 1) == std::vector{0});

    // 18 voices of 30000 add up to 540000, far beyond full scale.
    for (int id = 2; id < 20; ++id) mixer.Play(id, MakeClip(1, 10, std::vector<int16_t>(100, 30000)), {});
    for (const int sample : Hear(mixer, 10)) CHECK(sample <= 32768);
}

TEST_CASE("the steps of the game tell when a sound ends")
{
    // 50 frames at 100 a second last half a second, or 30 steps of the game. Twice as fast takes
    // 15 steps, a delay of half a second makes it 60, and the loop goes on until it is stopped.
    // The checks stand one step before and right at these ends.
    const auto halfSecond = MakeClip(1, 100, std::vector<int16_t>(50));
    const int plain = Sound::Play(halfSecond), fast = Sound::Play(halfSecond, {.pitch = 2}),
              late = Sound::Play(halfSecond, {.delay = 0.5f}), loop = Sound::Play(halfSecond, {.isLooping = true});
    const auto playing = [&] {
        std::string names;
        if (Sound::IsPlaying(plain)) names += "plain ";
        if (Sound::IsPlaying(fast)) names += "fast ";
        if (Sound::IsPlaying(late)) names += "late ";
        if (Sound::IsPlaying(loop)) names += "loop ";
        return names;
    };
    GameLoop::Steps(14);
    CHECK(playing() == "plain fast late loop ");
    GameLoop::Steps(1);
    CHECK(playing() == "plain late loop ");
    Sound::SetPaused(true);
    // Paused steps don't count: the plain sound still needs its other 15 afterwards.
    GameLoop::Steps(100);
    Sound::SetPaused(false);
    CHECK(playing() == "plain late loop ");
    GameLoop::Steps(15);
    CHECK(playing() == "late loop ");
    GameLoop::Steps(29);
    CHECK(playing() == "late loop ");
    GameLoop::Steps(1);
    CHECK(playing() == "loop ");
    Sound::Stop(loop);
    // A stopped sound counts as over at once, without another step.
    CHECK(playing() == "");
}

TEST_CASE("music that nobody holds can be let go")
{
    // Weak pointers watch the clips without holding them, so after this line only Sound itself can
    // keep them alive. Music is dropped then, a short sound stays loaded.
    const std::weak_ptr music = Sound::GetClip("bgm_main"), shortSound = Sound::GetClip("coin");
    const auto held = Sound::GetClip("bgm_play");
    Sound::ReleaseUnused();
    CHECK(music.expired());
    CHECK_FALSE(shortSound.expired());
    // The same clip comes back, not a second copy, because somebody held it during the release.
    CHECK(Sound::GetClip("bgm_play") == held);
}

TEST_CASE("a source falls silent with its object")
{
    auto& source = Node::Root().AddChild("Source").Add<AudioSource>();
    const auto clip = MakeClip(1, 100, std::vector<int16_t>(50));
    source.SetClip(clip);
    // Sounds are numbered in order, so the next one to play, that of the source, gets this number
    // plus one. Nothing else may be played in between.
    const int own = Sound::Play(clip) + 1;
    source.Play();
    CHECK(source.IsPlaying());
    // No step runs in this test, so the half second can't simply have run out.
    source.GetNode().SetActive(false);
    CHECK_FALSE(source.IsPlaying());
    CHECK_FALSE(Sound::IsPlaying(own));
}

TEST_CASE("sound comes back after its device was lost")
{
    const TemporaryFolder folder;
    const std::string heard = folder / "heard";
    // SDL looks at these variables when it opens its audio, so they have to be set before the
    // device is opened.
    setenv("SDL_AUDIODRIVER", "disk", 1);  // Writes all that is played, and ends when it can't.
    setenv("SDL_DISKAUDIOFILE", heard.c_str(), 1);
    Sound::OpenDevice();
    // Removing succeeds only if the file is there, which proves that the disk driver was in use. A
    // file found under this name later must come from a new opening.
    REQUIRE(std::filesystem::remove(heard));
    {
        const FullDisk disk;
        // Takes events off the queue until the device is reported as removed, and fails if none
        // comes for 20 seconds. The block ends the full disk before the steps below, so that
        // writing can succeed again.
        for (SDL_Event event{}; event.type != SDL_AUDIODEVICEREMOVED;) REQUIRE(SDL_WaitEventTimeout(&event, 20000));
    }
    GameLoop::Steps(150);
    CHECK(std::filesystem::exists(heard));
    Sound::CloseDevice();
    // Puts the silent driver back for the tests that follow.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
}

TEST_CASE("sound files are read, damaged ones are logged and play nothing")
{
    const HeardLog log;
    const TemporaryFolder folder;
    const std::string path = folder / "sound";
    const auto load = [&](const std::string& bytes) {
        // The stream is a temporary that closes at the end of this statement, so all bytes are in
        // the file before it is read. Each call replaces the file of the last.
        std::ofstream(path, std::ios::binary) << bytes;
        return Sound::LoadFile(path);
    };
    // One channel, 8000 frames a second, 16 bits, two samples.
    const std::string wave(
        "RIFF\x28\0\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x40\x1f\0\0\x80\x3e\0\0\2\0\x10\0data\4\0\0\0\1\0\2\0", 48);
    const auto clip = load(wave);
    REQUIRE(clip);
    CHECK(clip->rate == 8000);
    CHECK(clip->samples == std::vector<int16_t>{1, 2});
    CHECK(log.lines.empty());
    // Cut off right after the length of the format block, so the format itself is absent.
    CHECK_FALSE(load(wave.substr(0, 20)));
    CHECK_FALSE(load("OggS and nothing more"));
    // An empty file is logged as damaged too, and playing what it gives returns 0.
    CHECK(Sound::Play(load("")) == 0);
    std::filesystem::remove(path);
    CHECK_FALSE(Sound::LoadFile(path));
    // The whole log is compared, so each failure must be told exactly once.
    CHECK(log.lines == std::vector<std::string>{"The sound is damaged: " + path, "The sound is damaged: " + path,
                                                "The sound is damaged: " + path, "The sound is missing: " + path});
}

TEST_CASE("whatever a sound file holds, it ends in silence")
{
    const QuietLog quiet;
    const std::string sound = Resources::Read("sounds/coin.ogg");
    REQUIRE(sound.size() > 1000);
    // A fixed seed gives the same damage in each run, so a failure can be repeated.
    std::minstd_rand chance(1);
    for (int i = 0; i < 300; ++i) {
        // Every third round also cuts the file at a random length, which may be 0; then there is
        // no byte to change. Each round overwrites 1 to 20 bytes.
        std::string damaged = sound.substr(0, i % 3 == 0 ? chance() % sound.size() : sound.size());
        for (int k = 0; k < 1 + i % 20; ++k)
            if (!damaged.empty()) damaged[chance() % damaged.size()] = char(chance());
        const auto clip = OpenClip("damaged", damaged);
        Decode(*clip);
        // Bounds what a damaged file can grow to, so a few wrong bytes can't fill the memory.
        CHECK(clip->samples.size() < 100 * sound.size());
    }
}

// The sum of each page is right.
static std::string HeadersWith(const std::string& codeBook)
{
    // Three Vorbis headers, of which the last holds the given code book. The lengths are written
    // out because a plain literal would end at its first zero byte.
    const std::string packets[] = {
        std::string("\1vorbis\0\0\0\0\1\x40\x1f\0\0\0\0\0\0\0\0\0\0\0\0\0\0\xb8\1", 30),
        std::string("\3vorbis\0\0\0\0\0\0\0\0\1", 16),
        std::string("\5vorbis\0BCV", 11) + codeBook + std::string(11, '\0'),
    };
    std::string file;
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);
    for (const std::string& bytes : packets) {
        // Only the first packet, added while the file is still empty, is marked as the start of
        // the stream. The cast is harmless as libogg copies the bytes and doesn't change them.
        ogg_packet packet{reinterpret_cast<unsigned char*>(const_cast<char*>(bytes.data())),
                          long(bytes.size()),
                          file.empty(),
                          0,
                          0,
                          0};
        ogg_stream_packetin(&stream, &packet);
        // Flushing after each packet closes its page and sets the sum. The page points into the
        // stream, so it is copied before the next call.
        for (ogg_page page; ogg_stream_flush(&stream, &page);)
            file.append(reinterpret_cast<char*>(page.header), size_t(page.header_len))
                .append(reinterpret_cast<char*>(page.body), size_t(page.body_len));
    }
    ogg_stream_clear(&stream);
    return file;
}

TEST_CASE("a header that would stop the decoder for good never reaches it")
{
    // Both files differ only in the code book, so the second shows that the headers around it are
    // accepted and the first is refused for its book alone.
    CHECK_FALSE(HasSoundHeaders(HeadersWith({"\0\0\1\0\0\x80", 6})));  // Values of no dimension.
    CHECK(HasSoundHeaders(HeadersWith({"\1\0\0\0\0\4", 6})));          // No values.
}

TEST_CASE("music is decoded while it plays, and begins again without a gap")
{
    const std::string name = "music/bgm_play.ogg";
    const auto whole = OpenClip(name, Resources::Read(name));
    Decode(*whole);
    const auto clip = OpenClip(name, Resources::Read(name));
    REQUIRE(clip->IsMusic());
    // The mixers run at the rate of the clip, so no sample has to be interpolated.
    Mixer fromFile(clip->rate), fromMemory(clip->rate);
    fromFile.Play(1, clip, {.isLooping = true});
    fromMemory.Play(1, whole, {.isLooping = true});
    int differing = 0;
    // Runs 10000 frames past the end to hear the seam of the loop. Both mixers are heard in each
    // round, so they stay in step.
    for (size_t frame = 0; frame < whole->frameCount + 10000; frame += 512)
        differing += Hear(fromFile, 512) != Hear(fromMemory, 512);
    CHECK(differing == 0);
    // Playing leaves the shared clip undecoded: the music isn't gathered in memory.
    CHECK(clip->samples.empty());
}

TEST_CASE("every sound of the game can be decoded to its end")
{
    auto names = Resources::List("sounds");
    std::ranges::copy(Resources::List("music"), std::back_inserter(names));
    for (const std::string& name : names) {
        if (!name.ends_with(".ogg")) continue;
        CAPTURE(name);
        const auto clip = OpenClip(name, Resources::Read(name));
        Decode(*clip);
        CHECK(clip->frameCount > 0);
        // Frames count all channels together, so a stereo clip has two samples for each.
        CHECK(clip->samples.size() == clip->frameCount * size_t(clip->channels));
    }
}
