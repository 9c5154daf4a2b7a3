#include "models/ingame/LevelImporter.h"

#include "models/ingame/InGameModelJsonStrategy.h"
#include "models/ingame/LevelText.h"
#include "models/ingame/LobbyData.h"

namespace game {

DESCRIBE(LevelImporter) { d.base<engine::Importer>(); }

LevelImporter::Result LevelImporter::read(const std::string& path, const std::string& text) {
    Result result;
    auto number = Text::parse<int>(std::filesystem::path(path).stem().string());
    if (!number || *number < 1) {
        result.errors.push_back({0, "a level's file is named by its number"});
        return result;
    }
    std::vector<LevelText::Problem> mistakes, warnings;
    auto level = LevelText::readPlayable(text, mistakes, warnings);
    for (auto& mistake : mistakes) result.errors.push_back({mistake.line, mistake.text});
    for (auto& warning : warnings) result.warnings.push_back({warning.line, warning.text});
    if (!level) return result;

    LobbyData lobby;
    lobby.update(*level);
    std::string name = std::to_string(*number);
    result.rows = {
        {"gems", "levels",
         Data::Map{{"id", *number},
                   {"name", name},
                   {"title", level->name},
                   {"episode_id", 1 + (*number - 1) / levelsInEpisode},
                   {"prev_level_id", *number > 1 ? *number - 1 : -1}}},
        {"adaptivity_lvls", "level_adaptations",
         Data::Map{{"id", *number},
                   {"name", name},
                   {"condition", "focusGroup_28"},
                   {"level_id", *number},
                   {"lobby_data", lobby.toJson().toString()}}},
        {"adaptivity_lvls", "inGameModels",
         Data::Map{{"id", *number},
                   {"name", name},
                   {"data", InGameModelJsonStrategy::write(*level).toString()},
                   {"seasonId", 1}}},
    };
    return result;
}

}
