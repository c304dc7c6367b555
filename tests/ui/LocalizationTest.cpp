/*
 * Checks that texts, pictures and rows follow the player's language, and that the program's tables
 * fit its screens. The device's facts and a case's own tables have to be in place before
 * LocalizationHelper::Initialize, which picks the starting language; ChangeLanguage then stores
 * the choice and updates what is shown. The cases about fitting work on the program's own tables
 * and templates, and lay labels out in the languages that the manager lists. The last case covers
 * Locale, a separate lookup fed from CSV tables.
 */
#include <doctest/doctest.h>

#include <set>

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/device/RecordingDevice.h"
#include "engine/draw/UiCanvas.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/scene/Template.h"
#include "engine/text/FontSet.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/LineLayout.h"
#include "foundation/DataText.h"
#include "foundation/Root.h"
#include "tests/AssetFolder.h"
#include "ui/localization/Locale.h"
#include "ui/localization/LocalizationHelper.h"
#include "ui/localization/LocalizationText.h"
#include "ui/localization/LocalizedPicture.h"
#include "ui/localization/MirroredRow.h"

using namespace quillow;

namespace {

// Holds the number of a chosen language. The entry is absent as long as the device's language
// alone decides.
constexpr const char* languageKey = "TOVMODULE_LOCALIZATION_LANGUAGE";

// A new player with a device of that language.
struct Player {
    explicit Player(const std::string& language = "en", const std::string& country = "US")
    {
        GameLoop::Reset();
        Preferences::Close();
        // The facts must be set before Initialize, which derives the language from them. A choice
        // stored by an earlier player must be forgotten by then too, or it would win over these
        // facts.
        Device::Get().facts.language = language;
        Device::Get().facts.country = country;
        LocalizationHelper::Initialize();
    }
};

// The node is named after the key, and that is enough to find a text: "empty" and the hidden
// "hello" below get theirs without a call of SetText. The label is added first, because the text
// component writes into it.
LocalizationText& AddText(const std::string& key, Node& parent = Node::Root())
{
    Node& node = parent.AddChild(key);
    node.Add<Label>();
    return node.Add<LocalizationText>();
}

// Where a text takes numbers and names: "{0}".
std::set<std::string> Blanks(const std::string& text)
{
    std::set<std::string> blanks;
    // Each find starts one past the last brace. The piece runs from "{" up to but not including
    // "}", so "Hello {0} and {1}" gives "{0" and "{1". As a set it ignores order and repeats, and
    // a translation may therefore say "{1}, {0}". Without a closing brace the rest of the text is
    // taken.
    for (size_t at = 0; (at = text.find('{', at)) != text.npos; ++at)
        blanks.insert(text.substr(at, text.find('}', at) - at));
    return blanks;
}

}  // namespace

TEST_CASE("Texts come in the player's language, else in English, else as their key")
{
    const AssetFolder assets;
    HeardLog log;
    assets.Write("Localization/A.json", R"([ { "key": "Language", "values": ["English", "Korean"] },
        { "key": "ok", "values": ["OK", "확인"] }, { "key": "short", "values": ["Short"] } ])");
    assets.Write("Localization/B.json", "[ broken");
    // Each table has columns of its own. Here the third is headed by a number instead of a name,
    // and 13 is the number of Finnish, as the stored preference shows below. The unknown second
    // heading costs only its own column, and the fourth value of "third" has no column at all.
    assets.Write("Localization/C.json", R"([ { "key": "Language", "values": ["English", "Klingon", "13"] },
        { "key": "ok", "values": ["Other"] }, { "key": "third", "values": ["a", "b", "c", "too much"] } ])");
    Player player("ko", "KR");
    BaseLocalizationManager& manager = LocalizationHelper::Manager();
    CHECK(manager.GetLanguage() == LanguageId::Korean);
    // Starting in the device's language is no choice, so nothing is stored yet.
    CHECK_FALSE(Preferences::Has(languageKey));
    CHECK(log.lines.size() == 3);  // The broken table, the second text of "ok", the text too much.

    CHECK(manager.GetString("ok") == "확인");
    // The row ends before the Korean column, so the English value steps in.
    CHECK(manager.GetString("short") == "Short");
    manager.ChangeLanguage(LanguageId::Japanese);
    CHECK(manager.GetString("ok") == "OK");
    // Find reports only what the current language has itself, whereas GetString falls back to
    // English for the same key.
    CHECK_FALSE(manager.Find("ok"));
    manager.ChangeLanguage(LanguageId::Finnish);
    CHECK(manager.GetString("third") == "c");
    CHECK(Preferences::GetInt(languageKey, 0) == 13);

    CHECK(manager.GetString("nothing") == "nothing");
    CHECK(log.lines.back().ends_with("LocalizationString Not Found: nothing"));
}

