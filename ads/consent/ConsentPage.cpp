/*
 * Builds a consent page from a template, waits until one of its buttons gives an answer, and
 * stores what was agreed to through `Platform`. The caller gets the page from Open and awaits
 * Answer, which polls the state that the button actions change. Agreeing calls Record, which
 * ConsentTerms fills in; ConsentTargetingAds instead writes whenever its toggle comes to differ
 * from the stored answer.
 */
#include "ads/consent/ConsentPage.h"

#include <algorithm>

#include "ads/consent/ConsentSetting.h"
#include "engine/device/Screen.h"
#include "engine/draw/UiCanvas.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "platform/Platform.h"
#include "ui/localization/LocalizationText.h"

namespace quillow {
namespace {

constexpr float paleAlpha = 0.55f;

const Registered<ConsentPage> consentPage("ConsentPage");
const Registered<ConsentTerms> consentTerms("ConsentTerms");
const Registered<ConsentTargetingAds> consentTargetingAds("ConsentTargetingAds");

// True for an empty list, so a page without required toggles can be agreed to at once.
bool AreOn(const std::vector<Toggle*>& toggles)
{
    return std::ranges::all_of(toggles, &Toggle::IsOn);
}

}  // namespace

ConsentPage& ConsentPage::Open(const std::string& templateName)
{
    Node& node = Resources::Instantiate(templateName, Node::Root());
    if (!node.Find<ConsentPage>()) {
        node.Destroy();  // Without its template nobody can answer it.
        // The caller still gets a page to await. As its node is going away, Answer ends with false
        // instead of waiting for buttons that do not exist.
        return node.Add<ConsentPage>();
    }
    for (LocalizationText* text : node.FindAllInChildren<LocalizationText>(Inactive::Include))
        text->SetText(text->textKey, {ConsentSetting::Instance().companyDisplayName});
    // Wide on a wide screen. It stays so while it is open.
    if (Screen::size.x > Screen::size.y) {
        Vector2& measure = node.Find<UiCanvas>()->referenceSize;
        std::swap(measure.x, measure.y);
    }
    return *node.Find<ConsentPage>();
}

Task<bool> ConsentPage::Answer()
{
    state = State::Asking;
    ShowButton();
    // The page may be destroyed between two frames, so the handle is tested before each look at
    // the state.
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

bool ConsentPage::MayAgree() const
{
    return AreOn(required);
}

void ConsentPage::ShowButton()
{
    // Nothing here watches the toggles, so this has to run again after one changes, through the
    // action of the same name.
    if (button) button->color.a = MayAgree() && AreOn(optional) ? 1 : paleAlpha;
}

void ConsentPage::OnClickAgree()
{
    if (!MayAgree()) return;
    // Answer looks again in a later frame, so Record has run by the time its caller hears of the
    // agreement.
    state = State::Agreed;
    Record();
}

void ConsentTerms::Describe(Fields& fields)
{
    ConsentPage::Describe(fields);
    fields.Optional("targetingAds", targetingAds);
}

void ConsentTerms::Record()
{
    RunSafely([] { Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, true); });  // The other answer counts, too.
    if (targetingAds) Platform::SetConsentAgree(Platform::CONSENT::Targeting_Ads_Agreed, targetingAds->IsOn());
}

void ConsentTargetingAds::Describe(Fields& fields)
{
    ConsentPage::Describe(fields);
    fields.Optional("targetingAds", targetingAds);
    fields.Action("OnClickTargetingAdsToggle", [this] {
        // Writes only a real change; a toggle that merely shows the stored answer, as after
        // Created, writes nothing.
        if (targetingAds->IsOn() != Platform::IsTargetingAdsAgreed())
            Platform::SetConsentAgree(Platform::CONSENT::Targeting_Ads_Agreed, targetingAds->IsOn());
    });
}

void ConsentTargetingAds::Created()
{
    targetingAds->SetOn(Platform::IsTargetingAdsAgreed());
}

}  // namespace quillow
