/*
 * Opens scenes from templates and changes between them while a listener shows the progress. Change
 * steps a SceneLoading once a frame, destroys the old scene when the progress reaches 1, opens the
 * new one and reports completion two frames later.
 */
#include "ui/EngineSceneManager.h"

#include "engine/data/Log.h"
#include "engine/draw/PictureReader.h"
#include "engine/draw/Sprites.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "ui/pools/ObjectPoolManager.h"

namespace quillow {
namespace {

constexpr float progressPerSecond = 0.5f;

Handle<Node> activeScene;

}  // namespace

// What the scene's pools keep ready comes before the scene itself.
SceneLoading::SceneLoading(const std::string& sceneName)
{
    for (const auto& preset : ObjectPoolingPresets::Instance().presets)
        pieces.push_back(preset.templateName.empty() ? preset.name : preset.templateName);
    pieces.push_back(sceneName);
    Sprites::ReadForPlay();
}

void SceneLoading::Step()
{
    if (next < pieces.size()) Resources::GetTemplate(pieces[next++]);
    // With four templates the progress stops at 4 / 5 until the pictures are read too.
    arePicturesReady = next == pieces.size() && PictureReader::IsIdle();
}

Node& EngineSceneManager::Open(const std::string& sceneName)
{
    Node& scene = Resources::Instantiate(sceneName, Node::Root());
    activeScene = scene;
    return scene;
}

Task<> EngineSceneManager::Change(std::string sceneName, IChangeScene* changeScene)
{
    // Ends here without a word to the listener; the old scene stays.
    if (!Resources::HasTemplate(sceneName)) co_return LogError("There is no scene of that name: " + sceneName);
    const Handle<Node> oldScene = activeScene;
    const std::string oldName = oldScene ? oldScene->name : "";
    LogInfo("CurrentScene: " + oldName);
    SceneLoading loading(sceneName);
    for (float displayed = 0, timer = 0; displayed < 1;) {
        co_await NextFrame();
        loading.Step();
        timer += GameLoop::DeltaTime();
        // A product, so both must be full: 0.8 read after one second shows 0.8 * 0.5 = 0.4.
        displayed = loading.Progress() * std::min(timer * progressPerSecond, 1.0f);
        changeScene->OnChangeSceneUpdate(displayed);
    }
    co_await NextFrame();
    LogInfo("CleanUp: " + oldName);
    if (oldScene) oldScene->DestroyNow();  // Pages and overlays of the new one may have the same names.
    Open(sceneName);
    co_await Frames(2);
    changeScene->OnChangeSceneComplete();
}

}  // namespace quillow
