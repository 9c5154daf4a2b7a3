#include "presentation/popups/LosePopup.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"
#include "level/session/AbstractInGameCycleController.h"
#include "presentation/hud/LevelNameLabel.h"
#include "presentation/popups/AmuletTutorial.h"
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
    d.field("amuletTutorial", &LosePopup::amuletTutorial);
    d.field("GetLifesResource", &LosePopup::GetLifesResource);
    d.call("onReplayButton", &LosePopup::onReplayButton);
}

void LosePopup::Setup(const AbstractInGameCycleController& session) {
    lvlModel_ = session.CurrentLvl();
    auto shownName = Scenes::find<LevelNameLabel>();
    lvlTitleLabel->text =
        Text::format(Localization::Get("level"), shownName ? shownName->Text() : lvlModel_->Name());
    message->text = Localization::Get(session.Progress() < nearlyWon ? "level_failed" : "level_nearly_won");
    targets->ShowGoals(session.CurrentWinConditions(), true);
    for (auto& boost : PreingameBoosts) boost->SetLevelNumber(lvlModel_->calcLvlNumber() + 1);
}

void LosePopup::onStart() {
    VexelUIPopup::onStart();
    showPopupEventHandler.add(
        {this, [this] { AmuletTutorial::TryOffer(PreingameBoosts, *lvlModel_, amuletTutorial); }});
}

void LosePopup::onReplayButton() {
    if (!PlayerWallet::HasLife()) return D::I<IPopupManager>()->OpenPopup(GetLifesResource);
    isReplayRequest_ = true;
    PreingameBoostController::TakeAlong(PreingameBoostController::Chosen(PreingameBoosts), *lvlModel_);
    ClosePopup();
}

}
