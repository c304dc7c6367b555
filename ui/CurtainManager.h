#pragma once
#include <vector>

namespace quillow {

class Image;
class Node;

// Whether the background of a popup may fade in. It may not just after another one was taken away: popups that follow
// each other stand before one dark background.
class CurtainManager {
public:
    static bool IsEnabledFade();
    static void SetEnabledFade(bool on);  // Switched off, it comes back after a tenth of a second of game time.

    // Leaves the dark of most popups in the place of one that goes, and lets it fade: the page doesn't flash up between
    // two popups, nor stays hidden after one that has hidden it wholly.
    static void FadeOut(const Node& popup);
    // Its own dark, with all the parts of the popup that are to fade with it; they leave the popup.
    static void FadeOut(const Image& dark, const std::vector<Node*>& parts, const Node& popup);
    static float DarkLeft();    // Its alpha; 0 when none fades.
    static float EndFadeOut();  // The next popup brings its own, and begins with what was left: its alpha.
};

}  // namespace quillow
