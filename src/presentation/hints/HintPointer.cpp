#include "presentation/hints/HintPointer.h"

namespace game {

DESCRIBE(HintPointer) { d.base<Scriptlet>(); }

void HintPointer::run(Steplet gesture) {
    stopSteplet(gesture_);
    isShown_ = true;
    setShown(true);
    gesture_ = startSteplet(std::move(gesture));
}

void HintPointer::hide() {
    stopSteplet(gesture_);
    if (std::exchange(isShown_, false)) setShown(false);
}

}
