// The masks of one frame. Draws their shapes when something needs them, so masks may nest and take turns.
#pragma once
#include <vector>

#include "engine/draw/Canvas.h"

namespace quillow {

class Drawable;
class Node;

class MaskStack {
public:
    static constexpr int none = -1;

    explicit MaskStack(Canvas& canvas) : canvas(canvas) {}

    int Add(const Node& owner, int outerMask);
    void AddShape(int mask, Drawable& shape) { masks[size_t(mask)].shapes.push_back(&shape); }
    int Outer(int mask) const { return mask == none ? none : masks[size_t(mask)].outer; }

    // What is drawn next is seen only inside, or only outside, of that mask.
    void Use(int mask, bool isOutside);

private:
    struct Entry {
        const Node* owner;
        int outer;
        int level;
        std::vector<Drawable*> shapes;
    };
    bool IsDrawn(int mask) const;
    void DrawWithOuter(int mask);

    Canvas& canvas;
    std::vector<Entry> masks;
    int drawn = none;  // The innermost mask whose shapes are marked, with all those around it.
    int used = none;
    bool isUsedOutside = false;
};

}  // namespace quillow
