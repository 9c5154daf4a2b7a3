// Counts the player's moves for what acts every few of them.
#pragma once

namespace game {

struct MoveCounter {
    int period = 1;  // 0: it acts after every move
    int counted = 0; // moves since it last acted; 0: it acts after the next one

    bool next();      // one more move: is it time to act?
    int left() const; // moves until it acts, that one included
};

}
