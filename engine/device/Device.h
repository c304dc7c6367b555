// What the game knows of the phone and asks of it, beyond picture, touch and sound.
// A device may draw question boxes and show notifications itself; by default they are kept for others to read.
#pragma once
#include <chrono>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "engine/data/Event.h"

namespace quillow {

struct DeviceFacts {
    std::string platform = "Linux";
    std::string country = "KR";                            // Two letters (ISO 3166), as the device tells it.
    std::string language = "en";                           // Two letters (ISO 639).
    int systemVersion = 0;                                 // The API level on Android.
    std::string systemName = "Linux", model = "Computer";  // As they describe themselves, with versions.
    int memoryMegabytes = 4096;
    bool canVibrate = false;
    std::string advertisingId;  // Empty when there is none, or the player keeps it.

    bool hasNetwork = true;
    std::string launchLink;  // Empty unless a link opened the game.

    std::string appName = "Quillow";
    std::string appIdentifier = "com.quillow.game";
    std::string appVersion = "1.0.0";
    int appVersionCode = 1;
};

struct Question {
    std::string title, text;
    std::string yes, no;  // Labels of the buttons; without the second there is only one.
    std::function<void(bool isYes)> answer;
};

struct Notification {
    std::string title, text;
    std::chrono::system_clock::time_point time;
    bool hasSound = true;
    bool isLong = false;  // The text may take several lines.
    std::string picture, background;
};

// What the picture does when the player turns the phone.
enum class ScreenTurning { Free, Stay, Upright };

class Device {
public:
    virtual ~Device() = default;

    static Device& Get();  // A RecordingDevice until another is put in its place.
    template <class T>
    static T& Use()
    {
        auto made = std::make_unique<T>();
        T& device = *made;
        Replace(std::move(made));
        return device;
    }

    DeviceFacts facts;

    // Questions wait for each other. The answer comes later, on the main thread.
    virtual void Ask(Question question) { questions.push_back(std::move(question)); }
    const Question* PendingQuestion() const { return questions.empty() ? nullptr : &questions.front(); }
    void Answer(bool isYes);

    // One for each number; a newer one takes the place. False: the phone refused.
    virtual bool Notify(int number, const Notification& notification);
    virtual bool CancelNotification(int number) { return notifications.erase(number) > 0; }
    const std::map<int, Notification>& Notifications() const { return notifications; }

    virtual void Vibrate(int milliseconds) = 0;
    virtual bool OpenLink(const std::string& address) = 0;  // A web page, a store page or a mail to write.
    virtual void SetClipboard(const std::string& text) = 0;
    virtual std::string Clipboard() = 0;
    virtual float UsedMegabytes() = 0;
    virtual bool IsOtherMusicPlaying() { return false; }
    virtual bool IsRotationLocked() { return false; }  // The player wants the screen to stay upright.
    virtual void SetTurning(ScreenTurning) {}          // Nothing to do where nobody turns the screen.

    // Raised when memory runs short, with how badly: 5, 10 or 15 while the game is seen, more once it is not.
    Event<int> onTrimMemory;

private:
    static void Replace(std::unique_ptr<Device> device);

    std::deque<Question> questions;
    std::map<int, Notification> notifications;
};

}  // namespace quillow
