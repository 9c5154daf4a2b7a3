/*
 * Swaps the looks of a thing by name. setState finds the view and leaves the work to the virtual
 * change: a single container runs a steplet that takes the old look out and then brings the new
 * one in, while a composite passes the name on to its objects. Apart from that, join looks frame
 * by frame for the scene's selection and registers there, which onDestroy takes back.
 */
#include "ui/view/ObjectContainerView.h"

#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/StepletRunner.h"

namespace game {

DESCRIBE(AbstractObjectContainerViewUI) {
    d.base<Scriptlet>();
    d.field("states", &AbstractObjectContainerViewUI::states);
    d.field("button", &AbstractObjectContainerViewUI::button);
}
DESCRIBE(ObjectContainerViewUI) {
    d.base<AbstractObjectContainerViewUI>();
    d.field("defaultStateBehaviour", &ObjectContainerViewUI::defaultStateBehaviour);
    d.field("setStateBehaviour", &ObjectContainerViewUI::setStateBehaviour);
}
DESCRIBE(CompositeObjectContainerViewUI) {
    d.base<AbstractObjectContainerViewUI>();
    d.field("objects", &CompositeObjectContainerViewUI::objects);
}

void AbstractObjectContainerViewUI::onCreate() {
    if (button) button->onClick.add({this, [this] { clicked.raise(this); }});
}

// The scene's panel for that may come later, or never.
Steplet AbstractObjectContainerViewUI::join() {
    // Gives the rest of the scene a frame to appear before the first look.
    co_yield nullptr;
    // Once the selection is found, enabling the node again passes by the loop and registers
    // nothing twice.
    while (!selection_) {
        selection_ = S::di<IObjectViewSelection>();
        if (selection_) selection_->registerContainer(this);
        co_yield nullptr;
    }
}

void AbstractObjectContainerViewUI::onDestroy() {
    // A container destroyed before it found a selection has nothing to take back.
    if (selection_) selection_->unRegisterContainer(this);
}

std::vector<std::string> AbstractObjectContainerViewUI::activeStates() const {
    std::vector<std::string> names;
    for (auto& view : states)
        if (view) names.push_back(view->name());
    return names;
}

Ref<AbstractObjectContainerStateView> AbstractObjectContainerViewUI::state(const std::string& name) const {
    // Entries may be empty, and of two looks with one name the first counts.
    auto found = std::ranges::find_if(states, [&](auto& view) { return view && view->name() == name; });
    return found == states.end() ? nullptr : *found;
}

void AbstractObjectContainerViewUI::setState(const std::string& state, bool useDefaultBehaviour) {
    auto view = this->state(state);
    if (!view || state == activeStateName_) return;
    // Has to come before the two lines below, because change still needs the old look in
    // activeView_ to send it out.
    change(view, useDefaultBehaviour);
    activeView_ = view;
    // The name changes at once, so activeState tells where a switch is heading, not what can be
    // seen yet.
    activeStateName_ = state;
}

// A change during another one takes its place: what was on its way in or out is gone at once.
void ObjectContainerViewUI::change(const Ref<AbstractObjectContainerStateView>& to,
                                   bool useDefaultBehaviour) {
    // Say "sea" is giving way to "wood" when "sand" is asked for. Both vanish, which marks them
    // inactive; taking out "wood" then ends at once, and "sand" comes in without delay.
    if (switch_.isRunning()) {
        switch_.stop();
        for (auto& view : states)
            if (view) view->vanish();
    }
    switch_ = StepletRunner::instance()->runSteplet(
        switchState(activeView_, to, useDefaultBehaviour ? defaultStateBehaviour : setStateBehaviour));
}

// Takes its references by value, since the steplet runs on after change has returned and
// activeView_ has been replaced.
Steplet ObjectContainerViewUI::switchState(Ref<AbstractObjectContainerStateView> from,
                                           Ref<AbstractObjectContainerStateView> to,
                                           Ref<ObjectContainerSetStateBehaviour> behaviour) {
    // The first look of all has none before it.
    if (from) co_yield from->setActive(false, behaviour);
    co_yield to->setActive(true, behaviour);
}

void CompositeObjectContainerViewUI::change(const Ref<AbstractObjectContainerStateView>& to,
                                            bool useDefaultBehaviour) {
    // Each object looks for the name among its own states, and one that lacks it keeps its look.
    // The composite itself must be left out: its activeStateName_ isn't set yet, so setState would
    // call itself without end.
    for (auto& object : objects)
        if (object && object != this) object->setState(to->name(), useDefaultBehaviour);
}

}
