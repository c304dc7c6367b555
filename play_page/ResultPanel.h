#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace quillow {

class Image;
class LocalizationText;

// Says how a level ended; a tap leads on.
class ResultPanel : public Component {
public:
    enum class Ending { Fail, Clear, LastClear };  // The last: no other level waits.
    void Show(int level, Ending ending, int stars = 0);
    void Hide();

    void Describe(Fields& fields) override;

private:
    LocalizationText* text = nullptr;
    LocalizationText* hint = nullptr;
    Image* baker = nullptr;
    std::vector<Node*> stars;  // The lit ones.
};

}  // namespace quillow
