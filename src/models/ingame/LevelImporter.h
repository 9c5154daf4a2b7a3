// Brings the levels that people write (LevelText, content/levels/<number>.level) into the shipped databases: the board,
// its selector, and the entry in the catalogue. Those of a bundle become its pack instead: see LevelsPackMaker. Levels with
// mistakes don't ship.
#pragma once

#include "core/game.h"
#include "engine/assets/Importer.h"

namespace game {

class LevelImporter : public engine::Importer {
public:
    static constexpr int levelsInEpisode = 15;
    static constexpr const char *everybody = "focusGroup_28", // who gets the boards
        *wrongName = "a level's file is named by its number";

    static std::optional<int> numberOf(const std::string& path); // none: that is no level's name

    std::vector<std::string> endings() const override;
    Result read(const std::string& path, const std::string& text) override;
    void join(std::vector<File>& files, const Content& content) override;

    static void describe(Describe<LevelImporter>&);
};

}
