#pragma once
#include <functional>
#include <string>

#include "ui/ScreenHandler.h"

namespace quillow {

class Label;

// The one message box of the developer tools. It lies above the panels, and a new message takes the place of an old
// one.
class MobileConfirmPopup : public ScreenHandler {
public:
    using Callback = std::function<void(bool isConfirmed)>;

    static void ShowAlert(const std::string& title, const std::string& message, const std::string& positive,
                          const std::string& negative, Callback callback);
    static void ShowAlert(const std::string& title, const std::string& message, const std::string& positive,
                          Callback callback = {});
    static bool IsShowing();

    void Describe(Fields& fields) override;
    void OnEscape() override { Answer(false); }
    bool IsAboveLock() const override { return true; }

private:
    void Answer(bool isConfirmed);

    Label* lblTitle = nullptr;
    Label* lblContent = nullptr;
    Label* lblConfirm = nullptr;
    Label* lblCancel = nullptr;
    Node* btnCancel = nullptr;
    Callback storedCallback;
};

}  // namespace quillow
