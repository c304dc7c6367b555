/*
 * Leads through the pages of an account deletion, with the screen locked meanwhile. Show
 * alternates between the notice and the typed confirmation and returns the result; the other two
 * tell of failure or completion. Pages are opened through one function that remembers the first,
 * which is how IsShowing knows.
 */
#include "ads/consent/AccountDeletionHelper.h"

#include "ads/consent/ConsentPage.h"
#include "engine/device/Screen.h"
#include "engine/scene/Node.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "foundation/ScreenLock.h"

namespace quillow {
namespace {

// Goes on only with the word that it shows, letter by letter.
class AccountDeletionConfirmPopup : public ConsentPage {
public:
    void Describe(Fields& fields) override
    {
        ConsentPage::Describe(fields);
        fields("inputField", inputField);
        fields("confirmAnswer", confirmAnswer);
    }

private:
    // Capitals and spaces count: "delete" does not pass for "DELETE".
    bool MayAgree() const override { return inputField->Text() == confirmAnswer->text; }

    InputField* inputField = nullptr;
    Label* confirmAnswer = nullptr;
};
const Registered<AccountDeletionConfirmPopup> confirmPopup("AccountDeletionConfirmPopup");

// The page at the bottom of the pile; a confirmation opened over the notice does not take its
// place.
Handle<ConsentPage> lowest;

Handle<ConsentPage> Open(const std::string& name)
{
    const Handle<ConsentPage> page(ConsentPage::Open("AccountDeletion/AccountDeletion" + name));
    if (!lowest) lowest = page;
    return page;
}

void Close(const Handle<ConsentPage>& page)
{
    if (page) page->GetNode().DestroyNow();
}

}  // namespace

Task<bool> AccountDeletionHelper::Show()
{
    ScreenLock::Lock();
    const auto notice = Open(Screen::size.x > Screen::size.y ? "Consent.landscape" : "Consent.portrait");
    bool isConfirmed = false;
    // Declining the confirmation leads back to the notice, declining the notice ends with false.
    // The notice is checked again in each round, as it may have gone while the confirmation was
    // open.
    while (!isConfirmed && notice && co_await notice->Answer()) {
        const auto confirmation = Open("Confirm");
        isConfirmed = co_await confirmation->Answer();
        Close(confirmation);
    }
    Close(notice);
    ScreenLock::Unlock();
    co_return isConfirmed;
}

Task<> AccountDeletionHelper::ShowFailPopup()
{
    ScreenLock::Lock();
    const auto page = Open("Fail");
    co_await page->Answer();
    Close(page);
    ScreenLock::Unlock();
}

Task<> AccountDeletionHelper::ShowCompleteAndQuitPopup()
{
    ScreenLock::Lock();
    co_await Open("Complete")->Answer();
}

bool AccountDeletionHelper::IsShowing()
{
    return lowest.Get();
}

}  // namespace quillow
