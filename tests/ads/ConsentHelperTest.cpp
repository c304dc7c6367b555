/*
 * Walks through the pages that ask the player to agree to something, and checks what is stored,
 * who is told and when the game may go on. A test sets the country or platform, opens a page
 * through its helper, flips switches and calls the button's action, then looks at the preferences,
 * the callback count and the screen lock. The answers live in the preferences, which outlast a
 * page, so a test with several rounds closes them in between. Deleting an account uses the same
 * kind of page twice, one in front of the other.
 */
#include <doctest/doctest.h>

#include "ads/consent/AccountDeletionHelper.h"
#include "ads/consent/ConsentHelper.h"
#include "ads/consent/ConsentPage.h"
#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "foundation/ScreenLock.h"
#include "foundation/TaskManager.h"
#include "platform/services/TrackingTransparency.h"
#include "tests/analytics/AnalyticsFixture.h"

using namespace quillow;

namespace {

// Reaches the parts of a page by node name and its actions by their text, so renaming either in a
// template breaks these helpers.
struct Consent : PhoneWithAnalytics {
    static ConsentPage* Page()  // The one in front.
    {
        const auto pages = Node::Root().FindAllInChildren<ConsentPage>();
        return pages.empty() ? nullptr : pages.back();
    }
    // Needs an open page and a name that exists, since both are dereferenced straight away.
    static Node& Part(const std::string& name) { return *Page()->GetNode().FindNode("Body/Content/" + name); }
    static void Switch(const std::string& row)
    {
        Toggle& toggle = *Part(row + "/Switch").Find<Toggle>();
        toggle.SetOn(!toggle.IsOn());
    }
    // Calls the action even while the button is pale, so it is the page itself that has to refuse.
    static void Click(const char* action)
    {
        Page()->GetNode().Call(action);
        Step();
    }
    static bool IsPale() { return Part("Agree/Look/Slab").Find<Image>()->color.a < 1; }
    // A dash stands for an answer that was not stored, which is different from a stored no: in the
    // US nobody is asked about ads, and the dash stays.
    static std::string Stored()
    {
        return Preferences::GetText("TOS_Agreed", "-") + " " + Preferences::GetText("Targeting_Ads_Agreed", "-");
    }
};

}  // namespace

TEST_CASE_FIXTURE(Consent, "each country asks for what its law wants, and the button works once that is agreed to")
{
    const struct {
        const char *country, *refused, *agreed;  // Rows: with the first ones alone nothing happens.
        // A pale button can still work: in DE, Terms alone is enough for the click to count and
        // stores a no for ads, yet the button stays pale. KR needs both Terms and Privacy, in
        // either order.
        bool isPale;
        const char* stored;
    } cases[]{
        {"DE", "Ads", "Terms", false, "yes yes"},    {"DE", "", "Terms", true, "yes no"},
        {"KR", "Terms", "Privacy", false, "yes no"}, {"KR", "Privacy", "Terms", false, "yes no"},
        {"US", "", "Terms", false, "yes -"},
    };
    for (const Vector2 size : {Vector2{1080, 1920}, Vector2{1920, 1080}})
        for (const auto& [country, refused, agreed, isPale, stored] : cases) {
            CAPTURE(country);
            CAPTURE(refused);
            // Without this the agreement of the round before would still count, and Begin would
            // call back without opening a page.
            Preferences::Close();
            Screen::SetSize(size);
            device.facts.country = country;
            int calls = 0;
            ConsentHelper::Begin([&] { ++calls; });
            REQUIRE(Page());
            CHECK(ScreenLock::IsLock());
            if (*refused) Switch(refused);
            Click("OnClickAgree");
            CHECK(calls == 0);
            CHECK(IsPale());
            CHECK(Stored() == "- -");

            Switch(agreed);
            CHECK(IsPale() == isPale);
            Click("OnClickAgree");
            CHECK(calls == 1);
            CHECK_FALSE(Page());
            CHECK_FALSE(ScreenLock::IsLock());
            CHECK(Stored() == stored);

            ConsentHelper::Begin([&] { ++calls; });  // The next start does not ask.
            // The callback has run within Begin, with no frame in between.
            CHECK(calls == 2);
            CHECK_FALSE(Page());
        }
}

