#include "live/events/piggybank/CoinCount.h"

#include "engine/motion/Tween.h"
#include "ui/view/NumberText.h"

namespace game {

void CoinCount::run(const Ref<Label>& label, int from, int to, const Way& way) {
    auto show = [label, prefix = way.prefix](float value) {
        label->text = prefix + NumberText::of(int(std::lround(value)));
    };
    if (way.seconds <= 0) return show(float(to));
    Tween::value(label->node(), float(from), float(to), way.seconds, {label, show})
        .delay(way.delay)
        .realTime();
}

}
