/*
 * Asks for the entity manager anew at each call and goes through it to the player's data or level.
 * A missing manager gives null or 0 instead of a failure.
 */
#include "data/entities/Player.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"

namespace game {

std::shared_ptr<AbstractGEUserDataManager> Player::data() {
    auto manager = D::i<AbstractGEManager>();
    return manager ? manager->getUserDataManager() : nullptr;
}

int Player::level() {
    auto manager = D::i<AbstractGEManager>();
    auto levels = manager ? manager->getLevelManager() : nullptr;
    return levels ? levels->getUserLevel() : 0;
}

}
