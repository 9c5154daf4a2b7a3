// The weeks of a player, lived by machine: three visits and four levels a day, by touches. Each visit is a start of the game in
// a process of its own, as on a phone, unless the phone keeps the game in memory. What a player does there says VisitBot, what a
// feature adds, and how it is checked, its Habit. Prints a line for each run of an event, and at the end what all of them gave.
//
// With a Routine it is a player who cares for none of that, and only what has to come by itself is checked: see RoutineBot.
#pragma once

#include "core/json/JSONNode.h"
#include "core/util/DateTime.h"
#include "engine/base/Options.h"
#include "tools/runs/OwnServer.h"
#include "tools/runs/RunArguments.h"
#include "tools/runs/weeks/Routine.h"
#include "tools/runs/weeks/VisitBot.h"

#include <filesystem>

namespace game {

class Weeks {
public:
    // After one of so many saves, on the whole, the game is killed, and starts again; 0: never. Such a life has other accidents,
    // too: once a week the player sets the clock a year ahead for one more visit, and travels to another time zone.
    static inline int killsOneOf = 0;
    static inline std::string buys;    // what the player pays money for
    static inline std::string routine; // by which he lives; empty: none
    // Who buys nothing, little or much of what is offered plays without boards: chance decides each level, and
    // the game starts once a day.
    static bool isByChance(const std::string& buys);

    Weeks(const RunArguments& arguments, int days);
    ~Weeks();
    Weeks(const Weeks&) = delete;

    bool live(); // false, with a line that says why, when something is wrong with the game

private:
    static constexpr std::array visitsOfDay{8.5, 13., 20.}; // hours
    static constexpr std::array levelsOfVisit{1, 1, 2};

    struct Visit {
        int number = 0;
        bool isAhead = false; // by a year
        std::string name() const { return std::to_string(number) + (isAhead ? " ahead" : ""); }
        int day() const { return number / int(visitsOfDay.size()); }
    };

    struct Game;

    int visits() const { return days_ * int(visitsOfDay.size()); }
    // The number of the next visit, or nothing after a fault.
    std::optional<int> live(Visit one) const;    // until it is over, however often the game is killed
    std::optional<int> start(Visit visit) const; // the game, in a process of its own
    bool play(Game& game, const Visit& visit) const;
    std::shared_ptr<VisitBot> makeBot(const Visit& visit, const JSONNode& diary) const;
    bool hasServer() const { return arguments_.server == "own"; }
    std::unique_ptr<OwnServer> openServer(const Options& options, const Visit& visit) const;
    bool report() const; // at the end
    uint64_t seedOf(const Visit& visit) const;
    Options optionsOf(const Visit& visit) const; // for the engine
    VisitBot::Plan planOf(const Visit& visit, const JSONNode& diary) const;
    Routine routineOf(const Visit& visit, const JSONNode& diary) const; // the player's first one in it
    bool isLeftOut(const Visit& visit) const;
    static bool isRough(const JSONNode& diary); // see killsOneOf
    void setClock(const Visit& visit, const JSONNode& diary) const;
    void begin(const JSONNode& diary) const;
    [[noreturn]] void kill(const JSONNode& diary, int played) const;
    static bool isOnDisk(const std::filesystem::path& file, uint64_t& known);
    DateTime timeOf(int number, DateTime start) const;
    // What the processes hand on to each other.
    std::filesystem::path diaryFile() const { return folder_ / "weeks.json"; }
    JSONNode diary() const;
    void tellGold() const;
    void tellHabits() const;

    const RunArguments& arguments_;
    const int days_;
    const bool isTemporary_;
    const std::filesystem::path folder_;
    const uint64_t seed_; // another one in each run, which prints it, unless it is given
};

}
