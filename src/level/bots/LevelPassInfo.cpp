/*
 * Turns the record of one game into JSON and back, and into a short line for the table. The JSON
 * can be read in again, while the line holds only four values and no error text.
 */
#include "level/bots/LevelPassInfo.h"

#include "data/entities/AbstractGEModelManager.h"

namespace game {

LevelPassInfo LevelPassInfo::fromJson(const JSONNode& json, const AbstractGEModelManager& levels) {
    // The level is looked up by id alone; its name and title in the JSON are for readers.
    return {.level = levels.getModel<LvlModel>(json["level_id"].asInt()),
            .isWin = json["isWin"].asBool(),
            .scores = float(json["score"].asInt()),
            .errorMsg = json["errorMsg"].value(),
            .progress = json["progress"].asFloat(),
            .resourceSpent = json["usedResource"].asFloat(),
            .resourceTotal = json["resourceTotal"].asInt(),
            .randomChance = json["randomChance"].asFloat(),
            .playerID = json["playerID"].asInt()};
}

JSONClass LevelPassInfo::toJson() const {
    JSONClass json;
    // A record without a level gets id 0 and empty names, so it can still be written.
    json["level_id"] = level ? level->id : 0;
    json["level_name"] = level ? level->name() : "";
    json["level_title"] = level ? level->title() : "";
    json["isWin"] = isWin;
    // Cuts off the fraction: 120.7 is saved as 120, and is read back as that.
    json["score"] = int(scores);
    json["errorMsg"] = errorMsg;
    json["progress"] = progress;
    json["usedResource"] = resourceSpent;
    json["resourceTotal"] = resourceTotal;
    json["randomChance"] = randomChance;
    json["playerID"] = playerID;
    return json;
}

std::string LevelPassInfo::toCsv() const {
    // The order is name, win, progress, share of moves used. Rows are added to an existing file,
    // so a new order would not fit the older ones.
    return Text::format("{0};{1};{2};{3}", level ? level->name() : "", isWin ? "True" : "False", progress,
                        resourceSpent);
}

}
