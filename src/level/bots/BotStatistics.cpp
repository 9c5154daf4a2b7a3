/*
 * Writes game records to two files: one grows by short lines, the other is replaced as a whole
 * with full JSON.
 */
#include "level/bots/BotStatistics.h"

#include "core/files/FileUtils.h"

namespace game {

void BotStatistics::add(const std::vector<LevelPassInfo>& passes) {
    std::string lines;
    for (auto& pass : passes) lines += pass.toCsv() + "\n";
    // Opened for appending and flushed at once, so finished games stay on disk if a later one
    // breaks off the run.
    std::ofstream(FileUtils::getSandBoxPathToFile(statisticsName), std::ios::app) << lines << std::flush;
}

void BotStatistics::draw(const std::vector<LevelPassInfo>& passes) {
    JSONClass logs;
    JSONArray broken;
    logs["breakedLevels"] = broken;
    for (auto& pass : passes) {
        std::string title = pass.level ? pass.level->title() : "";
        if (!pass.errorMsg.empty()) broken.add(title);
        // The first game of a title opens its list. Games without a level gather under an empty
        // title.
        if (!logs.containsKey(title)) logs.add(title, JSONArray());
        logs[title].add(pass.toJson());
    }
    FileUtils::writeAllText(FileUtils::getSandBoxPathToFile(logsName), logs.toString());
}

}
