/*
 * Lights a thing by lending one shared material to those of its renderers that have none.
 * onLateFrame() blends its colour with the scene's ambient one; fade() merely turns the direction,
 * and putOut() takes the material back once the share is 0.
 */
#include "lobby/select/LookLight.h"

#include "engine/draw/Renderer.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(LookLight) { d.base<Scriptlet>(); }

// The former thing is put out before thing_ changes, since putOut() works on thing_.
void LookLight::shineOn(Ref<SceneNode> thing) {
    if (thing_ && thing_ != thing) putOut();
    thing_ = std::move(thing);
    if (!light_) light_ = new Material;
    isShining_ = true;
}

void LookLight::fade() { isShining_ = false; }

// Each look that is tried brings pictures of its own.
void LookLight::onLateFrame() {
    constexpr float seconds = 0.4f;
    if (!thing_) return;
    // Unscaled time: a frame of 0.1 seconds changes the share by 0.25.
    share_ =
        std::clamp(share_ + (isShining_ ? 1.f : -1.f) * float(Time::unscaledDelta()) / seconds, 0.f, 1.f);
    if (!isShining_ && share_ == 0) return putOut();
    light_->colour = lerp(Scenes::ambient, Colour(), share_).withAlpha(1);
    for (auto& renderer : thing_->allInChildren<Renderer>(Inactive::Include))
        if (!renderer->sharedMaterial()) renderer->materials = {light_};
}

void LookLight::putOut() {
    for (auto& renderer : thing_->allInChildren<Renderer>(Inactive::Include))
        if (renderer->sharedMaterial() == light_) renderer->materials.clear();
    thing_ = nullptr;
    share_ = 0;
}

}
