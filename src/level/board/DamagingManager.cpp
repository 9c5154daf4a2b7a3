/*
 * Plays a damage pass as a coroutine. It locks all positions up front, then takes them from the
 * back, hitting each one and the blocks beside it. Every lock moves from the waiting list into one
 * of two groups, by whether the block was a target, and the groups decide how long the positions
 * stay locked after the last hit. A pass can pause after each hit or run through all of them at
 * once.
 */
#include "level/board/DamagingManager.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/InGameGrid.h"
#include "level/params/CellPositionDamagingControllerParams.h"

namespace game {

DESCRIBE(DamagingManager) { d.base<Scriptlet>(); }

void DamagingManager::Locks::add(Lock lock, const LifeRef<Block>& block) {
    (block && block->isTarget() ? targets : others).push_back(std::move(lock));
}

Steplet DamagingManager::damageCellPositionsSteplet(CellPositions cellPositions, DamageType damageSourceType,
                                                    DamageOptions options) {
    auto params = CellPositionDamagingControllerParams::instance();
    // lockAll skips nulls, so they must go first: the loop below relies on waiting and
    // cellPositions having the same length and order.
    std::erase(cellPositions, nullptr);
    auto waiting = lockAll(cellPositions);
    Locks locks;
    onBeforeDamage.raise(cellPositions, damageSourceType);
    // Decided once before the first hit, so what the pass itself changes has no influence on it.
    bool makeCarpet =
        options.makeCarpet
            ? *options.makeCarpet
            : std::ranges::any_of(cellPositions, [](auto& one) { return one->canUseCarpetFrom(); });

    for (; !cellPositions.empty(); cellPositions.pop_back(), waiting.pop_back()) {
        CellPosition& position = *cellPositions.back();
        if (!checkCellPosition(position)) {
            // A position that can't be hit still stays locked until the pass lets go of the
            // others.
            locks.others.push_back(std::move(waiting.back()));
            continue;
        }
        auto block = position.block();
        // Sorted before the hit, while the block is still there to say whether it is a target.
        locks.add(std::move(waiting.back()), block);
        int linkBit = LinkBit::everybody;
        double delay = params->delayBetweenDamage;
        bool isNearBurst = true;
        if (block) {
            block->onFocusIn();
            if (damageSourceType == DamageType::Elements && block->view &&
                block->blockModel->isBasicColored())
                block->view->useExplosionsOnDeath = false;
            if (block->isDamageSubCellsFirst) {
                auto others = block->getDmgCellPositions(position, damageSourceType);
                for (size_t i = others.size(); i-- > 0;)
                    others[i]->damage(damageSourceType, makeCarpet, options.isSilent);
            }
        }
        if (block) { // its sub-cells may have taken it along
            block->onFocusOut();
            // Read before the hit, which may end the block. A slot without a block keeps the
            // defaults: everybody as its link bit, and its neighbours are hit too.
            linkBit = block->linkBit();
            delay += block->delayAfterDamage;
            isNearBurst = block->allowDamageOnNearBurst;
        }
        position.damage(damageSourceType, makeCarpet, options.isSilent);
        if (isNearBurst) damageNeighbours(position, linkBit, damageSourceType, options.isSilent, locks);
        if (!options.withBlockDelay) continue;
        // The session is told of the same time that the pass then waits: a base delay of 0.1 and a
        // block's own 0.2 make 0.3 seconds.
        if (auto session = S::di<AbstractInGameCycleController>()) session->confirmActivityFor(delay);
        co_yield Seconds{delay};
    }

    // Ending the coroutine destroys its locals, and with them the locks that are still held.
    if (!options.fullDelay) co_return;
    // Without targets the pass itself waits, holding the other locks. With targets it ends at
    // once, which frees the others, while a separate steplet keeps the targets locked.
    if (locks.targets.empty())
        co_yield Seconds{params->delayAfterDamage};
    else
        startSteplet(targetDamage(std::move(locks.targets)));
}

int DamagingManager::colourBeside(const CellPositions& positions, DamageType type,
                                  const std::function<bool(const CellPosition&)>& isBeside) {
    // Types work as bits here; anything but a match or a combo has no colour to give.
    if (!(type & (DamageType::Match3 | DamageType::Combo))) return 0;
    for (auto& position : positions) {
        auto& block = position->block();
        if (block && isBeside(*position) && (type != DamageType::Combo || block->isLinkbitComboDamage))
            return block->linkBit();
    }
    return 0;
}

// The unnamed parameter lives in the coroutine's frame, so the locks last exactly as long as the
// wait.
Steplet DamagingManager::targetDamage(std::vector<Lock>) {
    co_yield Seconds{CellPositionDamagingControllerParams::instance()->delayAfterTargetDamage};
}

bool DamagingManager::checkCellPosition(const CellPosition& position) const {
    if (!position.isInActiveSector())
        DebugConsole::log("Cant add CellPosition from inactive sector", LogType::Error);
    return position.isInActiveSector() && !position.isDamageForbidden && position.hasCell();
}

void DamagingManager::damageNeighbours(const CellPosition& position, int linkBit, DamageType type,
                                       bool isSilent, Locks& locks) {
    for (auto& neighbour :
         InGameGrid::live()->currentSector().getOrthogonalNeighbourCellPositions(position)) {
        auto block = neighbour->block();
        if (!block || !block->isDamageOnNearBurst(type, linkBit)) continue;
        locks.add(neighbour->lock(), block); // so that it isn't hit twice
        // Neighbours never spread carpet, whatever the pass does, and their own neighbours aren't
        // hit in turn.
        neighbour->damage(type, false, isSilent);
    }
}

}
