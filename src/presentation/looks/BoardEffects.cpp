/*
 * Plays particle effects by name, creating an emitter on first use and reusing it for the same
 * name and sprite.
 */
#include "presentation/looks/BoardEffects.h"

#include "engine/assets/Assets.h"

namespace game {

void BoardEffects::play(const std::string& name, Vec3 place, float size, const Ref<Sprite>& sprite) {
    auto& emitter = emitters_[{name, sprite.get()}];
    if (!emitter) {
        auto blueprint = Assets::load<SceneNode>("effects/" + name);
        // The entry stays null, so the next call tries to load again.
        if (!blueprint) return;
        emitter = instantiate(blueprint, home_)->get<Particles>();
        if (sprite) emitter->sprite = sprite;
    }
    emitter->node()->setPosition(place);
    emitter->node()->setLocalScale({size, size, 1});
    emitter->play();
}

}
