#include "tools/runs/LevelBands.h"

#include "engine/base/Text.h"

namespace game {

namespace {

// Of each 20 games one is left out at either end. A search asks in the middle of a move, so the lower end is that of its
// beginning.
std::string bandOf(const std::vector<BotGame::Result>& games, size_t goal, size_t point) {
    std::vector<float> early, late;
    for (auto& game : games) {
        early.push_back(game.board.early[goal][point]);
        late.push_back(game.board.late[goal][point]);
    }
    std::ranges::sort(early);
    std::ranges::sort(late, std::greater());
    size_t edge = games.size() / 20;
    auto percent = [](float share) { return std::round(share * 100) / 100; };
    return Text::format("{0}-{1}", percent(early[edge]), percent(late[edge]));
}

}

std::filesystem::path LevelBands::fileOf(const BotGame& game) {
    std::string file = std::to_string(game.level) + ".level";
    if (game.pack == "night") return "content/levels/night/" + file;
    return "content/" + (game.pack.empty() ? "" : "bundles/" + game.pack + "/") + "levels/" + file;
}

std::string LevelBands::write(const std::string& text, const std::vector<BotGame::Result>& games) {
    std::string result;
    for (auto& line : Text::split(text, "\n")) {
        if (line.starts_with("band:")) continue;
        result += line + "\n";
        if (!line.starts_with("goals:")) continue;
        size_t number = 0;
        for (auto& goal : Text::split(line.substr(6), ",")) {
            auto words = Text::split(Text::trim(goal), " ");
            if (words.size() > 1) words.pop_back(); // how many
            std::string band = "band: " + Text::join(words, " ");
            for (int point = 0; point < BoardWatch::points; ++point)
                band += " " + bandOf(games, number, point);
            result += band + "\n";
            ++number;
        }
    }
    result.pop_back(); // the text ends with a line's end already
    return result;
}

}
