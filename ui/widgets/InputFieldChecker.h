#pragma once
#include <functional>
#include <string>

#include "engine/data/Event.h"
#include "engine/scene/Component.h"

namespace quillow {

class InputField;

// Tells whoever writes in the InputField beside it of letters that its font cannot show, and takes them out at the end.
class InputFieldChecker : public Component {
public:
    static inline std::function<void(const std::string& text)> showMessage;

    std::string font;  // Whose letters are allowed. Empty: those of any font of the game.

    void Describe(Fields& fields) override;

private:
    void Created() override;
    bool IsSupported(char32_t letter) const;
    void OnInputFieldValueChanged(const std::string& text) const;
    void OnInputFieldEndEdit(const std::string& text);

    InputField* field = nullptr;
    Subscription changes, ends;
};

}  // namespace quillow
