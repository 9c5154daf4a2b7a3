/*
 * Runs the choice of a look from the opening of the panel to its end. Containers register by name,
 * get their saved state and from then on open the panel through their clicked event. show
 * remembers the current state and makes a button for each one offered; changeObjectView previews
 * at once, accept saves what differs from the remembered state, and reject puts that state back.
 * Both end in finishCustomize, which gives up what show took. customizeObject takes the same way
 * for a script and waits until isActive_ is false.
 */
#include "lobby/spare/ObjectViewSelectionUI.h"

#include "core/ports/ILobbyCycleController.h"
#include "core/registry/SceneComponentProvider.h"

namespace game {

DESCRIBE(ObjectViewSelectionUI) {
    d.base<Scriptlet>();
    d.field("option", &ObjectViewSelectionUI::option);
    d.field("optionsParent", &ObjectViewSelectionUI::optionsParent);
    d.field("activeObjects", &ObjectViewSelectionUI::activeObjects);
    d.field("acceptButton", &ObjectViewSelectionUI::acceptButton);
    d.field("rejectButton", &ObjectViewSelectionUI::rejectButton);
}

void ObjectViewSelectionUI::onCreate() {
    SceneComponentProvider::registerComponent<ObjectViewSelectionUI>(this);
    optionsPool_ = std::make_shared<ObjectPool>(option, node());
    acceptButton->onClick.add({this, &ObjectViewSelectionUI::acceptObjectViewChange});
    rejectButton->onClick.add({this, &ObjectViewSelectionUI::rejectObjectViewChange});
    activeObjects.off();
}

void ObjectViewSelectionUI::onDestroy() {
    // Goes over a copy, since unRegisterContainer erases from containersMap_ and would break a
    // loop over it.
    for (auto& [name, container] : std::map(containersMap_)) unRegisterContainer(container);
}

// One that was never changed shows its first look.
void ObjectViewSelectionUI::registerContainer(Ref<AbstractObjectContainerViewUI> container) {
    // The first container of a name keeps it: a second one gets neither a listener nor a state.
    if (!containersMap_.emplace(container->name(), container).second) return;
    container->clicked.add({this, &ObjectViewSelectionUI::show});
    auto states = container->activeStates();
    std::string state = stateProvider_->getState(container->name());
    // With states a and b, a saved c gives way to a. Without any states the saved one is passed on
    // as it is.
    if (!std::ranges::count(states, state) && !states.empty()) state = states[0];
    container->setState(state, true);
}

void ObjectViewSelectionUI::unRegisterContainer(const Ref<AbstractObjectContainerViewUI>& container) {
    // Looks for the container itself, not its name, so one refused as a duplicate doesn't push out
    // the holder of the name.
    if (!std::erase_if(containersMap_, [&](auto& entry) { return entry.second == container; }) || !container)
        return;
    container->clicked.remove({this, &ObjectViewSelectionUI::show});
}

Ref<AbstractObjectContainerViewUI> ObjectViewSelectionUI::find(const std::string& name) const {
    auto container = containersMap_.find(name);
    return container == containersMap_.end() ? nullptr : container->second;
}

void ObjectViewSelectionUI::setState(const std::string& containerName, const std::string& state) {
    if (auto container = find(containerName)) container->setState(state, true);
}

void ObjectViewSelectionUI::show(Ref<AbstractObjectContainerViewUI> container) {
    if (std::exchange(isActive_, true)) return;
    rejectButton->node()->setActive(!isFromSequencerCommand_);
    if (auto backButton = D::i<IBackButtonReceiversRegistrator>()) backButton->registerReceiver(this);
    activeContainer_ = container;
    previousState_ = container->activeState();
    for (auto& state : container->activeStates()) {
        auto button = optionsPool_->getObject<ObjectPanelViewUI>(optionsParent);
        button->init(state, container->state(state)->preview(),
                     {this, &ObjectViewSelectionUI::changeObjectView});
        options_.push_back(button);
    }
    // Comes after the loop, as it marks the button of the current state among options_.
    changeObjectView(previousState_);
    auto panel = isFromSequencerCommand_ ? nullptr : D::i<UIPanelItemsController>();
    if (panel) signs_ = panel->keepAway();
    lobby_ = ILobbyCycleController::holdLobby();
    activeObjects.on();
}

void ObjectViewSelectionUI::changeObjectView(const std::string& state) {
    for (auto& button : options_) button->toggleSelectedView(button->state() == state);
    if (activeContainer_) activeContainer_->setState(state, true);
}

void ObjectViewSelectionUI::acceptObjectViewChange() {
    if (!isActive_) return;
    // Going from a to b and back to a saves nothing.
    if (activeContainer_ && activeContainer_->activeState() != previousState_)
        stateProvider_->saveState(activeContainer_->name(), activeContainer_->activeState());
    finishCustomize();
}

void ObjectViewSelectionUI::rejectObjectViewChange() {
    if (!isActive_) return;
    if (activeContainer_) activeContainer_->setState(previousState_, true);
    finishCustomize();
}

bool ObjectViewSelectionUI::backButtonReceive() {
    rejectObjectViewChange();
    return true;
}

void ObjectViewSelectionUI::finishCustomize() {
    activeObjects.off();
    lobby_.release();
    signs_.release();
    isFromSequencerCommand_ = false;
    // The list is emptied first, so changeObjectView no longer reaches the buttons given up here.
    for (auto& button : std::exchange(options_, {})) button->onReadyToRelease();
    isActive_ = false;
    if (auto backButton = D::i<IBackButtonReceiversRegistrator>()) backButton->unregisterReceiver(this);
}

Steplet ObjectViewSelectionUI::customizeObject(std::string containerName, Action<> callback) {
    constexpr int lookUps = 3; // a frame apart: it may register yet
    auto container = find(containerName);
    for (int i = 1; i < lookUps && !container; ++i) {
        co_yield nullptr;
        container = find(containerName);
    }
    // If the panel is already open, nothing is changed here; the loop below just waits for its end
    // before the callback.
    if (container && !isActive_) {
        isFromSequencerCommand_ = true;
        if (auto states = container->activeStates(); !states.empty()) {
            // Saved here already: show remembers this state as the previous one, so accept
            // wouldn't save it if the player keeps it.
            stateProvider_->saveState(containerName, states[0]);
            container->setState(states[0], true);
        }
        show(container);
    }
    while (isActive_) co_yield nullptr;
    callback();
}

}
