#include "presentation/popups/LosePopup.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"
#include "level/session/AbstractInGameCycleController.h"
#include "models/catalogue/LvlUserData.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "presentation/hud/LevelNameLabel.h"
#include "presentation/scenarios/PlayerWallet.h"
#include "ui/popups/IPopupManager.h"

namespace game {

namespace {

constexpr float nearlyWon = 0.7f; // of all goals

}

DESCRIBE(LosePopup) {
    d.base<VexelUIPopup>();
    d.field("lvlTitleLabel", &LosePopup::lvlTitleLabel);
    d.field("message", &LosePopup::message);
    d.field("targets", &LosePopup::targets);
    d.field("PreingameBoosts", &LosePopup::PreingameBoosts);
    d.field("productController", &LosePopup::productController);
    d.field("GetLifesResource", &LosePopup::GetLifesResource);
    d.call("onReplayButton", &LosePopup::onReplayButton);
    d.call("onSkipBought", &LosePopup::onSkipBought);
}

void LosePopup::Setup(const AbstractInGameCycleController& session) {
    auto shownName = Scenes::find<LevelNameLabel>();
    lvlTitleLabel->text = Text::format(Localization::Get("level"),
                                       shownName ? shownName->Text() : session.CurrentLvl()->Name());
    message->text = Localization::Get(session.Progress() < nearlyWon ? "level_failed" : "level_nearly_won");
    targets->ShowGoals(session.CurrentWinConditions(), true);
    PreingameBoosts->Setup(session.CurrentLvl());
    offerSkip(session.CurrentLvl());
}

void LosePopup::offerSkip(const std::shared_ptr<LvlModel>& level) {
    productController->UpdateProduct("skip_level");
    bool isNew = level->lvlUD() && !level->lvlUD()->isComplete();
    productController->node()->setActive(isNew && productController->IsPurchaseAvailable());
    productController->ReplaceGoods(RuxaLevelManager::CreateCompletionModifications(level));
}

void LosePopup::onSkipBought() {
    isSkipLvl_ = true;
    ClosePopup();
}

void LosePopup::onStart() {
    VexelUIPopup::onStart();
    showPopupEventHandler.add({PreingameBoosts.get(), &PreingameBoostShelf::TryOffer});
}

void LosePopup::onReplayButton() {
    if (!PlayerWallet::HasLife()) return D::I<IPopupManager>()->OpenPopup(GetLifesResource);
    isReplayRequest_ = true;
    PreingameBoosts->TakeAlong();
    ClosePopup();
}

}