TEST_CASE_FIXTURE(Consent, "a page stays as it opened, and within reach, when the screen turns")
{
    constexpr Vector2 upright{1080, 1920}, wide{1920, 1080};
    for (const char* country : {"DE", "KR", "US"})
        for (const auto& [before, after] : {std::pair(upright, wide), {wide, upright}}) {
            CAPTURE(country);
            CAPTURE(after.x);
            Preferences::Close();
            Screen::SetSize(before);
            device.facts.country = country;
            ConsentHelper::Begin({});
            const ConsentPage* opened = Page();
            Step();
            Switch("Terms");
            Screen::SetSize(after);
            for (int i = 0; i < 3; ++i) Step();
            // It must be the same object, not one rebuilt for the new shape, which could lose the
            // switch that was set before the turn.
            REQUIRE(Page() == opened);
            CHECK(Part("Terms/Switch").Find<Toggle>()->IsOn());
            const Node& button = Part("Agree");
            // Two opposite corners are enough: when both lie on the screen, so does the whole
            // upright rectangle.
            for (const Vector2 corner : {button.Rect()->Rect().min, button.Rect()->Rect().max})
                CHECK(Rectangle{{0, 0}, after}.Contains(Camera::WorldToPixel(button.ToWorld(corner).XY())));
            // KR is the one country here that wants a second agreement before the button works.
            if (*country == 'K') Switch("Privacy");
            Click("OnClickAgree");
            CHECK_FALSE(Page());
        }
}

TEST_CASE_FIXTURE(Consent, "the choice about advertising can be changed later, and holds at once")
{
    Platform::SetConsentAgree(Platform::CONSENT::Targeting_Ads_Agreed, true);
    int changes = 0;
    const Subscription listening =
        Platform::onChangeConsentAgree.Subscribe([&](Platform::CONSENT, bool) { ++changes; });
    ConsentHelper::ShowOptOutAdsSetting();
    CHECK(Part("Ads/Switch").Find<Toggle>()->IsOn());
    // Setting the switch to the stored yes while the page opens must not pass for a change by the
    // player.
    CHECK(changes == 0);
    Switch("Ads");
    // Stored before the button is clicked: on this page a switch counts at once, and the click
    // below adds no third change.
    CHECK(Stored() == "- no");
    Switch("Ads");
    Click("OnClickAgree");
    CHECK(Stored() == "- yes");
    CHECK(changes == 2);
    CHECK_FALSE(Page());
}

TEST_CASE_FIXTURE(Consent, "only its button ends a page")
{
    const auto pressBack = [] {
        Input::Press(Key::Back);
        Step();
        Input::Release(Key::Back);
        Step();
        Step();
    };
    for (void (*open)(std::function<void()>) : {ConsentHelper::ShowOptOutAdsSetting, ConsentHelper::Begin}) {
        open({});
        pressBack();
        CHECK(Page());
        CHECK(ScreenLock::IsLock());
        // Back has left the page standing, so it is removed by hand before the other one opens.
        Page()->GetNode().DestroyNow();
        Step();
    }
    // A Back that the page ignores must not go on to end the game either.
    CHECK_FALSE(GameLoop::IsQuitRequested());
}

TEST_CASE_FIXTURE(Consent, "whoever fails to hear of an agreement holds no page open, and loses no answer")
{
    const ProvokedErrors errors;
    const Subscription failing = Platform::onChangeConsentAgree.Subscribe(
        [](Platform::CONSENT, bool) { throw std::runtime_error("no service"); });
    device.facts.country = "DE";
    ConsentHelper::Begin({});
    Switch("Terms");
    Switch("Ads");
    // If the listener's throw comes out of the action, it skips the Step inside Click, hence the
    // one below. Both answers must be stored all the same.
    RunSafely([] { Click("OnClickAgree"); });
    Step();
    CHECK_FALSE(Page());
    CHECK(Stored() == "yes yes");
}

TEST_CASE_FIXTURE(Consent, "a page without its template is gone before it was answered")
{
    Task<bool> asking = ConsentPage::Open("Unknown").Answer();
    asking.Start();
    Step();
    Step();
    REQUIRE(asking.IsDone());
    CHECK_FALSE(asking.Result());
}

