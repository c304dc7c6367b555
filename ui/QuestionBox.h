#pragma once
#include "ui/BasePopup.h"

namespace quillow {

class Label;

// Draws the question that the device keeps waiting, where the system has no question boxes of its own. It lies above
// all else, also above what keeps the player waiting, and comes back until it is answered.
class QuestionBox : public NonParamPopup {
public:
    static void Initialize();  // Called once at start: from then on questions are shown.

    void Describe(Fields& fields) override;
    void OnWillEnter(const ScreenValue&) override;
    void OnClickCurtain() override {}
    void OnEscape() override { Close(false); }
    bool IsAboveLock() const override { return true; }

private:
    void Update() override;
    void ShowText(const std::string& message);

    Label* title = nullptr;
    Label* text = nullptr;
    Label* yes = nullptr;
    Label* no = nullptr;
    Node* noButton = nullptr;
    Node* body = nullptr;
    Vector2 screen;  // For which it was made.
};

}  // namespace quillow
