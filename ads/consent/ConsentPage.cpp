#include "ads/consent/ConsentPage.h"

#include <algorithm>

#include "ads/consent/ConsentSetting.h"
#include "engine/device/Screen.h"
#include "engine/draw/UiCanvas.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "platform/Platform.h"
#include "ui/EscapeButtonHandler.h"
#include "ui/localization/LocalizationText.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

constexpr float paleAlpha = 0.55f;

const Registered<ConsentPage> consentPage("ConsentPage");
const Registered<ConsentTerms> consentTerms("ConsentTerms");
const Registered<ConsentTargetingAds> consentTargetingAds("ConsentTargetingAds");

bool AreOn(const std::vector<Toggle*>& toggles)
{
    return std::ranges::all_of(toggles, &Toggle::IsOn);
}

}  // namespace

ConsentPage& ConsentPage::Open(const std::string& templateName)
{
    Node& node = Resources::Instantiate(templateName, Node::Root());
    for (LocalizationText* text : node.FindAllInChildren<LocalizationText>(Inactive::Include))
        text->SetText(text->textKey, {ConsentSetting::Instance().companyDisplayName});
    auto& page = *node.Find<ConsentPage>();
    page.Update();
    EscapeButtonHandler::PushListener(page);
    return page;
}

// The measure lies as the screen does, which may turn.
void ConsentPage::Update()
{
    UiCanvas& canvas = *GetNode().Find<UiCanvas>();
    Vector2& measure = canvas.referenceSize;
    if ((measure.x > measure.y) == (Screen::size.x > Screen::size.y)) return;
    std::swap(measure.x, measure.y);
    canvas.Fit();
}

Task<bool> ConsentPage::Answer()
{
    state = State::Asking;
    ShowButton();
    const Handle<ConsentPage> page(*this);
    while (page && page->state == State::Asking) co_await NextFrame();
    co_return page && page->state == State::Agreed;
}

void ConsentPage::Describe(Fields& fields)
{
    fields("required", required);
    fields("optional", optional);
    fields.Optional("button", button);
    fields.Action("ShowButton", [this] { ShowButton(); });
    fields.Action("OnClickAgree", [this] { OnClickAgree(); });
    fields.Action("OnClickLeave", [this] { state = State::Closed; });
}

std::vector<bool> ConsentPage::Switches() const
{
    std::vector<bool> areOn;
    for (const Toggle* toggle : GetNode().FindAllInChildren<Toggle>()) areOn.push_back(toggle->IsOn());
    return areOn;
}

void ConsentPage::SetSwitches(const std::vector<bool>& areOn)
{
    const auto toggles = GetNode().FindAllInChildren<Toggle>();
    for (size_t i = 0; i < std::min(areOn.size(), toggles.size()); ++i) toggles[i]->SetOn(areOn[i]);
}

bool ConsentPage::MayAgree() const
{
    return AreOn(required);
}

void ConsentPage::ShowButton()
{
    if (button) button->color.a = MayAgree() && AreOn(optional) ? 1 : paleAlpha;
}

void ConsentPage::OnClickAgree()
{
    if (state != State::Asking) return;
    if (!MayAgree()) return PointAtMissing();
    Record();
    state = State::Agreed;
}

void ConsentPage::PointAtMissing()
{
    constexpr float raised = 1.35f;
    SoundHelper::Play("wrong");
    for (const Toggle* toggle : required) {
        if (toggle->IsOn()) continue;
        Node& node = toggle->GetNode();
        Tweens::Complete(node);
        Sequence beats;
        for (int i = 0; i < 2; ++i) beats.Append(ScaleTo(node, raised, 0.12)).Append(ScaleTo(node, 1, 0.3));
        beats.SetTarget(node);
    }
}

void ConsentTerms::Describe(Fields& fields)
{
    ConsentPage::Describe(fields);
    fields.Optional("targetingAds", targetingAds);
}

// Nobody plays without them.
void ConsentTerms::OnEscape()
{
    GameLoop::RequestQuit();
}

void ConsentTerms::Record()
{
    Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, true);
    if (targetingAds) Platform::SetConsentAgree(Platform::CONSENT::Targeting_Ads_Agreed, targetingAds->IsOn());
}

void ConsentTargetingAds::Describe(Fields& fields)
{
    ConsentPage::Describe(fields);
    fields.Optional("targetingAds", targetingAds);
    fields.Action("OnClickTargetingAdsToggle", [this] {
        if (targetingAds->IsOn() != Platform::IsTargetingAdsAgreed())
            Platform::SetConsentAgree(Platform::CONSENT::Targeting_Ads_Agreed, targetingAds->IsOn());
    });
}

void ConsentTargetingAds::Created()
{
    targetingAds->SetOn(Platform::IsTargetingAdsAgreed());
}

}  // namespace quillow
