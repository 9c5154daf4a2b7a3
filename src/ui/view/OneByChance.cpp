/*
 * Leaves one child of its node active, picked by a random number, after `choosing` has been raised
 * with the candidates.
 */
#include "ui/view/OneByChance.h"

#include "engine/base/Random.h"
#include "engine/scene/Scenes.h"

namespace game {

DESCRIBE(OneByChance) { d.base<Scriptlet>(); }

void OneByChance::onCreate() {
    // While scene_ is set, the number drawn earlier is used again.
    if (!scene_) {
        scene_ = Scenes::roots().front();
        choice_ = Random(Random::shared()).value(); // of a copy, so that it changes no game
    }
    std::vector<Ref<SceneNode>> possible(node()->children().begin(), node()->children().end());
    choosing.raise(possible);
    // A choice of 0.7 among four gives 2.8, hence index 2. With no candidates the choice is null,
    // and all children are hidden.
    auto chosen = possible.empty() ? Ref<SceneNode>() : possible[size_t(choice_ * float(possible.size()))];
    for (auto& child : node()->children()) child->setActive(Ref<SceneNode>(child) == chosen);
}

}
