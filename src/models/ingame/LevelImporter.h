// Brings the levels that people write (LevelText, content/levels/<number>.level) into the shipped databases: the board,
// its selector, and the entry in the catalogue. Levels with mistakes don't ship.
#pragma once

#include "core/game.h"
#include "engine/assets/Importer.h"

namespace game {

class LevelImporter : public engine::Importer {
public:
    static constexpr int levelsInEpisode = 15;

    std::vector<std::string> endings() const override { return {".level"}; }
    Result read(const std::string& path, const std::string& text) override;

    static void describe(Describe<LevelImporter>&);
};

}
