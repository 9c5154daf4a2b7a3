#include "lobby/panels/LobbyTopPanelController.h"

#include "lobby/panels/AnimatedReward.h"

namespace game {

DESCRIBE(LobbyTopPanelController) {
    d.base<UIPanelItemsController>();
    d.field("trackingResourceViews", &LobbyTopPanelController::trackingResourceViews);
}

void LobbyTopPanelController::onCreate() {
    UIPanelItemsController::onCreate();
    ComponentProvider::registerComponent<LobbyTopPanelController>(this);
}

void LobbyTopPanelController::freezePanel(const Names& names) {
    for (auto& view : trackingResourceViews)
        if (names.empty() || names.contains(view->resourceName)) view->freeze();
}

void LobbyTopPanelController::unfreezePanel(const Names& names) {
    for (auto& view : trackingResourceViews)
        if (names.empty() || names.contains(view->resourceName)) view->unfreeze();
}

void LobbyTopPanelController::unfreezeExept(const Names& names) {
    for (auto& view : trackingResourceViews)
        if (!names.contains(view->resourceName)) view->unfreeze();
}

void LobbyTopPanelController::freezeResource(const std::string& name) { freezePanel({name}); }

double LobbyTopPanelController::unfreezeResource(const std::string& name) {
    auto view = viewOf(name);
    return view ? view->unfreeze() : 0;
}

Ref<TrackingResourceView> LobbyTopPanelController::viewOf(const std::string& resourceName) const {
    for (auto& view : trackingResourceViews)
        if (view->resourceName == resourceName) return view;
    return {};
}

void LobbyTopPanelController::flyResource(const std::string& itemName, Ref<SceneNode> destination,
                                          Action<> callback) {
    auto item = getTutorialObject(itemName);
    auto reward = item ? item->node()->inChildren<AnimatedReward>(Inactive::Include) : nullptr;
    if (!reward) return callback();
    reward->play(std::move(callback), {.cloneDescriptions = true, .destination = std::move(destination)});
}

}
