/*
 * Darkens the view with a plane that is drawn only outside a mask shape, and scales this shape to
 * close or open the hole. Both calls first build or refit the objects, then choose the shape, then
 * start the scaling. The nodes and the full scale are shared by the whole file, so a shape once
 * chosen stays for later calls.
 */
#include "legacy/GUISceneSpotlight.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Mask.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Resources.h"
#include "foundation/Debugger.h"

namespace quillow::legacy {
namespace {

constexpr const char* customSpot = "transition/spotImg";
constexpr int aboveAll = 30000;  // Sorting order.
constexpr Color dark{0, 0, 0, 1};

Handle<Node> spotlight, spot;
float amount = 0;  // The scale at which the hole holds the whole view.

void PrepareSpotlight()
{
    if (!spotlight) {
        Node& node = Node::Root().AddChild("spotlightTransition");
        node.sortingOrder = aboveAll;
        node.Add<Mask>();
        spot = node.AddChild("spot");
        spot->SetLocalScale({0, 0, 1});
        spot->Add<MeshRenderer>().maskUse = MaskUse::Shape;
        auto& plane = node.AddChild("plane").Add<MeshRenderer>();
        plane.mesh.AddQuad({{{-0.5f, -0.5f}, {-0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, -0.5f}}});
        plane.maskUse = MaskUse::Outside;
        plane.color = dark;
        spotlight = node;
    }
    const Vector2 view = Camera::ViewSize(), center = Camera::View().Center();
    spotlight->SetPosition({center.x, center.y});
    spotlight->FindNode("plane")->SetLocalScale({view.x, view.y, 1});
    // A view of 3 by 4 gives 10. Its corners lie 2.5 from the centre, while a circle of radius 1
    // then reaches 10 and the star's inner corners 5, so no dark edge is left.
    amount = 2 * Length(view);
}

void UseCustomSpot()
{
    const bool isThere = Resources::HasTemplate(customSpot);
    Debugger::Assert(isThere, std::string("Not Find Resource \"") + customSpot + "\"");
    // The name marks the custom spot as already in place, so asking for it again doesn't build it
    // anew. If the template is missing, the present shape stays.
    if (!isThere || spot->name == customSpot) return;
    spot->DestroyNow();
    spot = Resources::Instantiate(customSpot, *spotlight.Get());
    spot->name = customSpot;
    spot->SetLocalScale({0, 0, 1});
}

void SetMode(const std::string& mode)
{
    if (mode == "Custom") return UseCustomSpot();
    auto* shape = spot->Find<MeshRenderer>();
    if (!shape) return;  // The custom one stays.
    if (mode == "StarSpotlight") shape->mesh = GUISceneSpotlight::GetStarMesh();
    if (mode == "Spotlight") shape->mesh = GUISceneSpotlight::GetCircleMesh();
    if (mode == "HexagonSpotlight") {
        shape->mesh = GUISceneSpotlight::GetHexagonMesh();
        // The first tip of a fan points straight up. Turning by half of the 60 degrees between two
        // tips gives the hexagon a level side at the top.
        spot->SetLocalRotation({0, 0, 30});
    }
}

// Every second tip is that far from the centre.
Mesh MakeFan(int tips, float evenRadius)
{
    Mesh mesh;
    mesh.vertices.push_back({});
    for (int i = 0; i < tips; ++i) {
        const float angle = float(i) * 360 / float(tips) * radiansPerDegree;
        mesh.vertices.push_back(Vector2{std::sin(angle), std::cos(angle)} * (i % 2 ? evenRadius : 1));
        // Corner 0 is the centre, so tip i is corner i + 1. The remainder closes the fan: with 6
        // tips the last triangle is 0, 6, 1.
        for (const int corner : {0, i + 1, (i + 1) % tips + 1}) mesh.triangles.push_back(corner);
    }
    return mesh;
}

}  // namespace

void GUISceneSpotlight::Show(float seconds, const std::string& mode)
{
    PrepareSpotlight();
    spotlight->SetActive(true);
    SetMode(mode);
    // From turns the motion round: it starts at the full scale and ends at the scale the spot has
    // now. That is why a new spot, and one whose Hide has finished, is left at 0.
    ScaleTo(*spot.Get(), Vector2{amount, amount}, seconds).From();
}

void GUISceneSpotlight::Hide(float seconds, const std::string& mode)
{
    PrepareSpotlight();
    SetMode(mode);
    ScaleTo(*spot.Get(), Vector2{amount, amount}, seconds).SetEase(Ease::InQuad).OnComplete([] {
        // The plane goes first, so that the hole isn't seen to shut when its scale drops back to
        // 0.
        spotlight->SetActive(false);
        spot->SetLocalScale({0, 0, 1});
    });
}

Mesh GUISceneSpotlight::GetCircleMesh()
{
    return MakeFan(30, 1);
}

Mesh GUISceneSpotlight::GetHexagonMesh()
{
    return MakeFan(6, 1);
}

Mesh GUISceneSpotlight::GetStarMesh()
{
    // The radius alternates between 1 and 0.5, so ten tips make five points, 72 degrees apart.
    return MakeFan(10, 0.5f);
}

}  // namespace quillow::legacy
