/*
 * Offers the command line options for a machine-played life of a player. The options for kills,
 * routine and purchases only store their value in static fields of Weeks, while the one for days
 * builds a Weeks and lives it to the end. The fields have to be set before live() runs, as they
 * are the sole way by which these options reach it.
 */
#include "engine/base/Describe.h"
#include "tools/runs/RunAct.h"
#include "tools/runs/weeks/Weeks.h"

namespace game {

namespace {

class DaysAct : public RunAct {
public:
    DaysAct() : RunAct("days", "so many days of a player, with all events: see docs/tuning.md", "--days") {
        takes("N", days_);
    }
    // The Weeks keeps a reference to the arguments, which outlive it, as it lasts just for this
    // statement.
    bool run(const RunArguments& arguments) override { return Weeks(arguments, days_).live(); }
    static void describe(Describe<DaysAct>&);

private:
    // With three visits a day, 7 gives 21 visits.
    int days_ = 0;
};

class KillsAct : public Act {
public:
    KillsAct()
        : Act("kills", "with --days: the game is killed after one of so many saves, and starts again",
              "--kills", When::Launching) {
        takes("saves", saves_);
    }
    void begin() override { Weeks::killsOneOf = saves_; }
    static void describe(Describe<KillsAct>&);

private:
    // Stays 0 if nothing sets it, and then the game is never killed.
    int saves_ = 0;
};

class RoutineAct : public Act {
public:
    RoutineAct()
        : Act("routine",
              "with --days: a player who cares for no event, and how he goes about his visits; tells what "
              "hasn't "
              "reached him",
              "--routine", When::Launching) {
        takes("which", which_, Routine::names);
    }
    void begin() override { Weeks::routine = which_; }
    static void describe(Describe<RoutineAct>&);

private:
    // One of Routine::names, or empty for a life without a routine.
    std::string which_;
};

class BuysAct : public Act {
public:
    BuysAct()
        : Act("buys",
              "with --days: the player pays money for it, such as the ticket of the voyage; "
              "with --story for all there is, and leaves levels behind for gold",
              "--buys", When::Launching) {
        takes("what", what_, [] { return std::vector<std::string>{"nothing", "little", "much", "ticket"}; });
    }
    void begin() override { Weeks::buys = what_; }
    static void describe(Describe<BuysAct>&);

private:
    std::string what_;
};

DESCRIBE(BuysAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(DaysAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(KillsAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(RoutineAct) { d.base<Act>().creates<Act>(); }

}

}
