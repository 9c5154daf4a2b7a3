/*
 * Connects the widgets at the start and offers three actions, registered by name, that can be
 * repeated: filling the bar, flying along the curve and pulling the swimmers into the whirl.
 */
#include "ui/widgets/Playroom.h"

#include "ui/view/TweenVortex.h"

namespace game {

DESCRIBE(TextPicker) { TextPicker::describeFields(d); }
DESCRIBE(Playroom) {
    d.base<Scriptlet>();
    d.field("tabs", &Playroom::tabs);
    d.field("bar", &Playroom::bar);
    d.field("boxes", &Playroom::boxes);
    d.field("picker", &Playroom::picker);
    d.field("thing", &Playroom::thing);
    d.field("flight", &Playroom::flight);
    d.field("whirl", &Playroom::whirl);
    d.field("swimmers", &Playroom::swimmers);
    d.call("Fill", &Playroom::fill);
    d.call("Fly", &Playroom::fly);
    d.call("Pull", &Playroom::pull);
}

void Playroom::onStart() {
    controller_ = std::make_unique<TabsController>(tabs);
    // Spreads the boxes evenly: 4 of them get the marks 0.25, 0.5, 0.75 and 1.
    for (size_t i = 0; i < boxes.size(); ++i) bar->addRewardBox(float(i + 1) / float(boxes.size()), boxes[i]);
    bar->setCurrentValue(0);
    picker->setup(thing->activeStates());
    picker->onValueChanged.add({this, [this] { thing->setState(picker->currentValue(), false); }});
    // Neither setup nor its first value raises the picker's event, so the first look is set by
    // hand.
    thing->setState(picker->currentValue(), true);
}

void Playroom::fill() {
    // A full bar begins again at 0. From 0.8 the end would be 1.2, which animate limits to 1.
    float now = bar->currentValue() < 1 ? bar->currentValue() : 0;
    bar->animate(now, now + 0.4f);
}

void Playroom::fly() {
    flight->resetCurveAnimation();
    flight->startCurveAnimation({flight.get(), &CurveMotionAnimation::resetCurveAnimation});
}

void Playroom::pull() {
    std::vector<Ref<SceneNode>> all;
    for (SceneNode* swimmer : swimmers->children()) {
        // Homes are noted on the first pull, before anything has moved, and later pulls start from
        // them. They are matched by index, so the order of the children must stay the same.
        if (homes_.size() == all.size()) homes_.push_back(swimmer->localPosition());
        swimmer->setLocalPosition(homes_[all.size()]);
        all.push_back(swimmer);
    }
    TweenVortex::simpleVortex(all, whirl, 4, 0.8f, true);
}

}
