// Writes into the text of a level how far its goals usually are, from the first move to the last: a "band:" line for each,
// which LevelText reads. Within the band a level adapts to nobody.
#pragma once

#include "tools/runs/BotGame.h"

#include <filesystem>

namespace game {

class LevelBands {
public:
    static constexpr int games = 300;

    // The text in the project that one works on, where "content" is.
    static std::filesystem::path fileOf(const BotGame& game);
    // The text with the bands of these games in place of those that it has.
    static std::string write(const std::string& text, const std::vector<BotGame::Result>& games);
};

}
