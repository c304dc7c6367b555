#pragma once

namespace quillow::legacy {

// A black veil over everything.
class GUISceneFader {
public:
    static void FadeIn(float seconds);  // The scene comes to light.
    static void FadeOut(float seconds, float alpha);
};

}  // namespace quillow::legacy
