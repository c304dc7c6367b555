/*
 * Compares the publisher stored by an earlier run with the configured one and withdraws the
 * player's consent when they differ. Init gets the verdict from GetTransferState, clears consent
 * where needed, and stores the current name so that the next start finds a match.
 */
#include "platform/PublisherTransfer.h"

#include "engine/data/EnumName.h"
#include "engine/data/Preferences.h"
#include "foundation/Debugger.h"
#include "foundation/Prefs.h"
#include "foundation/TextExtension.h"
#include "platform/ConfigurationTable.h"
#include "platform/Platform.h"

namespace quillow {
namespace {

const StringPref publisher("publishertransfer_before_publisher_key");

}  // namespace

PublisherTransfer::PublisherTransferState PublisherTransfer::GetTransferState(const std::string& currentPublisher)
{
    const std::string stored = publisher.Get();
    // A blank value counts as never stored. Case is ignored only in the test on the next line: a
    // stored "Abc" does not match "abc".
    if (stored.find_first_not_of(" \t") == stored.npos)
        return ToLower(currentPublisher) == "ostrand" ? PublisherTransferState::NotInitializedOstrand
                                                      : PublisherTransferState::NotInitialized;
    return stored == currentPublisher ? PublisherTransferState::PublisherMatched
                                      : PublisherTransferState::PublisherNotMatched;
}

void PublisherTransfer::Init()
{
    const std::string& currentPublisher = ConfigurationTable::Get().pubid;
    // Without a configured name nothing is compared or stored, and the decision waits for a later
    // start.
    if (currentPublisher.empty()) return;
    const PublisherTransferState state = GetTransferState(currentPublisher);
    Debugger::Verbose("PublisherTransfer. state:" + EnumName(state));
    if (state == PublisherTransferState::PublisherMatched) return;
    // With nothing stored and no special publisher, consent stays and just the name is saved.
    if (state != PublisherTransferState::NotInitialized) DeleteConsent();
    publisher.Save(currentPublisher);  // Last: if the program dies before, consent ends with the next start.
}

void PublisherTransfer::DeleteConsent()
{
    Debugger::Info("PublisherTransfer.DeleteConsent");
    Preferences::Delete("GDPR_Agreed");
    Preferences::Delete("TermsAgree");
    Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, false);
    Platform::SetConsentAgree(Platform::CONSENT::Targeting_Ads_Agreed, false);
}

}  // namespace quillow
