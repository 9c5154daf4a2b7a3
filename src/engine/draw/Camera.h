// Shows the layers of its mask on a part of the screen.
//
// Cameras are drawn in the order of their depth, then of their age. It looks along its node's z axis; the node's
// scale doesn't count. All conversions are exact in the call that changed the camera. Screen points are pixels,
// viewport points run from 0 to 1 over the camera's part of the screen, both from the lower left; their z is the
// distance from the camera along its view.
#pragma once

#include "engine/base/Colour.h"
#include "engine/base/Rect.h"
#include "engine/draw/Ray.h"
#include "engine/scene/Scriptlet.h"

namespace engine {

class Camera : public Scriptlet {
public:
    unsigned mask = ~0u;       // bits of render layers
    Rect viewport{0, 0, 1, 1}; // part of the screen
    bool orthographic = true;
    float size = 5;                // orthographic: half the height, in world units
    float fieldOfView = 60;        // otherwise: degrees from the lower to the upper edge
    float near = 0.3f, far = 1000; // distances between which things are seen
    float depth = 0;
    Colour background{0, 0, 0, 0}; // invisible: the picture of the cameras below stays

    static Ref<Camera> main(); // the first enabled one tagged "MainCamera"; looked up anew each time
    static std::vector<Ref<Camera>> all(); // the enabled ones

    bool sees(int layer) const { return layer >= 0 && layer < 32 && mask >> layer & 1; }
    Rect pixelRect() const; // of the viewport

    Vec3 worldToScreen(Vec3 point) const;
    Vec3 screenToWorld(Vec3 point) const;
    Vec3 worldToViewport(Vec3 point) const;
    Vec3 viewportToWorld(Vec3 point) const;
    Ray ray(Vec2 screenPoint) const;

    void onCreate() override;
    void onEnable() override;
    void onDisable() override;
    static void describe(Describe<Camera>&);

private:
    std::vector<std::string> layers() const;
    void setLayers(std::vector<std::string> layers);

    long age_ = 0;
};

}
