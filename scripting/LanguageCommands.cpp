/*
 * Switches the language of the running game, either to a named one or through all of them for a
 * sheet. For the sheet each language is set, drawn for one frame, searched for labels that are cut
 * off and photographed; the pictures are shrunk and merged into one file. The screen stays as it
 * is, and the former language is set again before the sheet is put together.
 */
#include "scripting/LanguageCommands.h"

#include <ostream>

#include "engine/draw/Texture.h"
#include "engine/scene/Node.h"
#include "engine/ui/Label.h"
#include "foundation/TextureTool.h"
#include "scripting/SceneView.h"
#include "scripting/Script.h"
#include "ui/localization/LocalizationHelper.h"

namespace quillow {
namespace {

constexpr int sheetColumns = 8;
constexpr int pictureWidth = 360;  // A small phone: what cannot be read there is too small.

// Half as large, a few times: each pixel is the mean of four.
std::shared_ptr<Texture> Shrink(std::shared_ptr<Texture> picture)
{
    // Ends with a width from 360 to 719: 1440 becomes 720 and then 360, while 1080 stops at 540. A
    // narrower picture is returned as it is.
    while (picture->Width() >= 2 * pictureWidth) {
        auto half = std::make_shared<Texture>(picture->Width() / 2, picture->Height() / 2);
        for (int y = 0; y < half->Height(); ++y)
            for (int x = 0; x < half->Width(); ++x) {
                // Starts from zero in alpha too, since each of the four pixels adds a quarter.
                // With an odd size the last column or row is dropped.
                Color sum{0, 0, 0, 0};
                for (const auto& [dx, dy] : {std::pair(0, 0), {1, 0}, {0, 1}, {1, 1}}) {
                    const Color part = picture->GetPixel(2 * x + dx, 2 * y + dy);
                    sum = {sum.r + part.r / 4, sum.g + part.g / 4, sum.b + part.b / 4, sum.a + part.a / 4};
                }
                half->SetPixel(x, y, sum);
            }
        picture = half;
    }
    return picture;
}

void NameTextsThatDoNotFit(const std::string& language, std::ostream& out)
{
    for (const Label* label : Node::Root().FindAllInChildren<Label>())
        if (SceneView::IsVisible(label->GetNode()) && !label->Fits())
            out << language << ": " << label->GetNode().PathFrom(Node::Root()) << " is cut off\n";
}

void SaveSheet(Script& script, const std::string& file)
{
    BaseLocalizationManager& manager = LocalizationHelper::Manager();
    const LanguageId before = manager.GetLanguage();
    std::vector<std::shared_ptr<Texture>> pictures;
    for (const LanguageId language : manager.Languages()) {
        manager.ChangeLanguage(language);
        // Labels take up the new texts in this frame, so both the check and the picture need it
        // first.
        script.Step();
        NameTextsThatDoNotFit(NameOf(language), script.Out());
        pictures.push_back(Shrink(script.TakePicture()));
    }
    // Comes before anything below can throw, so a failed sheet does not leave the game in the last
    // language.
    manager.ChangeLanguage(before);
    if (pictures.empty()) throw ScriptError("there are no texts");
    // Rounded up: 8 pictures need one row, 9 need two.
    const int rows = int(pictures.size() + sheetColumns - 1) / sheetColumns;
    // The first picture sets the size of every field; all come from the same screen and are shrunk
    // alike.
    Texture sheet(sheetColumns * pictures[0]->Width(), rows * pictures[0]->Height());
    TextureTool::MergeTexture2D(sheet, pictures, sheetColumns, rows);
    if (!sheet.SavePng(file)) throw ScriptError("the picture could not be written");
}

}  // namespace

void AddLanguageCommands(Script& script)
{
    script.Add("language NAME", "changes the language, such as to Korean", [](Script::Words& words) {
        const LanguageId language = ReadLanguage(Script::Read<std::string>(words, "the name"));
        if (language == LanguageId::Unknown) throw ScriptError("no such language");
        LocalizationHelper::Manager().ChangeLanguage(language);
    });
    script.Add("languages FILE.png", "saves a sheet of the screen in all languages and names texts that are cut off",
               [&script](Script::Words& words) { SaveSheet(script, Script::ReadPath(words)); });
}

}  // namespace quillow