TEST_CASE("The device's language counts until another is chosen")
{
    // Chinese is the one language here that the country divides: CN means the simplified script,
    // TW and HK the traditional one. "in" is the older code of Indonesian and "nb" that of one
    // written form of Norwegian.
    const struct {
        const char *language, *country;
        LanguageId expected;
    } cases[] = {{"de", "AT", LanguageId::German},
                 {"zh", "CN", LanguageId::ChineseSimplified},
                 {"zh", "TW", LanguageId::ChineseTraditional},
                 {"zh", "HK", LanguageId::ChineseTraditional},
                 {"in", "ID", LanguageId::Indonesian},
                 {"nb", "NO", LanguageId::Norwegian},
                 {"xx", "US", LanguageId::Unknown}};
    for (const auto& [language, country, expected] : cases) {
        CAPTURE(language);
        Player player(language, country);
        CHECK(LocalizationHelper::Manager().GetLanguage() == expected);
        LocalizationHelper::Manager().ChangeLanguage(LanguageId::Thai);
        // Initialize alone keeps the preferences, unlike a new Player, so the stored Thai has to
        // beat the device's language.
        LocalizationHelper::Initialize();  // The next start.
        CHECK(LocalizationHelper::Manager().GetLanguage() == LanguageId::Thai);
    }
}

TEST_CASE("Labels and pictures follow the language, also when they were hidden meanwhile")
{
    const AssetFolder assets;
    // Inside the raw string the doubled backslash reaches the JSON reader, which leaves a
    // backslash and an "n" in the value. Only on the way to the label do these two characters
    // become a line break, as the checks for "Hello A\nand B" show.
    assets.Write("Localization/A.json", R"([ { "key": "Language", "values": ["English", "Korean"] },
        { "key": "hello", "values": ["Hello {0}\\nand {1}", "{1}, {0}"] }, { "key": "empty", "values": ["Text", ""] },
        { "key": "look", "values": [" ", "HeadlineBlack"] }, { "key": "picture", "values": ["baker_sad", "baker_cheer"] } ])");
    Player player;
    LocalizationText& hello = AddText("hello");
    hello.SetText("hello", {"A", "B"});
    LocalizationText& empty = AddText("empty");
    // A material is looked up by key like a text. The English value is a lone blank, which counts
    // as no material.
    empty.fontMaterialKey = "look";
    LocalizationText& free = AddText("free");
    // With none as its key the component leaves text and material to others, so "12" and the
    // material set below survive the change of language.
    free.SetText(LocalizationText::none);
    free.GetLabel().text = "12";
    LocalizationText& hidden = AddText("hello");
    hidden.GetNode().SetActive(false);

    auto& image = Node::Root().AddChild("Picture").Add<Image>();
    image.SetSprite("baker_sad");
    image.GetNode().Add<LocalizationImage>().spriteKey = "picture";

    CHECK(hello.GetLabel().text == "Hello A\nand B");
    CHECK(empty.GetLabel().material.empty());
    free.GetLabel().material = "HeadlineBlack-outline-grey";  // A screen locks what it stands on.
    LocalizationHelper::Manager().ChangeLanguage(LanguageId::Korean);
    CHECK(hello.GetLabel().text == "B, A");
    // An empty Korean value is treated like a missing one, and English steps in.
    CHECK(empty.GetLabel().text == "Text");
    CHECK(free.GetLabel().text == "12");
    // Initialize takes the label's present text as the key, so "12" becomes one. SetText with none
    // has to follow to let go of the label again.
    free.Initialize();
    CHECK(free.textKey == "12");
    free.SetText(LocalizationText::none);
    CHECK(free.GetLabel().material == "HeadlineBlack-outline-grey");
    CHECK(image.GetSprite()->name == "baker_cheer");
    // A hidden text keeps its old language until it is shown again. It was given no arguments, so
    // the blanks stay visible as they are.
    CHECK(hidden.GetLabel().text == "Hello {0}\nand {1}");
    hidden.GetNode().SetActive(true);
    CHECK(hidden.GetLabel().text == "{1}, {0}");
    LocalizationHelper::Manager().ChangeLanguage(LanguageId::Japanese);  // Has no column: as in English.
    CHECK(image.GetSprite()->name == "baker_sad");
}

