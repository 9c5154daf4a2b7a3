#include "tools/debug/time/LowestFrameRate.h"

#include "engine/base/Text.h"
#include "engine/scene/Time.h"

namespace game {

void LowestFrameRate::measure(Label& label, std::string_view format) {
    int target = Time::targetFrameRate() < 1 ? 30 : Time::targetFrameRate();
    double seconds = Time::unscaledDelta();
    int rate = seconds > 0 ? int(std::min(1 / seconds, target - 1.0)) : target - 1;
    shownFor_ += seconds;
    if (rate >= lowest_ && shownFor_ < lowestFpsTime) return;
    shownFor_ = 0;
    lowest_ = rate;
    label.text = Text::format(format, rate);
    float share = float(rate) / float(target);
    label.colour = {1 - share, share, 0};
}

}
