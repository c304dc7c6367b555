#pragma once
#include <string>

#include "engine/draw/MeshRenderer.h"

namespace quillow::legacy {

// A dark plane over the whole view with a hole of some shape: "Spotlight" (a circle), "StarSpotlight",
// "HexagonSpotlight" or "Custom" (the template "transition/spotImg"). Any other name keeps the last one.
class GUISceneSpotlight {
public:
    static void Show(float seconds, const std::string& mode = {});  // The hole closes.
    static void Hide(float seconds, const std::string& mode = {});  // It opens, and the plane goes.

    // Fans around the centre, 1 from it to the tips, clockwise from the top.
    static Mesh GetCircleMesh();
    static Mesh GetHexagonMesh();
    static Mesh GetStarMesh();
};

}  // namespace quillow::legacy
