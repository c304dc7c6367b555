#pragma once
#include <string>
#include <vector>

#include "engine/Component.h"

namespace quillow {

class Image;
class Label;

// Says how a level ended; a tap leads on.
class ResultPanel : public Component {
public:
    void Show(int level, bool isClear, int stars);
    void Hide();

    void Describe(Fields& fields) override;

private:
    Label* text = nullptr;
    Label* hint = nullptr;
    Image* baker = nullptr;
    std::vector<Node*> stars;  // The lit ones.
};

}  // namespace quillow
