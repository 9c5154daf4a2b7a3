// Brings the levels that people write (LevelText, content/levels/<number>.level) and their seasons (SeasonText) into the
// shipped databases: the board, its selector, and the entry in the catalogue. Those with mistakes don't ship.
//
// A folder beside them has other boards of the same levels, with a line that says who gets them: an InGameSelectorModel's
// condition, "for: attempted_3_times". A night board (content/levels/night/<number>.level) is for players who have won the
// level, and needs none. Levels of a bundle become its pack instead: see LevelsPackMaker.
#pragma once

#include "core/game.h"
#include "engine/assets/Importer.h"

namespace game {

class InGameModel;

class LevelImporter : public engine::Importer {
public:
    static constexpr const char* everybody = "focusGroup_28"; // who gets the boards
    static constexpr const char* winners = "passed";          // who gets those of the night
    static constexpr const char *nightFolder = "night", *seasonEnding = ".season";
    static constexpr const char* wrongName = "a level's file is named by its number";

    static std::optional<int> numberOf(const std::string& path); // none: that is no level's name
    static std::string nightBoardOf(int level) { return "night/" + std::to_string(level); } // "night/7"

    // What a level needs beside its text: its name and those of its goals in the player's language, and a picture of each
    // block.
    static void addNames(const std::string& text, const InGameModel& board, Result& result);

    std::vector<std::string> endings() const override;
    std::vector<Table> tables() const override;
    Result read(const std::string& path, const std::string& text) override;
    void join(std::vector<File>& files, const Content& content) override;

    static void describe(Describe<LevelImporter>&);
};

}
