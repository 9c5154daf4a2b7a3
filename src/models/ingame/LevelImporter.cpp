#include "models/ingame/LevelImporter.h"

#include "core/util/StringTools.h"
#include "models/ingame/InGameModelJsonStrategy.h"
#include "models/ingame/LevelText.h"
#include "models/ingame/LevelsPackMaker.h"
#include "models/ingame/LobbyData.h"

namespace game {

DESCRIBE(LevelImporter) { d.base<engine::Importer>(); }

std::vector<std::string> LevelImporter::endings() const {
    return {".level", LevelsPackMaker::settingsEnding};
}

std::optional<int> LevelImporter::numberOf(const std::string& path) {
    auto number = Text::parse<int>(std::filesystem::path(path).stem().string());
    return number && *number > 0 ? number : std::nullopt;
}

LevelImporter::Result LevelImporter::read(const std::string& path, const std::string& text) {
    Result result;
    if (!LevelsPackMaker::bundleOf(path).empty()) return result; // see join()
    auto number = numberOf(path);
    if (!number) {
        result.errors.push_back({0, wrongName});
        return result;
    }
    std::vector<LevelText::Problem> mistakes, warnings;
    auto level = LevelText::readPlayable(text, mistakes, warnings);
    for (auto& mistake : mistakes) result.errors.push_back({mistake.line, mistake.text});
    for (auto& warning : warnings) result.warnings.push_back({warning.line, warning.text});
    if (!level) return result;

    LobbyData lobby;
    lobby.update(*level);
    bool isNight = std::filesystem::path(path).parent_path().filename() == "night";
    level->nightModeOn = isNight;
    std::string name = isNight ? nightBoardOf(*number) : std::to_string(*number);
    int id = isNight ? StringTools::idOf(name) : *number;
    result.rows = {
        {"adaptivity_lvls", "level_adaptations",
         Data::Map{{"id", id},
                   {"name", name},
                   {"condition", isNight ? winners : everybody},
                   {"level_id", *number},
                   {"lobby_data", lobby.toJson().toString()}}},
        {"adaptivity_lvls", "inGameModels",
         Data::Map{{"id", id},
                   {"name", name},
                   {"data", InGameModelJsonStrategy::write(*level).toString()},
                   {"seasonId", 1}}},
    };
    if (isNight) return result;
    result.rows.push_back({"gems", "levels",
                           Data::Map{{"id", id},
                                     {"name", name},
                                     {"title", level->name},
                                     {"episode_id", 1 + (*number - 1) / levelsInEpisode},
                                     {"prev_level_id", *number > 1 ? *number - 1 : -1}}});
    return result;
}

void LevelImporter::join(std::vector<File>& files, const Content& content) {
    std::map<std::string, std::vector<File*>> packs;
    for (File& file : files)
        if (auto bundle = LevelsPackMaker::bundleOf(file.path); !bundle.empty())
            packs[bundle].push_back(&file);
    for (auto& [bundle, levels] : packs) LevelsPackMaker::make(bundle, levels, content);
}

}
