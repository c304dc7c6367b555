/*
 * Passes pictures from a queue of requests through one background task to a short list of ready
 * ones, from which the card is fed in parts. One lock guards the queue, the picture being read and
 * the ready ones. The task ends when nothing waits or enough is ready; asking, forgetting and
 * handing over start it again. A texture must be forgotten before it is destroyed, as the queues
 * keep plain pointers.
 */
#include "engine/draw/PictureReader.h"

#include <algorithm>
#include <deque>
#include <future>
#include <mutex>
#include <system_error>

#include "engine/data/AtReset.h"
#include "engine/data/Log.h"
#include "engine/draw/Texture.h"

namespace quillow {
namespace {

constexpr size_t mostReady = 2;             // Read, but not yet handed over: each takes some megabytes.
constexpr size_t bytesInFrame = 2'000'000;  // To the card.

struct Picture {
    const Texture* texture = nullptr;
    PictureFile::Pixels pixels;
};

class Reader {
public:
    ~Reader()  // Waits for the picture that is being read.
    {
        const std::lock_guard lock(mutex);
        waiting.clear();
    }

    void Ask(const Texture& texture)
    {
        const std::lock_guard lock(mutex);
        if (!Has(texture)) waiting.push_back(&texture);
        Start();
    }

    void Forget(const Texture& texture)
    {
        std::unique_lock lock(mutex);
        std::erase(waiting, &texture);
        if (reading == &texture) {
            // The task needs the lock to finish. The picture was taken from the waiting ones
            // first, so the task does not begin it again, and if it is ready by now it is removed
            // below.
            lock.unlock();
            thread.wait();
            lock.lock();
        }
        std::erase_if(ready, [&](const Picture& picture) { return picture.texture == &texture; });
        Start();
    }

    void HandOver()
    {
        const std::lock_guard lock(mutex);
        if (ready.empty()) return;
        // The first picture stays in front, getting another part with each call, until TakeRows
        // returns true; only then is there room for one more.
        if (ready.front().texture->TakeRows(ready.front().pixels, bytesInFrame)) ready.pop_front();
        Start();
    }

    void Finish()
    {
        while (!IsIdle()) {
            if (thread.valid()) thread.wait();
            HandOver();
        }
    }

    bool IsIdle()
    {
        const std::lock_guard lock(mutex);
        return waiting.empty() && !reading && ready.empty();
    }

    bool isOn = false;

private:
    bool Has(const Texture& texture) const
    {
        return reading == &texture || std::ranges::find(waiting, &texture) != waiting.end() ||
               std::ranges::find(ready, &texture, &Picture::texture) != ready.end();
    }

    void Start()
    {
        if (isRunning || waiting.empty() || ready.size() >= mostReady) return;
        isRunning = true;
        try {
            // Replacing the old future waits for its task, which by now needs the lock no more:
            // isRunning turned false under it.
            thread = std::async(std::launch::async, [this] { Read(); });
        } catch (const std::system_error& error) {
            LogWarning(std::string("Pictures are read when they are drawn: ") + error.what());
            isOn = isRunning = false;
            waiting.clear();
        }
    }

    // Ends with its work, or when enough of it lies ready.
    void Read()
    {
        std::unique_lock lock(mutex);
        while (!waiting.empty() && ready.size() < mostReady) {
            // Set under the same lock as the removal below, so Has finds the picture at any
            // moment.
            reading = waiting.front();
            waiting.pop_front();
            lock.unlock();
            PictureFile::Pixels pixels = TryToRead(reading->File());
            lock.lock();
            const Texture* texture = std::exchange(reading, nullptr);
            // Without memory nothing is kept, and the picture may be asked for again.
            if (pixels) ready.push_back({texture, std::move(pixels)});
        }
        isRunning = false;
    }

    static PictureFile::Pixels TryToRead(const PictureFile& file)
    {
        try {
            return file.Read(0);
        } catch (const std::bad_alloc&) {
            return nullptr;  // It stays as it is.
        }
    }

    std::mutex mutex;  // Guards all below.
    std::deque<const Texture*> waiting;
    std::deque<Picture> ready;
    const Texture* reading = nullptr;
    bool isRunning = false;
    // Last, so it is destroyed first: the future of std::async waits for the task while the lock
    // and the lists still exist.
    std::future<void> thread;
};

Reader reader;  // Outlives all pictures.
const AtReset atReset([] { reader.isOn = false; });

}  // namespace

void PictureReader::Start()
{
    reader.isOn = true;
}

bool PictureReader::IsOn()
{
    return reader.isOn;
}

void PictureReader::Ask(const Texture& picture)
{
    if (IsOn()) reader.Ask(picture);
}

void PictureReader::Forget(const Texture& picture)
{
    reader.Forget(picture);
}

void PictureReader::HandOver()
{
    reader.HandOver();
}

void PictureReader::Finish()
{
    reader.Finish();
}

bool PictureReader::IsIdle()
{
    return reader.IsIdle();
}

}  // namespace quillow
