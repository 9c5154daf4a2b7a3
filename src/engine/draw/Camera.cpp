/*
 * Keeps a list of the enabled cameras and converts points between world, screen and viewport.
 * onCreate() numbers a camera, onEnable() files it by that number and onDisable() takes it out, so
 * main() and all() find enabled ones only. Each conversion makes a new View of the camera, and
 * those for the viewport go through pixelRect() and the screen.
 */
#include "engine/draw/Camera.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/device/Screen.h"
#include "engine/draw/View.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneNode.h"

namespace engine {

DESCRIBE(Camera) {
    d.base<Scriptlet>();
    d.field("mask", &Camera::layers, &Camera::setLayers).tag("names", "layers");
    d.field("viewport", &Camera::viewport);
    d.field("orthographic", &Camera::orthographic);
    d.field("size", &Camera::size);
    d.field("fieldOfView", &Camera::fieldOfView);
    d.field("near", &Camera::near);
    d.field("far", &Camera::far);
    d.field("depth", &Camera::depth);
    d.field("background", &Camera::background);
}

// These pointers own nothing; a camera stands here from onEnable() to onDisable().
static std::vector<Camera*> enabled; // by age

void Camera::onCreate() {
    static long cameras = 0;
    age_ = ++cameras;
}

// A camera that is enabled again returns to its old place, not to the end.
void Camera::onEnable() { enabled.insert(std::ranges::upper_bound(enabled, age_, {}, &Camera::age_), this); }

void Camera::onDisable() { std::erase(enabled, this); }

Ref<Camera> Camera::main() {
    auto found =
        std::ranges::find_if(enabled, [](Camera* camera) { return camera->node()->tag == "MainCamera"; });
    return found == enabled.end() ? nullptr : *found;
}

std::vector<Ref<Camera>> Camera::all() {
    std::vector<Ref<Camera>> cameras(enabled.begin(), enabled.end());
    // The sort must be stable to keep the age order among equals: ages 1, 2, 3 with depths 0, -1,
    // 0 come out as 2, 1, 3.
    std::ranges::stable_sort(cameras, {}, [](auto& camera) { return camera->depth; });
    return cameras;
}

// In data the mask is a list of layers. Those without a name are written as numbers.
std::vector<std::string> Camera::layers() const {
    std::vector<std::string> names;
    for (int layer = 0; layer < 32; layer++) {
        if (!sees(layer)) continue;
        std::string name = Layers::name(layer);
        names.push_back(name.empty() ? std::to_string(layer) : name);
    }
    return names;
}

void Camera::setLayers(std::vector<std::string> names) {
    mask = 0;
    for (const std::string& name : names) {
        int layer = Layers::find(name);
        // Names go first, so "7" means layer 7 only if no layer bears that name. Text that is
        // neither becomes -1 and ends in the warning.
        if (layer < 0) layer = Text::parse<int>(name).value_or(-1);
        if (layer >= 0 && layer < 32)
            mask |= 1u << layer;
        else
            Log::warning("there is no layer " + name);
    }
}

Rect Camera::pixelRect() const {
    Vec2 screen = Screen::size();
    // A viewport of {0.5, 0, 0.5, 1} on a screen of 800 by 600 gives {400, 0, 400, 600}.
    return {viewport.min() * screen, viewport.size() * screen};
}

Vec3 Camera::worldToScreen(Vec3 point) const { return View(*this).toScreen(point); }
Vec3 Camera::screenToWorld(Vec3 point) const { return View(*this).toWorld(point); }

Vec3 Camera::worldToViewport(Vec3 point) const {
    Rect area = pixelRect();
    Vec3 screen = worldToScreen(point);
    return {(screen.x - area.x) / area.width, (screen.y - area.y) / area.height, screen.z};
}

Vec3 Camera::viewportToWorld(Vec3 point) const {
    Rect area = pixelRect();
    return screenToWorld(Vec3(area.min() + point.xy() * area.size(), point.z));
}

Ray Camera::ray(Vec2 screenPoint) const {
    View view(*this);
    // The ray starts at the near distance. A second point one unit deeper under the same pixel
    // gives its direction, with or without perspective.
    Vec3 start = view.toWorld(Vec3(screenPoint, near));
    return {start, (view.toWorld(Vec3(screenPoint, near + 1)) - start).normalised()};
}

}
