// Leads a run of the bot from level to level. With a folder it keeps there how each game ended, and where the run is: one
// that breaks off goes on there. The games of another run make room: theirs are in "bot_stat.csv.old".
#pragma once

#include "level/bots/BotRunningState.h"
#include "tools/runs/BotGame.h"
#include "tools/runs/RunArguments.h"

namespace game {

class BotJournal {
public:
    explicit BotJournal(const RunArguments& arguments);
    // The wanted levels.
    static std::shared_ptr<AbstractGEModelManager> catalogue(const RunArguments& arguments);

    std::optional<int>
    nextLevel(); // none after the last. Until this is called, what was noted counts for nothing
    void note(const std::vector<BotGame::Result>& games); // of this level

private:
    void save();

    const bool isKept_;
    std::shared_ptr<AbstractGEModelManager> levels_;
    BotRunningState state_;
    size_t saved_ = 0; // games
};

}
