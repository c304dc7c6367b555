// Small questions about objects of the world and what shows them.
#pragma once
#include "engine/scene/Node.h"

namespace quillow::legacy {

Node* FindInChildren(Node& node, const std::string& name);  // Only what is active, the node itself first.
Rectangle GetRenderBound(const Node& node);                 // Of all pictures on it and below, in the world.
Rectangle GetBound(const Node& node);                       // With all touch areas, seen from its place.
void BlockBanner(Node& node);                               // Takes the touches of a band at the bottom of the view.
bool SupportsFastBlur();                                    // Some graphics devices take too long for it.

}  // namespace quillow::legacy
