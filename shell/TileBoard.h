// A board of coloured tiles that bounce when they are tapped, until the game's own board takes its place.
#pragma once
#include "engine/Component.h"

namespace quillow {

class TileBoard : public Component {
public:
    void Describe(Fields& fields) override;

private:
    void Created() override;
    void AddTile(int x, int y);

    int columns = 9, rows = 9;
};

}  // namespace quillow
