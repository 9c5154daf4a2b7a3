/*
 * Shows a number in a label and counts it to a new value in real time. animateCounter writes the
 * first number at once, then a tween rewrites the text through the same format and spacing.
 */
#include "ui/view/AnimatableLabel.h"

#include "engine/base/Maths.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(AnimatableLabel) {
    d.base<Scriptlet>();
    d.field("textCounter", &AnimatableLabel::textCounter);
    d.field("spaceFor", &AnimatableLabel::spaceFor);
}

void AnimatableLabel::onCreate() {
    if (!textCounter) textCounter = node()->get<Label>();
}

std::string AnimatableLabel::spaced(const std::string& number, int digits) {
    std::string text = number;
    // Goes from the right, so earlier insertions don't shift later places: "1234567" by 3 becomes
    // "1234 567", then "1 234 567".
    for (int place = int(number.size()) - digits; digits > 0 && place > 0; place -= digits)
        text.insert(size_t(place), "\u00a0"); // no line ends there
    return text;
}

void AnimatableLabel::animateCounter(int from, int to, double animationTime, const std::string& textFormat) {
    if (!textCounter) return;
    // Otherwise two counts would write to the same label.
    counting_.cancel();
    auto write = [=, this](int number) {
        textCounter->text = Text::format(textFormat, spaced(std::to_string(number), spaceFor));
    };
    write(from);
    // The difference is taken in double, as it may not fit an int.
    auto show = [=](float share) { write(from + int(roundEven(double(share) * (double(to) - from)))); };
    counting_ = Tween::value(node(), 0, 1, animationTime, {this, show}).realTime();
}

}
