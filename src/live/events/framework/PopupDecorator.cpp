#include "live/events/framework/PopupDecorator.h"

#include "core/registry/ComponentProvider.h"
#include "core/util/IInjectableOf.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "ui/bundles/AssetReference.h"

namespace game {

DESCRIBE(PopupDecorator) {
    d.base<Scriptlet>();
    d.field("parent", &PopupDecorator::parent);
}

void PopupDecorator::onStart() {
    auto popup = node()->get<LevelTargetsPopup>();
    auto manager =
        Ref<SinglePlayerEventManager>(D::i<SinglePlayerEventManager>()).as<RuxaSinglePlayerEventManager>();
    if (!manager || !popup || !popup->currentLevel()) return;
    for (auto& one : manager->activeNotFinishedEvents()) {
        auto event = one.as<RuxaBaseSinglePlayerEvent>();
        if (event && event->isReallyActivated() && !event->goalsSign.fullPath.empty() &&
            event->needToShowAdditionalArt(popup->currentLevel()))
            startSteplet(show(event));
    }
}

Steplet PopupDecorator::show(Ref<RuxaBaseSinglePlayerEvent> event) {
    AssetReference reference(event->goalsSign);
    co_yield reference.loadAssetAsyncSteplet();
    auto sign = reference.asset<SceneNode>();
    if (!sign || !event) co_return;
    auto copy = instantiate(sign, parent ? parent : node());
    if (auto taker = copy->get<IInjectableOf<Ref<BaseSinglePlayerEvent>>>()) taker->inject(event);
}

}
