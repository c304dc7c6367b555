#pragma once
#include "ui/PopupHandler.h"

namespace quillow {

class LocalizationText;

enum class RewardChestType { NONE, LEVEL_REWARD };

// Tells how a reward chest is earned. Opened with its type.
class NoticePopup : public PopupHandler {
public:
    void Describe(Fields& fields) override;
    void OnWillEnter(const ScreenValue& param) override;
    void OnEscape() override { Close(); }

private:
    LocalizationText* title = nullptr;
    LocalizationText* desc = nullptr;
    Node* starObj = nullptr;
    Node* clearObj = nullptr;
};

}  // namespace quillow
