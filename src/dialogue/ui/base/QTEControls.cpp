/*
 * Shows signs by index and counts them, so that areVisible needn't ask each node.
 */
#include "dialogue/ui/base/QTEControls.h"

namespace game {

void QTEControls::setActive(bool value) {
    if (value) return;
    visible_ = 0;
    for (auto& indicator : indicators_) DialogueUIControls::setControlActive(indicator, false);
}

void QTEControls::set(int index, bool value) {
    if (index < 0 || index >= int(indicators_.size())) return;
    auto& indicator = indicators_[index];
    // A sign already in the wanted state isn't counted again.
    if (!indicator || indicator->isActive() == value) return;
    DialogueUIControls::setControlActive(indicator, value);
    visible_ += value ? 1 : -1;
}

}
