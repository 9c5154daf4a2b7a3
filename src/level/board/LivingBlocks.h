// All blocks of one class that are on the board, whoever made them, and news when one is hurt.
//
//   LivingBlocks<PlagueBlock> ink_;
//   ink_.follow(this);                               in GridBuilderExtension::build, before there are blocks
//   ink_.hurt.add({this, &InGamePlagueController::spare});
#pragma once

#include "core/registry/SceneComponentProvider.h"
#include "level/board/BlockFactoryController.h"
#include "level/board/CellPosition.h"

namespace game {

template<class T> class LivingBlocks {
public:
    Event<Ref<Block>> hurt; // hit or destroyed, silently too

    // `owner`: which it is a part of. `isOne`: only some of the class.
    void follow(Scriptlet* owner, bool (*isOne)(const Block&) = nullptr) {
        S::di<BlockFactoryController>()->onCreateBlockEvent.add(
            {owner, [this, owner, isOne](const Ref<Block>& block) {
                 if (!block.as<T>() || (isOne && !isOne(*block))) return;
                 blocks_.push_back(block.as<T>());
                 block->damageTypeEventHandler.add(
                     {owner, [this](const Ref<Block>& one, DamageType) { hurt.raise(one); }});
                 block->destroyEventHandler.add({owner, [this](const Ref<Block>& gone, bool) {
                                                     std::erase(blocks_, LifeRef<T>(gone.as<T>()));
                                                     hurt.raise(gone);
                                                 }});
             }});
    }
    // In the sector that is played, in the order in which they came.
    std::vector<LifeRef<T>> here() const {
        auto found = blocks_;
        std::erase_if(found,
                      [](auto& one) { return !one->cellPosition || !one->cellPosition->isInActiveSector(); });
        return found;
    }

private:
    std::vector<LifeRef<T>> blocks_;
};

}
