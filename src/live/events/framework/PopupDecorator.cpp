#include "live/events/framework/PopupDecorator.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/util/IInjectableOf.h"
#include "engine/ui/UiRect.h"
#include "level/board/AbstractInGameCycleController.h"
#include "live/events/framework/BarrelContainer.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "models/config/HardLvlController.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "ui/bundles/AssetReference.h"

namespace game {

DESCRIBE(PopupDecorator::AssetRefContainer) {
    using C = PopupDecorator::AssetRefContainer;
    d.field("eventName", &C::eventName);
    d.field("assetRef", &C::assetRef);
    d.field("parent", &C::parent);
    d.field("turnOnParentInsteadLoading", &C::turnOnParentInsteadLoading);
}
DESCRIBE(PopupDecorator) {
    d.base<Scriptlet>();
    d.field("barrelContainers", &PopupDecorator::barrelContainers);
    d.field("defaultBarrelContainer", &PopupDecorator::defaultBarrelContainer);
    d.field("parent", &PopupDecorator::parent);
    d.field("decorateOnStart", &PopupDecorator::decorateOnStart);
}

void PopupDecorator::onStart() {
    if (decorateOnStart) decorate();
}

void PopupDecorator::addDecorator(const Ref<BaseSinglePlayerEvent>& event, PathAndBundleNamePair link) {
    barrelContainers.push_back(
        {.eventName = event->name(), .assetRef = std::move(link), .singlePlayerEvent = event});
}

void PopupDecorator::decorate() {
    if (auto popup = node()->get<LevelTargetsPopup>())
        return decorate(popup->currentLevel(), popup->shownNumber(),
                        {popup.get(), &LevelTargetsPopup::onPlayButton},
                        {popup.get(), &LevelTargetsPopup::onCloseButton});
    auto session = S::di<AbstractInGameCycleController>();
    decorate(session ? session->currentLvl() : nullptr);
}

void PopupDecorator::decorate(std::shared_ptr<LvlModel> level, const std::string& lvlTitle,
                              const Action<>& onPlay, const Action<>& onClose) {
    if (level) startSteplet(show(std::move(level), lvlTitle, onPlay, onClose));
}

auto PopupDecorator::getActiveDecorations(const std::shared_ptr<LvlModel>& level) const
    -> std::vector<AssetRefContainer> {
    std::vector<AssetRefContainer> active;
    auto addAll = [&](const std::string& name) {
        std::ranges::copy_if(barrelContainers, std::back_inserter(active),
                             [&](auto& one) { return one.eventName == name; });
    };
    auto scene = SceneLoaderManager::activeScene();
    auto episode = level->episode();
    if (HardLvlController::isHardOrSuperHardLevel(*level))
        addAll(hardLvlName);
    else if (scene && scene->name() == darkModeName && episode && episode->season() &&
             episode->season()->isMain())
        addAll(darkModeName);
    auto manager =
        Ref<SinglePlayerEventManager>(D::i<SinglePlayerEventManager>()).as<RuxaSinglePlayerEventManager>();
    if (!manager) return active;
    for (auto& one : manager->activeNotFinishedEvents()) {
        auto event = one.as<RuxaBaseSinglePlayerEvent>();
        if (!event || !event->isReallyActivated() || !event->needToShowAdditionalArt(level)) continue;
        size_t first = active.size();
        addAll(event->name());
        if (!event->goalsSign.fullPath.empty()) active.push_back({.assetRef = event->goalsSign});
        for (size_t i = first; i < active.size(); ++i) active[i].singlePlayerEvent = one;
    }
    return active;
}

bool PopupDecorator::findSide(const Ref<SceneNode>& sign) {
    auto rect = sign->get<UiRect>();
    bool isRight = rect && rect->anchorMin().x > 0.5f;
    if (!std::exchange(isSideTaken_[isRight], true)) return true;
    if (std::exchange(isSideTaken_[!isRight], true)) return false;
    Vec2 place = rect->anchoredPosition();
    rect->setAnchorMin({1 - rect->anchorMin().x, rect->anchorMin().y});
    rect->setAnchorMax({1 - rect->anchorMax().x, rect->anchorMax().y});
    rect->setAnchoredPosition({-place.x, place.y});
    return true;
}

Steplet PopupDecorator::show(std::shared_ptr<LvlModel> level, std::string lvlTitle, Action<> onPlay,
                             Action<> onClose) {
    while (!level->inGame()) co_yield nullptr;
    for (auto& container : getActiveDecorations(level)) {
        if (container.parent) container.parent->setActive(true);
        if (container.turnOnParentInsteadLoading) continue;
        AssetReference reference(container.assetRef);
        co_yield reference.loadAssetAsyncSteplet();
        auto blueprint = reference.asset<SceneNode>();
        auto event = container.singlePlayerEvent;
        if (!blueprint) continue;
        auto copy = instantiate(blueprint, container.parent ? container.parent : parent ? parent : node());
        if (auto taker = copy->get<IInjectableOf<Ref<BaseSinglePlayerEvent>>>(); taker && event)
            taker->inject(event);
        if (event && !container.parent && copy->isActive() && !findSide(copy)) {
            destroy(copy);
            continue;
        }
        auto own = copy->get<BarrelContainer>();
        if (own && own->setup(lvlTitle, onPlay, onClose) && defaultBarrelContainer)
            defaultBarrelContainer->setActive(false);
    }
}

}
