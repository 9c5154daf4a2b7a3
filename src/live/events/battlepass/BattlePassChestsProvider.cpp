/*
 * Finds out whether a stop has a chest in the given row, and switches that chest on.
 */
#include "live/events/battlepass/BattlePassChestsProvider.h"

namespace game {

DESCRIBE(BattlePassChestsProvider) {
    d.base<Scriptlet>();
    d.field("simpleChests", &BattlePassChestsProvider::simpleChests);
    d.field("goldChests", &BattlePassChestsProvider::goldChests);
    d.field("simpleChestsStages", &BattlePassChestsProvider::simpleChestsStages);
    d.field("goldChestsStages", &BattlePassChestsProvider::goldChestsStages);
}

bool BattlePassChestsProvider::checkChestNecessity(int index, bool isGold) {
    auto& stages = isGold ? goldChestsStages : simpleChestsStages;
    auto& chests = isGold ? goldChests : simpleChests;
    auto stage = std::ranges::find(stages, index);
    if (stage == stages.end() || chests.empty()) return false;
    auto place = size_t(stage - stages.begin());
    // The position in the list of stops picks the chest: stop 15 in the default list is third and
    // takes the third chest, or the first if there are fewer than three.
    chests[place < chests.size() ? place : 0]->setActive(true);
    return true;
}

}
