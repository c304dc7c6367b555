// What a long list costs while it scrolls, beside a short one.
#pragma once
#include "engine/draw/UiCanvas.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "engine/ui/ContentFitter.h"
#include "engine/ui/LineLayout.h"
#include "programs/Comparison.h"
#include "ui/lists/OptimizedScrollRect.h"
#include "ui/pools/ObjectPoolManager.h"

namespace quillow {

// Measures a scrolling list of 10000 rows against one of 20 that is otherwise the same. AddList
// builds and fills both beforehand and leaves them inactive; each closure then wakes its own list,
// scrolls it for 60 frames and puts it to sleep, so that the two don't run together. Cells come
// from the object pool and go back there, so Make adds the pool first.
class ListComparison {
public:
    static Comparison Make()
    {
        Node::Root().AddChild("Pools").Add<ObjectPoolManager>();
        Node& canvas = Node::Root().AddChild("Canvas");
        canvas.Add<UiCanvas>();
        const auto scroll = [&canvas](int count) {
            OptimizedScrollRect& list = AddList(canvas, count);
            return [&list] {
                list.GetNode().SetActive(true);
                for (int frame = 0; frame < 60; ++frame) {
                    // Half the frames go one way and half go back, so that repeated rounds don't
                    // drift ever further through the list.
                    list.velocity = {0, frame < 30 ? 1500.0f : -1500.0f};
                    GameLoop::Step();
                }
                list.GetNode().SetActive(false);
            };
        };
        return {scroll(10000), scroll(20)};
    }

private:
    static OptimizedScrollRect& AddList(Node& canvas, int count)
    {
        Node& node = canvas.AddChild("List");
        node.SetActive(false);
        node.AddRect().SetSize({900, 1300});
        auto& list = node.Add<OptimizedScrollRect>();
        list.horizontal = false;
        list.content = &node.AddChild("Content");
        list.content->AddRect().SetAnchors({0.5f, 1}, {0.5f, 1});
        list.content->Rect()->SetPivot({0.5f, 1});
        list.content->Add<LineLayout>().axis = Axis::Vertical;
        list.content->Add<ContentFitter>().height = Fit::Preferred;
        // This button is needed only until it is registered; the cells are asked for later under
        // the same name.
        Node& button = Resources::Instantiate("GreenButton", node);
        ObjectPoolManager::Instance().RegisterPool("GreenButton", button);
        button.DestroyNow();
        list.onInstantiate = [](int) { return ObjectPoolManager::Instance().GetObject("GreenButton"); };
        list.onRelease = [](Node& cell) { ObjectPoolManager::Instance().ReturnObject(&cell); };
        list.totalCount = count;
        node.SetActive(true);
        list.RefillCells();
        node.SetActive(false);
        return list;
    }
};

}  // namespace quillow
