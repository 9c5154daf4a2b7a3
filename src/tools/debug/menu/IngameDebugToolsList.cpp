/*
 * Collects a lock on swaps and one on boosts when the menu is shown, as far as their owners exist.
 * They hold while they stay in the list, so clearing it gives both back.
 */
#include "tools/debug/menu/IngameDebugToolsList.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/boosts/BoostSwitcher.h"
#include "level/session/FMInGameCycleController.h"

namespace game {

DESCRIBE(IngameDebugToolsList) { d.base<DebugToolsList>(); }

void IngameDebugToolsList::showMenu() {
    DebugToolsList::showMenu();
    if (auto level = S::di<FMInGameCycleController>())
        locks_.push_back(level->gridInputController()->lockSwaps());
    if (auto boosts = S::di<BoostSwitcher>()) locks_.push_back(boosts->lockBoosts());
}

void IngameDebugToolsList::close() {
    DebugToolsList::close();
    locks_.clear();
}

}
