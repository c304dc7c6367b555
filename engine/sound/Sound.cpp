/*
 * A sound that plays has a record here that counts its time in game steps and, if it started with
 * a device open, a voice in the mixer under the same number. IsPlaying looks at the records alone,
 * so its answer doesn't depend on the device. Clips are looked up once by name and kept; short
 * ones go to a decoder thread, while music is decoded as it is mixed. OpenDevice hands over the
 * volume, the pause and the clips loaded before it.
 */
#include "engine/sound/Sound.h"

#include <SDL.h>

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <map>
#include <thread>

#include "engine/data/AtReset.h"
#include "engine/data/Log.h"
#include "engine/data/SafeFile.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Resources.h"

namespace quillow {
namespace {

constexpr int deviceRate = 48000;
constexpr int deviceFrames = 512;    // About a hundredth of a second from a tap to its sound.
constexpr double retryInterval = 2;  // Seconds.

// Decodes clips one after the other, away from the game and from the sound device.
class Decoder {
public:
    ~Decoder()
    {
        {
            std::lock_guard lock(mutex);
            // Set under the lock, so that the worker can't miss it between its check and its
            // sleep.
            isEnding = true;
        }
        wake.notify_one();
        worker.join();
    }
    void Add(std::shared_ptr<SoundClip> clip)
    {
        {
            std::lock_guard lock(mutex);
            waiting.push_back(std::move(clip));
        }
        wake.notify_one();
    }

private:
    void Work()
    {
        std::unique_lock lock(mutex);
        while (true) {
            wake.wait(lock, [this] { return isEnding || !waiting.empty(); });
            // Comes before the queue is looked at, so clips still waiting are dropped; one that is
            // being decoded is finished first, and the destructor waits for it.
            if (isEnding) return;
            const auto clip = std::move(waiting.front());
            waiting.pop_front();
            // Decoding takes a while, and Add must not wait for it. The local pointer keeps the
            // clip alive meanwhile.
            lock.unlock();
            Decode(*clip);
            lock.lock();
        }
    }

    std::mutex mutex;
    std::condition_variable wake;
    std::deque<std::shared_ptr<SoundClip>> waiting;
    bool isEnding = false;
    // Declared last, so that the mutex, the queue and the flag exist before the thread uses them.
    std::thread worker{[this] { Work(); }};
};

// What can be heard; there only with a sound device.
struct Output {
    Mixer mixer{deviceRate};
    Decoder decoder;
    SDL_AudioDeviceID device = 0;
    double lostFor = 0;  // Seconds since the last try to get another.

    ~Output()
    {
        // Closing waits for a running callback, which uses the mixer, so it has to come before the
        // members are destroyed.
        CloseDevice();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);  // Else events would stay in its queue until the next game.
    }
    void CloseDevice() const
    {
        if (device) SDL_CloseAudioDevice(device);
    }
    // Also in place of one that is gone, which had played on to nobody.
    bool OpenDevice()
    {
        SDL_AudioSpec format{};
        format.freq = deviceRate;
        format.format = AUDIO_F32SYS;
        format.channels = 2;
        format.samples = deviceFrames;
        format.userdata = &mixer;
        format.callback = [](void* mixer, Uint8* stream, int bytes) {
            // A stereo frame is two floats, 8 bytes: 4096 bytes are 512 frames.
            static_cast<Mixer*>(mixer)->Mix(reinterpret_cast<float*>(stream), bytes / int(2 * sizeof(float)));
        };
        // No changes of format are allowed, so SDL converts for the device and Mix can rely on
        // stereo floats at deviceRate.
        const SDL_AudioDeviceID opened = SDL_OpenAudioDevice(nullptr, 0, &format, nullptr, 0);
        if (!opened) return false;
        // Only now that the new one is open; after a failed try the old device stays, and its
        // stopped state leads to the next try.
        CloseDevice();
        device = opened;
        SDL_PauseAudioDevice(device, 0);
        return true;
    }
    // A sound server that ended sends no word when it is back.
    void FollowDevice(double seconds)
    {
        // The time adds up only while the device is stopped, as the || skips the sum otherwise.
        if (SDL_GetAudioDeviceStatus(device) != SDL_AUDIO_STOPPED || (lostFor += seconds) < retryInterval) return;
        lostFor = 0;
        OpenDevice();
    }
};

// What the game knows of a sound that plays.
struct Voice {
    int id;
    Playing how;
    double rest;  // Seconds at normal speed until its end.
};

std::unique_ptr<Output> output;
// std::less<> lets a string_view be looked up without making a string. A null entry marks a sound
// that couldn't be loaded.
std::map<std::string, std::shared_ptr<SoundClip>, std::less<>> clips;
std::vector<Voice> voices;
int lastId = 0;
float volume = 1;
bool isPaused = false;
const AtReset atReset([] {
    Sound::CloseDevice();
    volume = 1;
    isPaused = false;
});

auto FindVoice(int id)
{
    return std::find_if(voices.begin(), voices.end(), [id](const Voice& voice) { return voice.id == id; });
}

std::string FileOf(std::string_view name)
{
    const std::string music = "music/" + std::string(name) + ".ogg";
    // Music wins when both files exist.
    return Resources::Has(music) ? music : "sounds/" + std::string(name) + ".ogg";
}

void StartDecoding(const std::shared_ptr<SoundClip>& clip)
{
    // Without a device nothing is decoded; OpenDevice makes up for it.
    if (output && clip && !clip->IsMusic()) output->decoder.Add(clip);
}

std::shared_ptr<SoundClip> Prepare(std::shared_ptr<SoundClip> clip)
{
    // From here on a null pointer stands for an empty clip, and Play checks for nothing else.
    if (clip->frameCount == 0) return nullptr;
    StartDecoding(clip);
    return clip;
}

}  // namespace

