#include "ui/view/AnimatableLabel.h"

#include "engine/base/Maths.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(AnimatableLabel) {
    d.base<Scriptlet>();
    d.field("textCounter", &AnimatableLabel::textCounter);
}

void AnimatableLabel::onCreate() {
    if (!textCounter) textCounter = node()->get<Label>();
}

void AnimatableLabel::animateCounter(int from, int to, double animationTime, const std::string& textFormat) {
    if (!textCounter) return;
    counting_.cancel();
    textCounter->text = Text::format(textFormat, from);
    auto show = [=, this](float share) {
        int way = int(roundEven(double(share) * (double(to) - from)));
        textCounter->text = Text::format(textFormat, from + way);
    };
    counting_ = Tween::value(node(), 0, 1, animationTime, {this, show}).realTime();
}

}
