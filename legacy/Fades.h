// Short motions of one picture or text.
#pragma once
#include "engine/draw/Drawable.h"
#include "engine/motion/Tween.h"

namespace quillow::legacy {

using Callback = std::function<void()>;

// At a constant speed. Below 0 seconds it turns without end.
Tween Round(Node& node, int count, float seconds, bool clockwise);

// From nothing. The object appears as it begins. Without anything to see there is no tween, and nothing happens.
Tween FadeIn(Node& node, float seconds, float targetAlpha, Callback onComplete = {});

// The callback runs once the object is gone: as a whole, or only its picture.
enum class Gone { Object, Picture };
Tween FadeOut(Node& node, float seconds, Gone gone, Callback onComplete = {});

Tween ChangeColor(Node& node, Drawable& picture, Color targetColor, float seconds, Callback onComplete = {});

}  // namespace quillow::legacy