TEST_CASE("Rows turn around in Arabic and back again")
{
    Player player;
    Node& canvas = Node::Root().AddChild("Canvas");
    canvas.Add<UiCanvas>();
    Node& row = canvas.AddChild("Row");
    row.AddRect().SetSize({600, 100});
    Node& text = row.AddChild("Text");
    // Mirroring swaps the anchors around the middle: 0 to 0.5 becomes 0.5 to 1, so the upper one
    // moves from 0.5 to 1. The offset of 20 changes its sign, and left alignment turns into right.
    text.AddRect().SetAnchors({0, 0.5f}, {0.5f, 0.5f});
    text.Rect()->SetAnchoredPosition({20, 0});
    text.Add<Label>().align = TextAlign::Left;
    row.Add<MirroredRow>();
    Node& line = canvas.AddChild("Line");
    line.AddRect().SetSize({600, 100});
    auto& layout = line.Add<LineLayout>();
    // The padding changes sides along with the cells. The middle of the first cell stands at 10 +
    // 50 = 60 from the left, and mirrored at 600 - 10 - 50 = 540.
    layout.padding.left = 10;
    Node& first = line.AddChild("First");
    first.AddRect().SetSize({100, 100});
    line.Add<MirroredRow>();

    // The order matters: the two languages after Arabic must bring back the first values exactly,
    // so a turn applied twice or not undone would show.
    for (const auto& [language, isMirrored] : {std::pair(LanguageId::English, false),
                                               {LanguageId::Arabic, true},
                                               {LanguageId::Hebrew, false},  // Its texts stand in English.
                                               {LanguageId::German, false}}) {
        CAPTURE(NameOf(language));
        LocalizationHelper::Manager().ChangeLanguage(language);
        // The positions in the line come from its layout, which needs a step to catch up with the
        // change.
        GameLoop::Step();
        CHECK(text.Rect()->AnchoredPosition().x == (isMirrored ? -20 : 20));
        CHECK(text.Rect()->AnchorMax().x == (isMirrored ? 1 : 0.5f));
        CHECK(text.Find<Label>()->align == (isMirrored ? TextAlign::Right : TextAlign::Left));
        CHECK(first.Rect()->AnchoredPosition().x == (isMirrored ? 540 : 60));
    }
}

TEST_CASE("A text that a screen chooses while the game runs fits in every language")
{
    Player player;
    const struct {
        const char *screen, *label, *keys;  // All that begin so.
    } cases[] = {{"ItemUnlockPopup", "Body/Content/Title/Text", "Item."},
                 {"ItemUnlockPopup", "Body/Content/Text", "ItemUnlockPopup."},
                 {"ItemStorePopup", "Body/Sign/Text", "Item."},
                 {"ItemStorePopup", "Body/Content/Text", "ItemStorePopup."},
                 {"PlayPage", "Hud/Safe/TopUI/Bar/ItemInfo/Title", "Item."},
                 {"PiggyBankPopup", "Body/Sign/Text", "PiggyBankPopup.Opened"},
                 {"DailyMissionPopup", "Body/Sign/Text", "DailyMission.Opened"},
                 {"DailyMissionRow", "Open/Text", "DailyMission."},
                 {"DailySpinPopup", "Body/Title/Text", "DailySpin.Coin"},
                 {"TutorialPopup", "Form/Bubble/Text", "Tutorial."}};
    Node& canvas = Node::Root().AddChild("Canvas");
    canvas.Add<UiCanvas>();
    for (const auto& [screen, labelPath, keys] : cases) {
        Node& shown = Resources::Instantiate(screen, canvas);
        auto* text = shown.FindNode(labelPath)->Find<LocalizationText>();
        // The label may stand in a part that is hidden at first, so every node from it up to the
        // canvas is switched on before measuring.
        for (Node* node = &text->GetNode(); node != &canvas; node = node->Parent()) node->SetActive(true);
        std::vector<LocalizationStringInfo> rows;
        Problems problems;
        // The part of the key before its first dot names the table: "PiggyBankPopup.Opened" leads
        // to "Localization/PiggyBankPopup".
        const std::string table =
            std::string("Localization/") + std::string(keys).substr(0, std::string(keys).find('.'));
        REQUIRE(ReadData(Resources::Read(table + ".json"), table, rows, problems));
        int tried = 0;
        for (const auto& row : rows) {
            if (!row.key.starts_with(keys)) continue;
            ++tried;
            // The argument gives a blank "{0}" the width of two digits. It is set once and has to
            // survive the changes of language that follow.
            text->SetText(row.key, {"88"});
            for (const LanguageId language : LocalizationHelper::Manager().Languages()) {
                LocalizationHelper::Manager().ChangeLanguage(language);
                // The label's box may depend on its surroundings, so the whole canvas is laid out
                // before the label is asked whether its text fits.
                Layout::Resolve(canvas);
                const Label& label = text->GetLabel();
                if (!label.Fits()) FAIL_CHECK(screen, ", ", NameOf(language), ": ", label.text, " is cut off");
            }
        }
        // Without this a prefix that matches no row would pass with nothing tried.
        CHECK(tried > 0);
        shown.DestroyNow();
    }
}

