/*
 * Keeps a row of images as page dots, with one icon for the current page and another for the rest.
 * `Arrange` has to come before `Show`, which gives new dots their sprites.
 */
#include "ui/lists/PageDots.h"

#include "engine/scene/Node.h"
#include "engine/ui/Image.h"

namespace quillow {

void PageDots::Arrange(Node& row, int count, float start, float step)
{
    while (int(dots.size()) < count) {
        Node& dot = row.AddChild("Icon");
        dot.AddRect();
        dots.push_back(&dot.Add<Image>());
    }
    // Surplus dots are switched off and kept for a later, higher count.
    for (int i = 0; i < int(dots.size()); ++i) {
        Node& dot = dots[size_t(i)]->GetNode();
        dot.SetActive(i < count);
        dot.Rect()->SetAnchoredPosition({start + step * float(i), 0});
    }
}

void PageDots::Show(int current)
{
    for (int i = 0; i < int(dots.size()); ++i) {
        Image& dot = *dots[size_t(i)];
        dot.SetSprite(i == current ? active : inactive);
        // Without a sprite there is no native size to take.
        if (dot.GetSprite()) dot.SetNativeSize();
    }
}

}  // namespace quillow
