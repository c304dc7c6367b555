// The scene that everything belongs to: a template below the root. Pages, popups and overlays live inside one.
#pragma once
#include <string>
#include <vector>

#include "engine/scene/Routine.h"

namespace quillow {

class Node;

// Hears how far a change of scene is.
class IChangeScene {
public:
    virtual ~IChangeScene() = default;
    virtual void OnChangeSceneUpdate(float progress) = 0;  // 0 to 1, once a frame.
    virtual void OnChangeSceneComplete() = 0;
};

// Reads a scene beforehand, a piece with every step, while another one is shown.
class SceneLoading {
public:
    explicit SceneLoading(const std::string& sceneName);

    void Step();
    // 1 only when all is ready: the pictures count as one more piece.
    float Progress() const { return float(next + arePicturesReady) / float(pieces.size() + 1); }

private:
    std::vector<std::string> pieces;  // Templates.
    size_t next = 0;
    bool arePicturesReady = false;
};

class EngineSceneManager {
public:
    static Node& Open(const std::string& sceneName);  // At once, beside what there is. It becomes the active one.

    // The old scene stays until the bar is full: two seconds at least, and until the new one is read.
    // The listener has to live until the end.
    static Task<> Change(std::string sceneName, IChangeScene* changeScene);
};

}  // namespace quillow
