#include "lobby/flow/panels/GiftFlight.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/ui/CanvasGroup.h"
#include "goods/claims/PlayerWallet.h"
#include "goods/views/RewardFlight.h"
#include "lobby/flow/panels/BigPlayButton.h"
#include "lobby/flow/panels/LobbyTopPanelController.h"
#include "ui/popups/IPopupManager.h"

namespace game {

void GiftFlight::give(const UDModifications& changes, const std::vector<Ref<ResourceView>>& views) {
    give([&] { PlayerWallet::apply(changes); }, views);
}

void GiftFlight::give(const Action<>& apply, const std::vector<Ref<ResourceView>>& views) {
    auto panel = D::i<LobbyTopPanelController>();
    if (panel)
        for (auto& view : views) panel->freezeResource(view->resourceName);
    apply();
    if (!panel) return;
    auto node = SceneNode::create("Gift", D::i<IPopupParentProvider>()->popupParent());
    node->add<CanvasGroup>(); // it fades at its end
    auto flight = node->add<RewardFlight>();
    flight->counters = panel->trackingResourceViews;
    if (auto button = S::di<BigPlayButton>()) flight->bag = button->bigPlayButton->node();
    for (auto& view : views) flight->send(view->icon, view->resourceName, view->resourceCount());
}

}
