/*
 * Turns a tap on a link inside a text into the matching address from ConsentSetting and opens it.
 * The labels are collected once, in Created; OnTap asks them in turn for a link and looks its name
 * up in the table of pages.
 */
#include "ads/consent/RichTextLinker.h"

#include <map>

#include "ads/consent/ConsentSetting.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Node.h"
#include "engine/ui/Label.h"
#include "foundation/Debugger.h"
#include "foundation/NativeInterface.h"

namespace quillow {
namespace {

const Registered<RichTextLinker> registered("RichTextLinker");

const std::map<std::string, std::string ConsentSetting::*> pages{
    {"TOS", &ConsentSetting::termsOfServiceURL},
    {"PrivacyPolicy", &ConsentSetting::privacyPolicyURL},
    {"Ads", &ConsentSetting::advertisingPartnersURL},
    {"TOS_KR", &ConsentSetting::termsOfServiceKRURL},
    {"PrivacyPolicy_KR", &ConsentSetting::privacyPolicyKRURL},
};

}  // namespace

void RichTextLinker::Created()
{
    texts = GetNode().FindAllInChildren<Label>();
}

void RichTextLinker::OnTap(PointerEvent& event)
{
    for (const Label* text : texts) {
        const std::string link = text->FindLink(Camera::PixelToWorld(event.position));
        // The first label with a link under the finger decides. A tap beside the links falls
        // through the loop and does nothing.
        if (link.empty()) continue;
        const auto page = pages.find(link);
        if (page == pages.end()) return Debugger::Error("No page belongs to the link " + link);
        return NativeInterface::OpenLink(ConsentSetting::Instance().*page->second, "ConsentWindow");
    }
}

}  // namespace quillow