TEST_CASE_FIXTURE(Consent, "a tap on a link opens its page, one beside it does nothing")
{
    device.facts.country = "DE";
    ConsentHelper::Begin({});
    Step();
    const Label& text = *Part("Ads/Words/Text").Find<Label>();
    // Searches the text in steps of 8 units, row by row, for the first point whose link is the
    // wanted one, and taps there. Press and release fall into different frames, as with a finger.
    // A link that is narrower than the grid could be missed and end in FAIL.
    const auto tapFirst = [&](const std::string& link) {
        const Rectangle area = text.GetNode().Rect()->Rect();
        for (float y = area.min.y; y < area.max.y; y += 8)
            for (float x = area.min.x; x < area.max.x; x += 8) {
                const Vector2 world = text.GetNode().ToWorld({x, y}).XY();
                if (text.FindLink(world) != link) continue;
                Input::Press(Camera::WorldToPixel(world));
                Step();
                Input::Release(Camera::WorldToPixel(world));
                return Step();
            }
        FAIL("there is no link ", link);
    };
    const auto& toggle = *Part("Ads/Switch").Find<Toggle>();
    // An empty name stands for a point on the text with no link under it; a tap there must not
    // flip the switch beside the text.
    tapFirst("");
    CHECK_FALSE(toggle.IsOn());
    CHECK(device.openedLinks.empty());
    tapFirst("Ads");
    CHECK_FALSE(toggle.IsOn());
    REQUIRE(device.openedLinks.size() == 1);
    CHECK(device.openedLinks[0].ends_with("/partners"));
}

TEST_CASE_FIXTURE(Consent, "only iPhones ask about tracking, and who updated the game is prepared for it")
{
    std::string answers;
    const Subscription listening =
        Platform::attAgree.Subscribe([&](bool isAgree) { answers += isAgree ? "yes " : "no "; });
    int calls = 0;
    const auto begin = [&] { ConsentHelper::BeginATT([&] { ++calls; }); };
    begin();
    // Away from iOS the callback comes at once and no answer is told, not even a no.
    CHECK(calls == 1);
    CHECK(answers == "");

    device.facts.platform = "iOS";
    begin();
    Step();
    CHECK(calls == 2);
    CHECK(answers == "no ");

    // With this version stored a page comes first, and neither the callback nor an answer may come
    // before its button is clicked.
    Preferences::SetText("InstallVersion", "0.9.0");
    begin();
    REQUIRE(Page());
    CHECK(answers == "no ");
    Click("OnClickAgree");
    CHECK(StepUntil([&] { return calls == 3; }));
    CHECK(answers == "no no ");
    CHECK_FALSE(ScreenLock::IsLock());

    // Emptied because the comparison below is with the whole record, which must hold this one
    // request and nothing else.
    ServiceRecord::Take();
    TaskManager::StartRoutine(ConsentHelper::ShowWindow(ConsentHelper::WindowType::ATT));
    Click("OnClickAgree");
    Step();
    CHECK(ServiceRecord::Take() == std::vector<std::string>{"TrackingTransparency.RequestAuthorization"});
    CHECK(answers == "no no ");  // Developers have only looked at it.
}

TEST_CASE_FIXTURE(Consent, "an account is deleted only after both notices and the very word")
{
    Task<bool> asking = AccountDeletionHelper::Show();
    asking.Start();
    Switch("Data");
    Click("OnClickAgree");
    CHECK(IsPale());
    Switch("Subscription");
    CHECK_FALSE(IsPale());
    // Kept to tell the two pages apart. The one for the word opens in front, and the notice waits
    // behind it with its switches on until OnClickLeave brings it back.
    const ConsentPage* notice = Page();
    Click("OnClickAgree");
    REQUIRE(Page() != notice);

    const auto type = [](const std::string& word) { Part("Input").Find<InputField>()->SetText(word); };
    CHECK(IsPale());
    // One differs in case, the other contains the right word and goes on: nothing but an exact
    // match will do.
    for (const char* wrong : {"Delete", "DELETED"}) {
        type(wrong);
        CHECK(IsPale());
        Click("OnClickAgree");
        CHECK(Page() != notice);
    }
    Click("OnClickLeave");
    REQUIRE(Page() == notice);
    CHECK(Part("Data/Switch").Find<Toggle>()->IsOn());

    // doctest runs the whole test again for each SUBCASE, so both begin at the notice with its two
    // switches on.
    SUBCASE("confirmed")
    {
        Click("OnClickAgree");
        type("DELETE");
        CHECK_FALSE(IsPale());
        Click("OnClickAgree");
        REQUIRE(asking.IsDone());
        CHECK(asking.Result());
    }
    SUBCASE("closed")
    {
        Click("OnClickLeave");
        REQUIRE(asking.IsDone());
        CHECK_FALSE(asking.Result());
    }
    CHECK_FALSE(Page());
    CHECK_FALSE(ScreenLock::IsLock());
}
