// Lets the bot play levels as fast as the machine allows, and tells how it went.
#pragma once

#include "main/Arguments.h"

namespace game {

class BotRun {
public:
    explicit BotRun(const Arguments& arguments) : arguments_(arguments) {}

    // One line a game, or a table of many. False when a game was faulty.
    bool play();

private:
    struct Game {
        bool isWon = false;
        int moves = 0, movesLeft = 0;
        float progress = 0;
        std::string complaint;
    };
    struct Tool {
        const char *name, *resource;
        int uses; // in a level
    };
    Game playOne(int level, uint64_t seed, const Tool* tool = nullptr) const;
    bool compareTools(); // how many more games each wins

    const Arguments& arguments_;
};

}
