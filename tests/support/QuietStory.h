#pragma once

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"

namespace game {

// Nobody begins a conversation: the first one was heard. Nothing before the player's data is there.
inline void hearFirstTalk() {
    auto manager = D::i<AbstractGEManager>();
    auto player = manager ? manager->getUserDataManager() : nullptr;
    constexpr int canBeDone = 15;
    if (player && player->isLoaded())
        player->applyUDModifications({UDModification::createUDModification(
            *Type::find("QuestModel"), "pier_plank", "state", {.value = canBeDone})});
}

// The window of the daily parcels doesn't open by itself, as if the player had seen it.
inline void leaveParcelsAlone() { D::i<IPersistentPrefs>()->setInt("DailyBonusPopupShowed", 1); }

// What changes during a conversation waits for its end. This lets a test change the player's data at once.
void breakOffTalk();

}
