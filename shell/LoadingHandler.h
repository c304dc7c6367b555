#pragma once
#include "engine/scene/Component.h"

namespace quillow {

class CanvasGroup;
class Slider;

// The first scene: its bar follows what the start has done so far, then the reading of the scene in which all else
// happens. It fades out above that scene's first page.
class LoadingHandler : public Component {
public:
    static bool IsOver();                        // The first page stands alone.
    static void LogLoadTime(const char* place);  // How long the program has run, before and after the loading.

    void Describe(Fields& fields) override;

private:
    void Started() override;
    Task<> CoMoveProgress();
    Task<> CoLeave();
    static Task<> CoLetPicturesGo();
    void MoveBarTo(float part);
    void SetProgress(float part);

    Slider* progress = nullptr;  // 0 to 100.
    CanvasGroup* canvas = nullptr;
};

}  // namespace quillow
