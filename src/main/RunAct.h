// An act that takes the run over: with its option the program does this in place of the game.
#pragma once

#include "core/acts/Act.h"
#include "engine/base/Error.h"

namespace game {

struct Arguments;

class RunAct : public Act {
public:
    virtual bool run(const Arguments& arguments) = 0; // false after a fault
    void begin() final { throw Error(name + " is no part of a game: start it with " + option); }

protected:
    RunAct(const std::string& name, const std::string& help, const std::string& option)
        : Act(name, help, option, When::InsteadOfIt) {}
};

}
