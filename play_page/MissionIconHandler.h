#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Vector.h"
#include "engine/scene/Component.h"

namespace quillow {

class Image;
struct MissionInfo;

// The picture of what a mission collects: in its slot, or flying there.
class MissionIconHandler : public Component {
public:
    void SetData(const MissionInfo& info, int stage);       // Of the level: its tiles look like it.
    void SetCollected(const MissionInfo& info, int stage);  // On its way, with a trail.
    void SetColorPotion();                                  // A bottle that stands for any colour.
    Image& Icon() const { return *icon; }

    // Adds something from a pool to the picture until `Undress`.
    Node* Wear(std::string_view poolName);
    void Undress();

    void Describe(Fields& fields) override;

private:
    // How a picture that doesn't fill a cell like a tile is placed.
    struct MissionDetailView {
        void Describe(Fields& fields);

        std::string key;  // The picture's name.
        Vector3 scale{1, 1, 1};
        Vector3 position;
    };

    std::vector<MissionDetailView> missionDetailView;
    Image* icon = nullptr;
    Node* trail = nullptr;
    Node* worn = nullptr;
};

}  // namespace quillow
