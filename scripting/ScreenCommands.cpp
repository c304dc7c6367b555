/*
 * Adds the script commands that open a popup or change the page by name, and that return once the
 * manager reports the change is over.
 */
#include "scripting/ScreenCommands.h"

#include "engine/scene/Node.h"
#include "scripting/Script.h"
#include "ui/PageHandler.h"
#include "ui/PageManager.h"
#include "ui/PopupHandler.h"
#include "ui/PopupManager.h"

namespace quillow {

void CloseAllPopups()
{
    PageHandler* page = PageManager::CurrentPage();
    // The page is switched off around the clearing, so that it drops its wait for the popups
    // before they go. There may be no page yet.
    if (page) page->SetEnabled(false);
    PopupManager::Clear();
    if (page) page->SetEnabled(true);
}

void AddScreenCommands(Script& script)
{
    script.Add("popup NAME", "opens a popup above all others", [&script](Script::Words& words) {
        const auto name = Script::Read<std::string>(words, "the name");
        PopupManager::Show(name);
        const PopupHandler* popup = PopupManager::CurrentPopup();
        // Checked before the wait, so a popup that did not come up fails at once.
        if (!popup || popup->GetNode().name != name) throw ScriptError("it did not open");
        script.Until("the popup", [] { return !PopupManager::IsChanging(); });
    });
    script.Add("page NAME", "changes to a page, without the popups that are open", [&script](Script::Words& words) {
        const auto name = Script::Read<std::string>(words, "the name");
        CloseAllPopups();
        PageManager::Change(name);
        script.Until("the page", [] { return !PageManager::IsChanging(); });
        // Asked after the wait, since the old page may be current until the change is done.
        if (!PageManager::CurrentPage() || PageManager::CurrentPage()->GetNode().name != name)
            throw ScriptError("there is no such page");
    });
}

}  // namespace quillow
