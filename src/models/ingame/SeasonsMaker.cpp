/*
 * Turns season files and the level files beside them into catalogue rows, and puts on each file
 * what is wrong with it. The constructor does all the work in a fixed order: the seasons are read
 * first, then each level file is matched to a season or treated as a board for some players, and
 * last the rows of the seasons are written from those matches. The map of seasons and the pointer
 * to the main one are shared by these steps. A problem is noted on its file and doesn't stop the
 * rest.
 */
#include "models/ingame/SeasonsMaker.h"

#include "core/util/StringTools.h"
#include "engine/base/Text.h"
#include "models/ingame/InGameModelJsonStrategy.h"
#include "models/ingame/LevelImporter.h"
#include "models/ingame/LevelPage.h"
#include "models/ingame/LevelText.h"
#include "models/ingame/LobbyData.h"

#include <filesystem>

namespace game {

std::string SeasonsMaker::folderOf(const std::string& path) {
    auto folders = Text::split(path, "/");
    return folders.size() > 2 ? folders[folders.size() - 2] : "";
}

// When the text has several lines of this name, the first one counts.
std::string SeasonsMaker::lineOf(const std::string& text, const std::string& name) {
    auto values = LevelPage(text).values(name);
    return values.empty() ? "" : values[0];
}

// Writes two rows with the same id and name: one says who gets the board on which level and holds
// the lobby data, the other holds the board itself. ShippedBoards::read finds the second by its
// name, so the name must stay in the form that its callers ask for.
void SeasonsMaker::addBoard(const Selector& selector, InGameModel& board, Rows& rows) {
    LobbyData lobby;
    lobby.update(board);
    rows.push_back({"adaptivity_lvls", "level_adaptations",
                    Data::Map{{"id", selector.id},
                              {"name", selector.name},
                              {"condition", selector.condition},
                              {"level_id", selector.levelId},
                              {"lobby_data", lobby.toJson().toString()}}});
    rows.push_back({"adaptivity_lvls", "inGameModels",
                    Data::Map{{"id", selector.id},
                              {"name", selector.name},
                              {"data", InGameModelJsonStrategy::write(board).toString()},
                              {"seasonId", selector.seasonId}}});
}

void SeasonsMaker::make(const std::vector<File*>& files, engine::Importer::Result& first) {
    SeasonsMaker maker(files, first);
}

SeasonsMaker::SeasonsMaker(const std::vector<File*>& files, engine::Importer::Result& first) : first_(first) {
    readSeasons(files);
    for (File* file : files)
        if (LevelImporter::numberOf(file->path)) addLevel(*file);
    for (auto& [name, season] : seasons_) addRows(season);
}

void SeasonsMaker::readSeasons(const std::vector<File*>& files) {
    std::set<int> ids, episodeIds;
    for (File* file : files) {
        if (!file->path.ends_with(LevelImporter::seasonEnding)) continue;
        std::string name = std::filesystem::path(file->path).stem().string();
        std::vector<SeasonText::Problem> told; // when the file was read
        // Map entries keep their address when others are added, so main_ may point into the map
        // while the loop goes on.
        Season& season = seasons_[name] = {name, file, SeasonText::read(file->text, told), {}};
        auto refuse = [&](int line, const std::string& text) { file->result.errors.push_back({line, text}); };
        if (season.text.isMain && main_) refuse(0, main_->name + " is the main season, too");
        if (season.text.isMain) main_ = &season;
        // Ids are compared across all files. A season or episode that is refused for its id still
        // stays in the map, so its levels can be matched and checked as well.
        if (!ids.insert(season.text.id).second) refuse(0, "another season has this id");
        for (auto& episode : season.text.episodes)
            if (!episodeIds.insert(episode.id).second) refuse(episode.line, "another episode has this id");
    }
}

// The path must have a level number, which the constructor has checked. No folder means the main
// season, a season's name means that season, and any other folder goes to addOtherBoard.
void SeasonsMaker::addLevel(File& file) {
    std::string folder = folderOf(file.path);
    int number = *LevelImporter::numberOf(file.path);
    auto named = seasons_.find(folder);
    Season* season = folder.empty() ? main_ : named == seasons_.end() ? nullptr : &named->second;
    if (!season && !folder.empty()) return addOtherBoard(file, folder);
    // Only files within an episode's range are kept here; addLevelRows later looks up each number
    // of the range and reports those without a file.
    if (season && season->text.episodeOf(number))
        season->levels[number] = &file;
    else
        file.result.errors.push_back({0, "no episode of a season has this level"});
}

void SeasonsMaker::addOtherBoard(File& file, const std::string& folder) {
    int number = *LevelImporter::numberOf(file.path);
    // A board for some players replaces an existing level, so its number must be in the main
    // season. Without a main season this can't be checked.
    if (main_ && !main_->text.episodeOf(number))
        file.result.errors.push_back({0, "there is no level " + std::to_string(number)});
    if (folder == LevelImporter::nightFolder) return; // it has its rows
    std::string condition = lineOf(file.text, "for");
    if (condition.empty())
        return file.result.errors.push_back(
            {0, "wanted a line \"for: attempted_3_times\", or a season " + folder});
    std::vector<LevelText::Problem> told;
    std::string name = folder + "/" + std::to_string(number);
    // The level id is the main season's number, not an id of the board's own: "hard/12.level" with
    // a line "for: attempted_3_times" becomes the selector "hard/12" for level 12. The rows go
    // into first_, ahead of those that hold for everybody. A text that can't be read as a board
    // adds no rows.
    if (auto board = LevelText::read(file.text, told))
        addBoard({StringTools::idOf(name), name, condition, number, main_ ? main_->text.id : 1}, *board,
                 first_.rows);
}

// Links the episodes into a chain by their predecessors, leaving out the empty ones. With episodes
// 1 (levels 1-15), 2 (none) and 3 (16-30), episode 1 gets -1 as its predecessor, episode 3 gets 1,
// and the season starts at episode 1. A season without any levels starts at -1.
void SeasonsMaker::addRows(Season& season) {
    auto& rows = season.file->result.rows;
    int first = -1, before = -1;
    for (auto& episode : season.text.episodes) {
        if (episode.isEmpty()) continue;
        if (first < 0) first = episode.id;
        rows.push_back({"gems", "episodes",
                        Data::Map{{"id", episode.id},
                                  {"name", episode.name},
                                  {"season_id", season.text.id},
                                  {"prev_episode_id", before},
                                  {"product_id", 1},
                                  {"stars", 0}}});
        before = episode.id;
        addLevelRows(season, episode);
    }
    rows.push_back({"gems", "seasons",
                    Data::Map{{"id", season.text.id},
                              {"name", season.name},
                              {"main", int(season.text.isMain)},
                              {"active", int(season.text.isActive)},
                              {"episode_id", first}}});
}

// Those of the main season are called by their numbers, "7", and others "sea_episode1_7".
void SeasonsMaker::addLevelRows(Season& season, const SeasonText::Episode& episode) {
    // Compares addresses, not the isMain flag, so that just one season counts as the main one even
    // when several files claim to be it.
    bool isMain = &season == main_;
    int before = -1;
    // The number must lie in an episode, as its name is used without a check for null. The range
    // of the loop and the test before it see to that.
    auto nameOf = [&](int number) {
        return isMain ? std::to_string(number)
                      : season.text.episodeOf(number)->name + "_" + std::to_string(number);
    };
    auto idOf = [&](int number) { return isMain ? number : StringTools::idOf(nameOf(number)); };
    // The chain of levels runs on across episodes: when episode 2 starts at 16 and episode 1 ends
    // at 15, level 16 follows 15. Only a level with none before it in the season gets -1.
    if (season.text.episodeOf(episode.first - 1)) before = idOf(episode.first - 1);
    // The step takes the id of the number just handled and then counts on. It also runs after a
    // `continue`, so with 17 missing from 16-18, level 18 still names 17 as its predecessor.
    for (int number = episode.first; number <= episode.last; before = idOf(number++)) {
        auto level = season.levels.find(number);
        if (level == season.levels.end()) {
            season.file->result.errors.push_back(
                {episode.line, "there is no level " + std::to_string(number)});
            continue;
        }
        File& file = *level->second;
        file.result.rows.push_back({"gems", "levels",
                                    Data::Map{{"id", idOf(number)},
                                              {"name", nameOf(number)},
                                              {"title", lineOf(file.text, "name")},
                                              {"episode_id", episode.id},
                                              {"prev_level_id", before}}});
        std::vector<LevelText::Problem> told;
        // Levels of the main season get no board rows here. Those of other seasons get a selector
        // for everybody, under the same id as the level.
        if (auto board = isMain ? nullptr : LevelText::read(file.text, told))
            addBoard({idOf(number), nameOf(number), LevelImporter::everybody, idOf(number), season.text.id},
                     *board, file.result.rows);
    }
}

}
