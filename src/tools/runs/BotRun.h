// Lets the bot play levels as fast as the machine allows, and prints for those who tune them how it went: a line for one
// game, else a table.
#pragma once

#include "tools/runs/BotJournal.h"
#include "tools/runs/RunArguments.h"

namespace game {

class BotRun {
public:
    explicit BotRun(const RunArguments& arguments);

    bool play(); // false when a game was faulty

private:
    using Results = std::vector<BotGame::Result>;

    void playOne();
    void playLevels();
    void compareKarma();
    void compareTools(); // how many more games each wins
    void foresee();      // how often the simulated board is right
    void writeBands();
    Results playMany(const BotGame& game);
    template<class Row> void forEachLevel(Row row); // its line is on the screen before the next one begins

    const RunArguments& arguments_;
    BotJournal journal_;
    BotGame game_; // as the arguments want each
    int count_;    // of each level
    bool isGood_ = true;
};

}
