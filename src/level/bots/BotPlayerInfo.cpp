/*
 * Draws the habits of a simulated player or restores them from JSON. Both directions must use the
 * same keys, or a resumed run would go on with other chances than it began with.
 */
#include "level/bots/BotPlayerInfo.h"

#include "engine/base/Random.h"

namespace game {

BotPlayerInfo::BotPlayerInfo(int id) : id(id) {
    randomChance = Random::shared().value();
    addMovesChance = Random::shared().value();
}

BotPlayerInfo::BotPlayerInfo(const JSONNode& json)
    : randomChance(json["randomChance"].asFloat()), addMovesChance(json["addMovesChance"].asFloat()),
      id(json["id"].asInt()) {}

JSONClass BotPlayerInfo::toJson() const {
    JSONClass json;
    json["id"] = id;
    json["randomChance"] = randomChance;
    json["addMovesChance"] = addMovesChance;
    return json;
}

}
