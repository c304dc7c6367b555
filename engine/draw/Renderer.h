// Hands the whole scene to the canvas as the main camera shows it, from back to front.
#pragma once

namespace quillow {

class Canvas;

class Renderer {
public:
    static void DrawScene(Canvas& canvas);
};

}  // namespace quillow
