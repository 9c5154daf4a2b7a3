#include "live/events/puzzle/PuzzleLevelPoint.h"

namespace game {

DESCRIBE(PuzzleLevelPoint) {
    d.base<Scriptlet>();
    d.field("level", &PuzzleLevelPoint::level);
    d.field("levelPassed", &PuzzleLevelPoint::levelPassed);
}

void PuzzleLevelPoint::show(bool isPassed) {
    level->setActive(!isPassed);
    levelPassed->setActive(isPassed);
}

}
