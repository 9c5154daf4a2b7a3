// What those who make the game have and players don't: acts, the developer panel, the level editor. The library of tools has
// the one class of this kind; linked without it the program is the game for players.
#pragma once

#include "main/Arguments.h"

namespace game {

class Workshop : public Described {
public:
    static std::shared_ptr<Workshop> find();                  // null: this is the game for players
    virtual std::unique_ptr<Arguments> arguments() const = 0; // with all that it can be asked for
    virtual void open() = 0;                                  // the engine stands, the first scene comes next
    static void describe(Describe<Workshop>&);
};

}