TEST_CASE("Every table is complete, and every text of a screen fits in every language")
{
    HeardLog log;
    Root::SetPostfix("MASTER");  // Some screens read its options.
    Root::Data();
    // What was logged while the data loaded is dropped here, so the loop at the end reports only
    // lines written by the tables and screens below.
    log.lines.clear();
    Player player;
    std::vector<std::string> columns;
    for (const std::string& name : Resources::List("Localization")) {
        CAPTURE(name);
        std::vector<LocalizationStringInfo> rows;
        Problems problems;
        REQUIRE(ReadData(Resources::Read(name), name, rows, problems));
        REQUIRE(rows.at(0).key == "Language");
        // The first table listed sets the languages and their order, and the others have to match
        // it.
        if (columns.empty()) columns = rows[0].values;
        CHECK(rows[0].values == columns);
        // Keys begin with the name of their file: "Localization/Item.json" asks for "Item.". Only
        // the heading row is exempt.
        const std::string prefix = std::filesystem::path(name).stem().string() + ".";
        for (const auto& row : rows) {
            CAPTURE(row.key);
            if (&row != &rows[0]) CHECK(row.key.starts_with(prefix));
            CHECK(row.values.size() == columns.size());
            // An empty value would go unnoticed in play, because English takes its place.
            CHECK(std::ranges::count(row.values, "") == 0);
            for (const std::string& text : row.values)
                CHECK_MESSAGE(Blanks(text) == Blanks(row.values[0]), "Other numbers than in English: ", text);
        }
    }

    Node& canvas = Node::Root().AddChild("Canvas");
    canvas.Add<UiCanvas>();
    for (const std::string& name : Resources::List("templates")) {
        // The path inside the folder without its ending is the name to instantiate by:
        // "templates/items/Star.json" becomes "items/Star".
        const std::string screen = std::filesystem::path(name).lexically_relative("templates").replace_extension();
        // Screens without such a text are passed over before they are put on the canvas. Hidden
        // nodes count as well, since their texts are switched on and measured below.
        if (!Resources::GetTemplate(screen).Copy()->FindInChildren<LocalizationText>(Inactive::Include)) continue;
        CAPTURE(screen);
        Node& shown = Resources::Instantiate(screen, canvas);
        const auto texts = shown.FindAllInChildren<LocalizationText>(Inactive::Include);
        for (const LocalizationText* text : texts)
            for (Node* node = &text->GetNode(); node != &canvas; node = node->Parent()) node->SetActive(true);
        for (const LanguageId language : LocalizationHelper::Manager().Languages()) {
            LocalizationHelper::Manager().ChangeLanguage(language);
            Layout::Resolve(canvas);
            for (const LocalizationText* text : texts) {
                const Label& label = text->GetLabel();
                label.GetLayout();
                if (!label.Fits()) FAIL_CHECK(NameOf(language), ": ", label.text, " is cut off");
            }
        }
        shown.DestroyNow();
    }
    for (const std::string& line : log.lines) FAIL_CHECK(line);
}

TEST_CASE("The older table knows five locales")
{
    const AssetFolder assets;
    // The first row holds the keys after an empty cell, and each further row begins with its
    // locale's name. The device's "da" selects the row DK.
    assets.Write("platformCommonText.csv", ",ok,no\nEN,OK,No\nDK,Ja da,Nej\n");
    assets.Write("StringTable.csv", ",bye,late\nEN,Bye\n");
    Device::Get().facts.language = "da";
    Locale::Initialize();
    CHECK(Locale::Name() == "DK");
    CHECK(Locale::GetString("ok") == "Ja da");
    CHECK(Locale::GetString("bye") == "Bye");  // Without a row of its own the last one counts.
    // The only row is one cell short, so "late" has no text and comes back as its key.
    CHECK(Locale::GetString("late") == "late");
    Device::Get().facts.language = "fi";
    Locale::Initialize();
    // Finnish has no locale here and gets English, although DK is the last row of this table.
    CHECK(Locale::GetString("ok") == "OK");
}
