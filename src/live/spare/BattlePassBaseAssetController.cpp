#include "live/spare/BattlePassBaseAssetController.h"

#include "core/registry/ComponentProvider.h"
#include "live/events/battlepass/BattlePassEventBuyTicketPopup.h"
#include "ui/bundles/AssetReference.h"

namespace game {

DESCRIBE(BattlePassBaseAssetController) {
    d.base<Scriptlet>();
    d.field("battlePassAsset", &BattlePassBaseAssetController::battlePassAsset);
}
DESCRIBE(BattlePassInshopController) { d.base<BattlePassBaseAssetController>(); }

bool BattlePassBaseAssetController::cancelAssetLoad() const {
    return !battlePassEvent_ || !battlePassEvent_->isReallyActivated() || battlePassEvent_->isFinished() ||
           !battlePassEvent_->isTutorCompleted();
}

void BattlePassBaseAssetController::onEnable() {
    battlePassEvent_ = D::i<BattlePassEvent>();
    if (cancelAssetLoad())
        node()->setActive(false);
    else if (!panel_)
        startSteplet(loadPanel());
}

Steplet BattlePassBaseAssetController::loadPanel() {
    AssetReference reference(battlePassAsset);
    co_yield reference.loadAssetAsyncSteplet();
    auto blueprint = reference.asset<SceneNode>();
    if (!blueprint) {
        node()->setActive(false);
        co_return;
    }
    panel_ = instantiate(blueprint, node());
    panel_->setActive(true);
    initAsset(panel_);
}

bool BattlePassInshopController::cancelAssetLoad() const {
    return BattlePassBaseAssetController::cancelAssetLoad() || battlePassEvent()->isGoldStatus();
}

void BattlePassInshopController::initAsset(const Ref<SceneNode>& instance) {
    if (auto window = instance->inChildren<BattlePassEventBuyTicketPopup>())
        window->objectiveInit({Value(Ref<BaseSinglePlayerEvent>(battlePassEvent()))});
}

}
