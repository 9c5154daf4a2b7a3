// An act that takes the run over: with its option the program does this in place of the game.
#pragma once

#include "core/acts/Act.h"
#include "engine/base/Error.h"

namespace game {

class RunArguments;

class RunAct : public Act {
public:
    // Of several the highest one runs, and finds the others among the arguments: "--bot --story --shots pictures".
    enum class Rank { General, Special, Pictured };
    const Rank rank;

    virtual bool run(const RunArguments& arguments) = 0; // false after a fault
    void begin() final { throw Error(name + " is no part of a game: start it with " + option); }

protected:
    RunAct(const std::string& name, const std::string& help, const std::string& option,
           Rank rank = Rank::Special)
        : Act(name, help, option, When::InsteadOfIt), rank(rank) {}
};

}
