/*
 * Turns the many hits of one blast into the loss of one life. The first one sets lockDamage_,
 * which turns away all further damage, and starts feelBlast, which unlocks after lockDamageTime
 * and then takes the life.
 */
#include "level/blocks/obstacles/JellyBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"

namespace game {

DESCRIBE(JellyBlock) {
    d.base<Block>().tag(elementType, "jellyBlock");
    d.field("lockDamageTime", &JellyBlock::lockDamageTime);
}

void JellyBlock::setBlockModel(std::shared_ptr<const BlockModel> model) {
    Block::setBlockModel(std::move(model));
    unShufflable_ = true;
    damageBypass_ = lockDamage_ = false;
}

bool JellyBlock::damage(DamageType type, bool makeCarpet, bool isSilent) {
    if (lockDamage_) return false;
    // Other damage acts at once, and so does a blast when one life is left.
    if (type != DamageType::Elements || lifeCount < 2) return Block::damage(type, makeCarpet, isSilent);
    lockDamage_ = true;
    startSteplet(feelBlast());
    return false;
}

Steplet JellyBlock::feelBlast() {
    if (auto session = S::di<AbstractInGameCycleController>())
        session->confirmActivityFor(lockDamageTime + 0.05);
    co_yield Seconds{lockDamageTime};
    lockDamage_ = false;
    // Calls the base class directly; the override would lock again and start another wait.
    Block::damage(DamageType::Elements);
}

}
