#include "presentation/boosts/FMBoostShop.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "engine/motion/Tween.h"
#include "presentation/popups/PlayerWallet.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(FMBoostShop) { d.base<Scriptlet>(); }

void FMBoostShop::init(const Ref<BoostSwitcher>& boosts) {
    boosts_ = boosts;
    boosts->failureBoostUsingEventHandler.add({this, &FMBoostShop::offer});
}

Ref<Boost> FMBoostShop::giveFirst() {
    auto prefs = D::i<IPersistentPrefs>();
    if (!prefs || !prefs->isReady()) return nullptr;
    for (auto& boost : boosts_->boosts()) {
        auto owned = PlayerWallet::of(boost->skillModelName);
        std::string mark = boost->skillModelName + "_given";
        if (!owned || !boosts_->isOpen(*boost) || prefs->getInt(mark, 0)) continue;
        prefs->setInt(mark, 1);
        PlayerWallet::apply(owned->createModificationsOnFirstHintBoost());
        return boost;
    }
    return nullptr;
}

void FMBoostShop::offer(const Ref<Boost>& boost) {
    auto popups = D::i<IPopupManager>();
    if (!popups || popups->isPopupOpenedOrOpening()) return;
    offered_ = boost;
    popups->openPopup("BuyTool/" + boost->skillModelName,
                      {.closed = {this, [this](const Ref<Popup>&) {
                                      Tween::call(node(), 0, {this, &FMBoostShop::onClosed});
                                  }}});
}

void FMBoostShop::onClosed() {
    auto boost = std::exchange(offered_, nullptr);
    if (boost && PlayerWallet::of(boost->skillModelName)->value() > 0) boosts_->activateBoost(boost);
}

}
