#pragma once
#include <memory>

namespace quillow {

// Taps start a turn only while nobody holds the board. Whoever keeps it busy takes a hold of his own, which ends with
// the routine that keeps it, however that ends; nobody can let go of another's.
class TurnLock {
public:
    using Hold = std::shared_ptr<const void>;

    [[nodiscard]] Hold Take() const { return holds; }
    bool IsHeld() const { return holds.use_count() > 1; }

private:
    Hold holds = std::make_shared<char>();
};

}  // namespace quillow
