/*
 * Wraps a move count by its period: with 3, every third move acts.
 */
#include "level/board/MoveCounter.h"

namespace game {

bool MoveCounter::next() {
    counted = period > 0 ? counted % period : 0;
    return counted++ == 0;
}

int MoveCounter::left() const {
    int done = period > 0 ? counted % period : 0;
    return done ? period - done + 1 : 1;
}

}
