/*
 * Records what the support desk is asked, and shows a plain dialog of the device where the desk
 * would open a page.
 */
#include "engine/device/Device.h"
#include "platform/services/SupportDesk.h"

namespace quillow {
namespace {

class RecordingSupportDesk : public SupportDesk {
    void Install(const std::string&, const std::string& domain, const std::string&, const Texts&) override
    {
        // Of the four arguments the line names only the domain.
        ServiceRecord::Add("SupportDesk.Install " + domain);
    }
    void RegisterPushToken(const std::string& token) override
    {
        ServiceRecord::Add("SupportDesk.RegisterPushToken " + token);
    }
    void SetMetadata(const Texts& metadata) override
    {
        std::string line = "SupportDesk.SetMetadata";
        // Pairs come in the order of their keys, whatever order they were added in: b=2 and a=1
        // give " a=1 b=2".
        for (const auto& [key, value] : metadata) line += " " + key + "=" + value;
        ServiceRecord::Add(line);
    }
    void ShowFaq() override { Show("SupportDesk.ShowFaq", "Questions that others have asked"); }
    void ShowConversation() override { Show("SupportDesk.ShowConversation", "A talk with our support"); }

    static void Show(const char* line, const char* page)
    {
        ServiceRecord::Add(line);
        // No handler is passed, so nothing here follows when the dialog is closed.
        Device::Get().Ask({.title = "Help", .text = page, .yes = "OK", .no = "", .answer = {}});
    }
};

}  // namespace

std::unique_ptr<SupportDesk> SupportDesk::MakeRecording()
{
    return std::make_unique<RecordingSupportDesk>();
}

}  // namespace quillow
