// Levels that the bot plays, for those who tune them.
#include "engine/base/Describe.h"
#include "tools/runs/BotRun.h"
#include "tools/runs/RunAct.h"
#include "tools/runs/SeasonRun.h"
#include "tools/runs/SimulatedRun.h"
#include "tools/runs/WorkshopRun.h"

namespace game {

namespace {

// Chooses between two runs by the frames argument. Each run is built from the arguments for this
// one call, so the act keeps no state.
class BotAct : public RunAct {
public:
    BotAct()
        : RunAct("bot", "the bot plays, as fast as can be; with --frames it plays what is seen", "--bot",
                 Rank::General) {}
    bool run(const RunArguments& arguments) override {
        return arguments.frames ? WorkshopRun(arguments).play() : BotRun(arguments).play();
    }
    static void describe(Describe<BotAct>&);
};

// Unlike BotAct it doesn't look into the arguments itself, but hands them whole to SimulatedRun.
class SimulateAct : public RunAct {
public:
    SimulateAct()
        : RunAct("simulate", "the bot plays on simulated boards alone, which takes a moment", "--simulate") {}
    bool run(const RunArguments& arguments) override { return SimulatedRun(arguments).play(); }
    static void describe(Describe<SimulateAct>&);
};

class PlayersAct : public RunAct {
public:
    PlayersAct()
        : RunAct("players", "so many bots play on until each level is won, with karma and without",
                 "--players") {
        // Binds the argument N to a member, because it has to be filled before run() passes it on.
        takes("N", players_);
    }
    bool run(const RunArguments& arguments) override { return SeasonRun(arguments, players_).play(); }
    static void describe(Describe<PlayersAct>&);

private:
    int players_ = 0;
};

// Act is named as the base here, though the classes derive from RunAct. Each describe declared
// above gets its body from one of these lines.
DESCRIBE(BotAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(SimulateAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(PlayersAct) { d.base<Act>().creates<Act>(); }

}

}
