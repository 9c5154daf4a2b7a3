/*
 * Shows and hides one icon according to the unlimited time of several boosts. start() makes the
 * timer, then loads and adds the icon, hidden at first; until the icon exists, the condition holds
 * execute() back. execute() subscribes to the boosts, and from then on their changes and the end
 * of the timer lead to the same method, which works out everything afresh.
 */
#include "lobby/panels/UnlimBoostsLobbyScenario.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/NotScriptletTimer.h"
#include "data/resources/BaseResourcesController.h"
#include "lobby/panels/LobbyIconContainerManager.h"
#include "lobby/ports/IPlayButton.h"

namespace game {

DESCRIBE(UnlimBoostsLobbyScenario) {
    d.base<AbstractScenarioItem>();
    d.field("boostResourceNames", &UnlimBoostsLobbyScenario::boostResourceNames).tag("names", "resources");
    d.field("lobbyIcon", &UnlimBoostsLobbyScenario::lobbyIcon);
}

Steplet UnlimBoostsLobbyScenario::start() {
    timer_ = NotScriptletTimer::create();
    timer_->timeOutEvent().add({this, &UnlimBoostsLobbyScenario::onResourceChanged});
    if (lobbyIcon.isEmpty()) co_return;
    co_yield lobbyIcon.loadAssetAsyncSteplet();
    auto icons = S::di<LobbyIconContainerManager>();
    if (icons) icon_ = icons->addIcon(node()->name, lobbyIcon);
    if (icon_) icon_->hide();
}

void UnlimBoostsLobbyScenario::execute() {
    auto resources = D::i<BaseResourcesController>();
    for (auto& name : boostResourceNames) {
        // Without an icon no model is looked up, so nothing is subscribed and resources_ stays
        // empty.
        auto model = icon_ && resources ? resources->getResourceByName(name) : nullptr;
        if (!model || !model->resourceUserData()) continue;
        model->resourceUserData()->infiniteUntilChangedEvent.add(
            {this, &UnlimBoostsLobbyScenario::onResourceChanged});
        // Models without user data were skipped above; onDestroy() and nearestEventTime() rely on
        // this and don't check again.
        resources_.push_back(model);
    }
    onResourceChanged();
    finishExecute();
}

void UnlimBoostsLobbyScenario::onDestroy() {
    for (auto& model : resources_)
        model->resourceUserData()->infiniteUntilChangedEvent.remove(
            {this, &UnlimBoostsLobbyScenario::onResourceChanged});
}

int UnlimBoostsLobbyScenario::nearestEventTime() const {
    int nearest = 0;
    for (auto& model : resources_) {
        int left =
            model->resourceUserData()->isInfinited() ? model->resourceUserData()->infiniteExpireTime() : 0;
        // 0 means that no time was found yet, so it must not win as the smallest: 0, 600 and 90
        // give 90.
        if (left > 0 && (nearest == 0 || left < nearest)) nearest = left;
    }
    return nearest;
}

void UnlimBoostsLobbyScenario::onResourceChanged() {
    if (!icon_) return;
    // When the timer ends while another boost still runs, this finds the next end and the
    // countdown starts again; the icon goes once nothing is left.
    int seconds = nearestEventTime();
    if (seconds < 1) return icon_->hide();
    timer_->beginCount(seconds);
    icon_->init({this,
                 [] {
                     if (auto button = S::di<IPlayButton>()) button->hardClick();
                 }},
                timer_);
    icon_->show();
}

}
