/*
 * Turns the texts of levels into database rows, and their mistakes into errors at the lines where
 * they stand. read() takes one file at a time and makes the rows of boards that stand in no folder
 * or in the night's. Whatever needs several files together, such as bundles, seasons and boards of
 * other folders, leaves read() without rows and is built in join().
 */
#include "models/ingame/LevelImporter.h"

#include "core/util/StringTools.h"
#include "models/ingame/LevelText.h"
#include "models/ingame/LevelsPackMaker.h"
#include "models/ingame/LobbyData.h"
#include "models/ingame/SeasonsMaker.h"

#include <filesystem>

namespace game {

DESCRIBE(LevelImporter) { d.base<engine::Importer>(); }

std::vector<std::string> LevelImporter::endings() const {
    return {".level", seasonEnding, LevelsPackMaker::settingsEnding};
}

std::vector<LevelImporter::Table> LevelImporter::tables() const {
    return {{"gems", "seasons", "id:int,name,main:int,active:int,episode_id:int"},
            {"gems", "episodes", "id:int,name,season_id:int,prev_episode_id:int,product_id:int,stars:int"}};
}

// "content/levels/12.level" gives 12; "0.level" and a stem that doesn't parse give none.
std::optional<int> LevelImporter::numberOf(const std::string& path) {
    auto number = Text::parse<int>(std::filesystem::path(path).stem().string());
    return number && *number > 0 ? number : std::nullopt;
}

void LevelImporter::addNames(const std::string& text, const InGameModel& board, Result& result) {
    auto lines = Text::split(text, "\n");
    // Counts from 1. When no line starts with the key, this is the number after the last line.
    auto lineOf = [&](std::string_view key) {
        auto line = std::ranges::find_if(lines, [&](auto& one) { return one.starts_with(key); });
        return int(line - lines.begin()) + 1;
    };
    if (!board.name.empty()) result.names.push_back({lineOf("name:"), "texts", board.name, true});
    LobbyData lobby;
    lobby.update(board);
    for (auto& goal : lobby.fullTargets) // told by the first that counts
        result.names.push_back({lineOf("goals:"), "texts", goal[0].targetView, true});
    // Several blocks of the bank can have the same view, and one entry is enough for their
    // picture.
    std::set<std::string> views;
    for (auto& block : board.blockBank) views.insert(block->view);
    for (auto& view : views) result.names.push_back({0, "block pictures", view});
}

LevelImporter::Result LevelImporter::read(const std::string& path, const std::string& text) {
    Result result;
    if (!LevelsPackMaker::bundleOf(path).empty()) return result; // see join()
    if (path.ends_with(seasonEnding)) {
        std::vector<SeasonText::Problem> mistakes;
        SeasonText::read(text, mistakes);
        for (auto& mistake : mistakes) result.errors.push_back({mistake.line, mistake.text});
        return result;
    }
    auto number = numberOf(path);
    if (!number) {
        result.errors.push_back({0, wrongName});
        return result;
    }
    std::vector<LevelText::Problem> mistakes, warnings;
    auto level = LevelText::readPlayable(text, mistakes, warnings);
    for (auto& mistake : mistakes) result.errors.push_back({mistake.line, mistake.text});
    for (auto& warning : warnings) result.warnings.push_back({warning.line, warning.text});
    if (level) addNames(text, *level, result);
    std::string folder = SeasonsMaker::folderOf(path);
    bool isNight = folder == nightFolder;
    // The names and warnings are in the result by now, so boards of other folders have theirs
    // although their rows wait.
    if (!level || (!folder.empty() && !isNight)) return result; // others see join()
    std::string name = isNight ? nightBoardOf(*number) : std::to_string(*number);
    level->nightModeOn = isNight;
    // Level 7 has the board id 7. Its night board stands for the same level, so its id is made
    // from the name "night/7" instead.
    SeasonsMaker::addBoard(
        {isNight ? StringTools::idOf(name) : *number, name, isNight ? winners : everybody, *number, 1},
        *level, result.rows);
    return result;
}

void LevelImporter::join(std::vector<File>& files, const Content& content) {
    std::map<std::string, std::vector<File*>> packs;
    std::vector<File*> own;
    for (File& file : files)
        if (auto bundle = LevelsPackMaker::bundleOf(file.path); !bundle.empty())
            packs[bundle].push_back(&file);
        else
            own.push_back(&file);
    for (auto& [bundle, levels] : packs) LevelsPackMaker::make(bundle, levels, content);
    // These rows belong to no single file, so they go into the first one's result; the list of
    // files must not be empty.
    SeasonsMaker::make(own, files.front().result);
}

}
