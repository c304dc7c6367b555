#pragma once
#include "meta/banners/EventIcon.h"

namespace quillow {

class Animator;

// The pig beside the bakery, and on the popup after a level. The coins of the last clears fall into it.
class PiggyBankIcon : public EventIcon {
public:
    bool IsShowTime() override;
    bool IsAnimTime() override;
    bool NeedToAnimation(bool isFirstClear) override { return isFirstClear && IsAnimTime(); }
    Routine GainAnimation() override { return StartRoutine(CoSave()); }
    void SetUpUI() override;
    void FullAnimation();  // For its animations: the pig breathes, without end.
    void Describe(Fields& fields) override;

private:
    int ProgressValueWhenOpen() const override;
    int ProgressValueWhenGain() const override { return ProgressValueWhenOpen(); }
    int MaximumProgressValue() const override;
    std::string ProgressText(int value) const override { return std::to_string(value); }
    void UpdateDataProcess() override {}
    bool HasTimer() const override { return false; }
    void ShowSavings();
    Task<> CoSave();

    Animator* animator = nullptr;
};

}  // namespace quillow
