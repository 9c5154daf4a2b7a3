// Brings the levels that people write (LevelText, content/levels/<number>.level) into the shipped databases: the board,
// its selector, and the entry in the catalogue. A night board (content/levels/night/<number>.level) is one more board of
// the level with that number, for players who have won it. Levels of a bundle become its pack instead: see
// LevelsPackMaker. Those with mistakes don't ship.
#pragma once

#include "core/game.h"
#include "engine/assets/Importer.h"

namespace game {

class LevelImporter : public engine::Importer {
public:
    static constexpr int levelsInEpisode = 15;
    static constexpr const char* everybody = "focusGroup_28"; // who gets the boards
    static constexpr const char* winners = "passed";          // who gets those of the night
    static constexpr const char* wrongName = "a level's file is named by its number";

    static std::optional<int> numberOf(const std::string& path); // none: that is no level's name
    static std::string nightBoardOf(int level) { return "night/" + std::to_string(level); } // "night/7"

    std::vector<std::string> endings() const override;
    Result read(const std::string& path, const std::string& text) override;
    void join(std::vector<File>& files, const Content& content) override;

    static void describe(Describe<LevelImporter>&);
};

}
