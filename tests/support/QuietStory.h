// Keeps the island quiet, for tests of other subjects.
#pragma once

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Player.h"

namespace game {

// Nobody begins a conversation: the first one was heard. Nothing before the player's data is there.
inline void hearFirstTalk() {
    auto player = Player::data();
    constexpr int canBeDone = 15;
    if (player && player->isLoaded())
        player->applyUDModifications({UDModification::createUDModification(
            *Type::find("QuestModel"), "pier_plank", "state", {.value = canBeDone})});
}

// The windows of the daily parcel and of the gift for who comes back don't open by themselves, as if the player had seen them
// today.
inline void leaveParcelsAlone() {
    D::i<IPersistentPrefs>()->setInt("DailyBonusPopupShowed", 1);
    auto day = std::chrono::floor<std::chrono::days>(DateTimeProvider::now() - std::chrono::hours(8));
    D::i<IPersistentPrefs>()->setString("DailyBonusPopupShowedDay", toText(DateTime(day), "yyyy-MM-dd"));
    D::i<IPersistentPrefs>()->setInt("levelWonSinceGift", 0);
}

// What changes during a conversation waits for its end. This lets a test change the player's data at once.
void breakOffTalk();

}
