// A rule of the board that acts after each of the player's moves, once everything has come to rest: ink spreads, rafts float
// on. Rules act one after the other, in the order of their places, and the player waits for them. One whose kind the player
// has hurt since he got the board leaves him in peace this time.
#pragma once

#include "level/board/GridBuilderExtension.h"

namespace game {

class RestRule : public GridBuilderExtension {
public:
    void build(const InGameModel& level) override; // of derived ones, too

protected:
    virtual bool isAwake() const = 0;       // something on the board may act, so that the player has to wait
    virtual int turns() const { return 1; } // after each move; for each of them the board comes to rest anew
    virtual double act() = 0;               // gives the seconds that this is to be seen; 0: nothing happened
    void spare() { isSpared_ = true; }
    void wake(); // after a move this happens by itself

private:
    Steplet takeTurn();

    bool isSpared_ = false;
};

}
