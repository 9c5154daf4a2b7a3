/*
 * Lets one copy of an effect appear at one object of the island after another. run() waits for the
 * field, makes the copy, and then repeats: places() lists the objects that suit at the moment, one
 * is drawn by chance, and the effect stays there for `time` seconds. As the list is made anew in
 * each round, a changed object joins or drops out at the next.
 */
#include "lobby/anim/IsoObjectEffectsRunner.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Random.h"
#include "lobby/objects/IsoFieldController.h"

namespace game {

DESCRIBE(IsoObjectEffectsRunner::EffectsObject) {
    d.field("isoObjectName", &IsoObjectEffectsRunner::EffectsObject::isoObjectName);
    d.field("fields", &IsoObjectEffectsRunner::EffectsObject::fields);
    d.field("effectLocalPosition", &IsoObjectEffectsRunner::EffectsObject::effectLocalPosition);
}
DESCRIBE(IsoObjectEffectsRunner) {
    d.base<Scriptlet>();
    d.field("effect", &IsoObjectEffectsRunner::effect);
    d.field("time", &IsoObjectEffectsRunner::time);
    d.field("effectObjects", &IsoObjectEffectsRunner::effectObjects);
}

std::vector<std::pair<Ref<SceneNode>, Vec2>> IsoObjectEffectsRunner::places() const {
    std::vector<std::pair<Ref<SceneNode>, Vec2>> places;
    auto field = S::di<IsoFieldController>();
    if (!field) return {};
    auto& objects = field->objects();
    for (auto& one : effectObjects) {
        auto found = objects.find(one.isoObjectName);
        auto object = found == objects.end() ? nullptr : found->second.as<AbstractIsoStaticObject>();
        auto* state = object ? object->currentStateSilent() : nullptr;
        // An entry counts only while its object exists, is a static one, has a view in its current
        // state, and that state is named in `fields`.
        if (state && state->view && std::ranges::count(one.fields, state->name))
            places.emplace_back(object->node(), one.effectLocalPosition);
    }
    return places;
}

Steplet IsoObjectEffectsRunner::run() {
    Random chance;
    auto field = S::di<IsoFieldController>();
    while (!field->isInitialized()) co_yield nullptr;
    auto copy = instantiate(effect, node());
    while (true) {
        auto now = places();
        // With no fitting object the copy is hidden, and the search is repeated after a second.
        copy->setActive(!now.empty());
        if (now.empty()) {
            co_yield Seconds{1};
            continue;
        }
        auto& [place, offset] = now[size_t(chance.range(0, int(now.size())))];
        // The copy keeps its own z; only x and y follow the object.
        copy->setPosition(Vec3(place->position().xy() + offset, copy->position().z));
        // The place isn't checked again meanwhile, so the effect stays for the full time even if
        // the object changes its state.
        co_yield Seconds{time};
        copy->setActive(false); // begins anew at the next one
    }
}

}
