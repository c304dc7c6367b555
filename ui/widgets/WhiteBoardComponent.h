#pragma once
#include "foundation/WhiteBoard.h"

namespace quillow {

// A component that everybody finds by its class: `class Hud : public WhiteBoardComponent<Hud>`, then `Hud::Instance()`.
template <class T>
class WhiteBoardComponent : public Component {
public:
    static std::string Name() { return TypeName(typeid(T)); }
    static T* Instance() { return WhiteBoard::Instance().template Read<T>(Name()); }

protected:
    void Created() override { WhiteBoard::Instance().Write(Name(), GetNode()); }
    void Destroyed() override
    {
        if (Instance() == this) WhiteBoard::Instance().Erase(Name());
    }
};

}  // namespace quillow
