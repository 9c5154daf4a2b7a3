// Games that nobody sees, for those who tune levels.
#include "engine/base/Describe.h"
#include "main/RunAct.h"
#include "main/SeasonRun.h"
#include "main/SimulatedRun.h"

namespace game {

namespace {

// Plain Arguments doesn't accept this option, as its hasOptionOf() lets through only --language
// and --link; a derived class has to admit it. The same holds for --players.
class SimulateAct : public RunAct {
public:
    SimulateAct()
        : RunAct("simulate", "the bot plays on simulated boards alone, which takes a moment", "--simulate") {}
    bool run(const Arguments& arguments) override { return SimulatedRun(arguments).play(); }
    static void describe(Describe<SimulateAct>&);
};

class PlayersAct : public RunAct {
public:
    PlayersAct()
        : RunAct("players", "so many bots play on until each level is won, with karma and without",
                 "--players") {
        takes("N", players_);
    }
    // The number is read here, not in the constructor, because the command line fills it after the
    // act was made.
    bool run(const Arguments& arguments) override { return SeasonRun(arguments, players_).play(); }
    static void describe(Describe<PlayersAct>&);

private:
    int players_ = 0;
};

DESCRIBE(SimulateAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(PlayersAct) { d.base<Act>().creates<Act>(); }

}

}