static const StepPart soundPart(StepPart::Turn::Sound, [] { Sound::Step(GameLoop::stepSeconds); }, Sound::StopAll);

void Sound::OpenDevice()
{
    if (output || SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return;
    std::unique_ptr<Output> opened;
    try {
        opened = std::make_unique<Output>();
    } catch (const std::system_error& error) {  // Without a thread to decode.
        return LogWarning(std::string("No sound: ") + error.what());
    }
    if (!opened->OpenDevice()) return LogWarning(std::string("No sound: ") + SDL_GetError());
    // The callback holds the mixer's address, which stays valid because only the pointer to the
    // Output moves.
    output = std::move(opened);
    output->mixer.SetVolume(volume);
    output->mixer.SetPaused(isPaused);
    for (const auto& [name, clip] : clips) StartDecoding(clip);
}

// The count of numbers goes on, so one from before doesn't match a sound started later.
void Sound::CloseDevice()
{
    output.reset();
    voices.clear();
    clips.clear();
}

bool Sound::Has(std::string_view name)
{
    return Resources::Has(FileOf(name));
}

std::shared_ptr<SoundClip> Sound::GetClip(std::string_view name)
{
    const auto found = clips.find(name);
    if (found != clips.end()) return found->second;
    const std::string file = FileOf(name);
    std::string bytes = Resources::Read(file);
    // Null is stored too, so a missing or damaged sound isn't read and logged again.
    return clips.emplace(name, bytes.empty() ? nullptr : Prepare(OpenClip(file, std::move(bytes)))).first->second;
}

void Sound::ReleaseUnused()
{
    std::erase_if(clips, [](const auto& entry) {
        const auto& clip = entry.second;
        // A count of 1 means that only this map holds the clip; a voice in the mixer would hold it
        // as well.
        return clip && clip->IsMusic() && clip.use_count() == 1;
    });
}

std::shared_ptr<SoundClip> Sound::LoadFile(const std::string& path)
{
    auto bytes = ReadWholeFile(path);
    if (!bytes) {
        LogError("The sound is missing: " + path);
        return nullptr;
    }
    return Prepare(OpenClip(path, std::move(*bytes)));
}

int Sound::Play(std::string_view name, const Playing& how)
{
    return Play(GetClip(name), how);
}

int Sound::Play(const std::shared_ptr<SoundClip>& clip, const Playing& how)
{
    if (!clip) return 0;
    // Counting starts at 1, which leaves 0 free to mean no sound.
    voices.push_back({++lastId, how, clip->Seconds()});
    if (output) output->mixer.Play(lastId, clip, how);
    return lastId;
}

bool Sound::IsPlaying(int id)
{
    return FindVoice(id) != voices.end();
}

void Sound::Change(int id, float newVolume, float pitch)
{
    const auto voice = FindVoice(id);
    if (voice == voices.end()) return;
    voice->how.volume = newVolume;
    voice->how.pitch = pitch;
    if (output) output->mixer.Change(id, newVolume, pitch);
}

void Sound::Stop(int id)
{
    const auto voice = FindVoice(id);
    if (voice == voices.end()) return;
    // The sound counts as ended at once, while the mixer still fades it out.
    voices.erase(voice);
    if (output) output->mixer.Stop(id);
}

void Sound::StopAll()
{
    while (!voices.empty()) Stop(voices.back().id);
}

float Sound::Volume()
{
    return volume;
}

void Sound::SetVolume(float value)
{
    volume = value;
    if (output) output->mixer.SetVolume(value);
}

bool Sound::IsPaused()
{
    return isPaused;
}

void Sound::SetPaused(bool value)
{
    isPaused = value;
    if (output) output->mixer.SetPaused(value);
}

void Sound::SetDevicePaused(bool value)
{
    if (output) SDL_PauseAudioDevice(output->device, value);
}

void Sound::Step(double seconds)
{
    // Before the check for a pause, so that a lost device is replaced during one too.
    if (output) output->FollowDevice(seconds);
    if (isPaused) return;
    std::erase_if(voices, [&](Voice& voice) {
        // The part of the step after the delay. With a delay of 0.25 s, a step of 0.5 s and pitch
        // 2, late is 0.25 and rest shrinks by 0.5.
        const double late = seconds - voice.how.delay;
        voice.how.delay = std::max(0.f, voice.how.delay - float(seconds));
        // The rest of a loop never shrinks, so it lasts until it is stopped.
        if (late > 0 && !voice.how.isLooping) voice.rest -= late * std::max(0.f, voice.how.pitch);
        // The small margin absorbs rounding from many subtractions, which could otherwise add a
        // step.
        return voice.rest <= 1e-6;
    });
}

}  // namespace quillow
