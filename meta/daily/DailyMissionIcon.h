#pragma once
#include "meta/banners/EventIcon.h"

namespace quillow {

// Shows the current mission and how far it is. A tap opens the missions.
class DailyMissionIcon : public EventIcon {
public:
    bool IsShowTime() override;
    bool IsAnimTime() override;
    void SetUpUI() override;
    void Describe(Fields& fields) override;

private:
    void Enabled() override;
    int ProgressValueWhenOpen() const override;
    int ProgressValueWhenGain() const override;
    int MaximumProgressValue() const override;
    int GainedCount() const override;
    void UpdateDataProcess() override;

    Label* textTime = nullptr;
    Node* goAlarm = nullptr;
};

}  // namespace quillow
