// The bot plays a level's text a hundred times, in a process of its own: there is one engine in each.
#pragma once

#include "core/game.h"

#include <filesystem>

namespace game {

class BotGames {
public:
    static constexpr int games = 100;
    struct Figures {
        int won = 0;       // in a hundred
        std::string left;  // moves, as a mean of the wins
        std::string gotTo; // "90 %" of the goals, as a mean of the losses; empty: there were none
    };

    BotGames() = default;
    BotGames(const BotGames&) = delete;
    ~BotGames() { stop(); }

    void begin(const std::filesystem::path& text); // in place of what is played
    void stop();
    bool isPlaying() const { return process_ > 0; }
    std::optional<Figures> take(); // once, when they are there

    static std::optional<Figures> read(const std::string& table); // that the program prints

private:
    int process_ = 0, output_ = -1;
    std::string table_;
};

}
