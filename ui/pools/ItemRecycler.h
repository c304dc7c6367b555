// Makes the object of a template an item of the `ItemPool`.
#pragma once
#include "engine/scene/Node.h"

namespace quillow {

enum class RecycleState {
    ABANDONED,  // Given back a moment ago.
    PREPARED,   // Waits for its next use.
    OCCUPIED,
};

class ItemRecycler : public Component {
public:
    virtual void Release() { GetNode().SetActive(false); }
    virtual void Reset() { GetNode().SetActive(true); }

    // Somebody may have switched on an item that he didn't take.
    virtual bool IsRecycleable() const { return !GetNode().IsActiveSelf(); }
    bool IsPrepared() const { return state == RecycleState::PREPARED && IsRecycleable(); }

    RecycleState state = RecycleState::PREPARED;
};

}  // namespace quillow
