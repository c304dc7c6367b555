#pragma once
#include "ui/EscapeButtonHandler.h"

namespace quillow {

// Keeps the player and other changes of its kind out for as long as it lives, however the change ends.
template <class Lock>
class ScreenChange {
public:
    explicit ScreenChange(int& running) : running(running), id(++lastId)
    {
        running = id;
        EscapeButtonHandler::Lock();
        Lock::Lock();
    }
    ScreenChange(const ScreenChange&) = delete;
    ~ScreenChange()
    {
        if (IsRunning()) running = 0;
        EscapeButtonHandler::Unlock();
        Lock::Unlock();
    }

    bool IsRunning() const { return running == id; }  // It was not called off.

private:
    int& running;  // The one of its kind that runs; 0 for none.
    int id;
    static inline int lastId = 0;
};

}  // namespace quillow
