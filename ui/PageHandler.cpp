/*
 * Switches pages on and off by their node, and enters the pages below a parent in the page manager
 * for as long as the parent lives.
 */
#include "ui/PageHandler.h"

#include "engine/scene/Node.h"
#include "ui/PageManager.h"

namespace quillow {

static const Registered<PageParent> pageParent("PageParent");

void PageHandler::Show()
{
    GetNode().SetActive(true);
}

void PageHandler::Hide()
{
    GetNode().SetActive(false);
}

void PageParent::Created()
{
    for (PageHandler* page : GetNode().FindAllInChildren<PageHandler>(Inactive::Include)) {
        page->Hide();
        // Keeps accepted names only, so that Destroyed does not remove another page's entry.
        if (PageManager::Add(page->GetNode().name, *page)) pages.push_back(page->GetNode().name);
    }
}

void PageParent::Destroyed()
{
    for (const std::string& name : pages) PageManager::Remove(name);
}

}  // namespace quillow
