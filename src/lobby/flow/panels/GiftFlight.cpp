#include "lobby/flow/panels/GiftFlight.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/motion/Tween.h"
#include "lobby/flow/panels/BigPlayButton.h"
#include "lobby/flow/panels/LobbyTopPanelController.h"
#include "presentation/popups/PlayerWallet.h"
#include "ui/popups/IPopupManager.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(GiftFlight) { d.base<Scriptlet>(); }

// Where a resource is kept. The signs may still slide in.
static Ref<SceneNode> placeOf(const std::string& resource) {
    auto panel = D::i<LobbyTopPanelController>();
    if (auto view = panel ? panel->viewOf(resource) : nullptr) return view->icon;
    auto button = S::di<BigPlayButton>();
    return button ? button->bigPlayButton->node() : nullptr;
}

void GiftFlight::give(const UDModifications& changes, const std::vector<Ref<ResourceView>>& views) {
    give([&] { PlayerWallet::apply(changes); }, views);
}

void GiftFlight::give(const Action<>& apply, const std::vector<Ref<ResourceView>>& views) {
    auto panel = D::i<LobbyTopPanelController>();
    if (panel)
        for (auto& view : views) panel->freezeResource(view->resourceName);
    apply();
    if (!panel) return;
    auto flight = SceneNode::create("Gift", D::i<IPopupParentProvider>()->popupParent())->add<GiftFlight>();
    double delay = 0;
    for (auto& view : views) {
        int pictures = view->resourceName == "gold" ? std::min(mostCoins, view->resourceCount()) : 1;
        for (int i = 0; i < pictures; ++i) {
            auto copy = instantiate(view->icon, flight->node(), Keep::World);
            flight->fly(copy, view->resourceName, delay);
            delay += interval;
        }
    }
}

void GiftFlight::fly(const Ref<SceneNode>& thing, const std::string& resource, double delay) {
    Vec3 from = thing->position();
    auto place = placeOf(resource);
    ++flying_;
    auto move = [=](float share) {
        if (!place) return;
        Vec3 way((place->position() - from).xy(), 0); // canvases lie behind each other
        float rise = 0.3f * way.length() * std::sin(share * std::numbers::pi_v<float>);
        thing->setPosition(from + way * share + Vec3(0, rise));
    };
    Tween::value(thing, 0, 1, duration, {this, move}).delay(delay).ease(Ease::InOutSine).realTime();
    Tween::scale(thing, 0.7f, duration)
        .delay(delay)
        .ease(Ease::InQuad)
        .realTime()
        .onComplete({this, [=, this] { onLanded(thing, resource); }});
}

void GiftFlight::onLanded(const Ref<SceneNode>& thing, const std::string& resource) {
    destroy(thing);
    bool isGold = resource == "gold";
    AudioManager::instance()->soundController().play(isGold ? "coin" : "targetLanding");
    if (auto panel = D::i<LobbyTopPanelController>()) panel->unfreezeResource(resource);
    if (--flying_ == 0) destroy(node());
}

// Popups that open later come to lie above their neighbours.
void GiftFlight::onFrame() { node()->toLast(); }

}
