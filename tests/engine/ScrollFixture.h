// Scroll views in the middle of a screen of which a pixel is a unit.
#pragma once
#include "engine/ui/ContentFitter.h"
#include "engine/ui/LineLayout.h"
#include "engine/ui/ScrollView.h"
#include "tests/engine/TouchFixture.h"

namespace quillow {

struct ScrollFixture : TouchFixture {
    template <class View>
    View& AddView(Vector2 size, Vector2 contentSize)
    {
        Node& node = AddPanel(*canvas, "View", {}, size);
        Node& content = AddPanel(node, "Content", {}, contentSize);
        // Anchor and pivot both sit in the middle of the top edge, so at position 0 the content
        // lines up with the top of the view, and y is how far it has been scrolled.
        content.Rect()->SetAnchors({0.5f, 1}, {0.5f, 1});
        content.Rect()->SetPivot({0.5f, 1});
        content.Rect()->SetAnchoredPosition({});
        // The view is added while the node is inactive, so it first becomes active with its
        // content already set.
        node.SetActive(false);
        View& view = node.Add<View>();
        view.content = &content;
        view.horizontal = false;
        node.SetActive(true);
        return view;
    }

    // Rounded, as a quotient just below a whole number would otherwise lose a step.
    static void Wait(double seconds) { GameLoop::Steps(int(std::lround(seconds / GameLoop::stepSeconds))); }
};

}  // namespace quillow
