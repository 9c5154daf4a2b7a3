#include "presentation/scenarios/LoseScenario.h"

#include "core/eventbus/GameEventNames.h"
#include "core/i18n/Localization.h"
#include "presentation/popups/ChoicePopup.h"
#include "presentation/popups/LosePopup.h"
#include "presentation/popups/PreLosePopup.h"
#include "presentation/scenarios/AmuletOffer.h"
#include "presentation/scenarios/StartScenario.h"

namespace game {

DESCRIBE(LoseScenario) {
    d.base<LevelScenario>();
    d.field("showPreExitPopup", &LoseScenario::showPreExitPopup);
    d.field("isShowLosePopup", &LoseScenario::isShowLosePopup);
    d.field("PreLosePopupResource", &LoseScenario::PreLosePopupResource);
    d.field("LosePopupResource", &LoseScenario::LosePopupResource);
    d.field("PreExitPopupResource", &LoseScenario::PreExitPopupResource);
    d.call("displayPreExitPopup", &LoseScenario::displayPreExitPopup);
}

void LoseScenario::Resumed() {
    if (!backButton_) {
        backButton_ = node()->add<BackButtonReceiver>();
        backButton_->Setup({this, [this] {
                                backButton_->Register(); // a press takes it off the list
                                displayPreExitPopup();
                            }});
    }
    backButton_->Register();
}

void LoseScenario::Finished() { backButton_->Unregister(); }

void LoseScenario::OnPreLose() {
    bool isEarly =
        isMainSeason() && inGameCycleController->CurrentLvl()->calcLvlNumber() <= MAX_NO_PRELOSE_NUM;
    if (isEarly || inGameCycleController->IsUnconditionalLose()) return giveUp();
    ++preloseCounter_;
    open(PreLosePopupResource,
         {this,
          [this](const Ref<Popup>& popup) {
              popup.as<PreLosePopup>()->Setup(*inGameCycleController, preloseCounter_);
          }},
         {this, &LoseScenario::onPreLosePopupClosed});
}

void LoseScenario::onPreLosePopupClosed(const Ref<Popup>& popup) {
    auto prelose = popup.as<PreLosePopup>();
    if (prelose && prelose->GetPreLoseController()->IsOverchargingInGameResource()) {
        if (!inGameCycleController->CurrentEndedInGameResources().empty()) OnPreLose(); // the other one
        return;
    }
    giveUp();
}

void LoseScenario::giveUp() {
    std::string offer = AmuletOffer::TakePopupFor(*inGameCycleController->CurrentLvl());
    Action<Ref<Popup>> finish{this, [this] {
                                  notify(LoseScenarioEvents::ClickOnCloseBtnOnPreLosePopup::name,
                                         levelArgs());
                                  inGameCycleController->finishGame();
                              }};
    offer.empty() ? finish(nullptr) : open(offer, {}, finish);
}

std::shared_ptr<GameEventsArgs> LoseScenario::loseArgs() const {
    auto args = levelArgs();
    args->SetArg(LoseScenarioEvents::Lose::Args::progress, inGameCycleController->Progress());
    int count = 0; // reason, reason1, reason2…
    for (auto& resource : inGameCycleController->CurrentEndedInGameResources()) {
        std::string number = count ? std::to_string(count) : "";
        args->SetArg(LoseScenarioEvents::Args::reason + number, resource->inGameResorceModel->Type);
        ++count;
    }
    return args;
}

void LoseScenario::OnGameLoss() {
    notify(LoseScenarioEvents::Lose::name, loseArgs());
    if (isLeaving_ || !isShowLosePopup) return goToLobby();
    open(LosePopupResource,
         {this, [this](const Ref<Popup>& popup) { popup.as<LosePopup>()->Setup(*inGameCycleController); }},
         {this, &LoseScenario::onLosePopupClosed});
}

void LoseScenario::onLosePopupClosed(const Ref<Popup>& popup) {
    auto lose = popup.as<LosePopup>();
    if (lose && lose->IsSkipLvl()) return goToLobby();
    bool isReplay = lose && lose->IsReplayRequest();
    notify(isReplay ? LoseScenarioEvents::ClickOnReplayBtnOnLosePopup::name
                    : LoseScenarioEvents::ClickOnExitBtnOnLosePopup::name,
           levelArgs());
    isReplay ? play(inGameCycleController->CurrentLvl()) : goToLobby();
}

void LoseScenario::displayPreExitPopup() {
    if (inGameCycleController->CurrentInGameState() != InGameState::resumed ||
        inGameCycleController->CurrentGameResult() != GameResult::unknown)
        return;
    if (!showPreExitPopup) return breakInGame();
    auto start = node()->get<StartScenario>();
    bool costsLife = start && start->PlayerLifesWereDecreased();
    open(PreExitPopupResource,
         ChoicePopup::Texts(
             {Localization::Get(costsLife ? "leave_costs_life" : "leave_free"), costsLife ? "-1" : ""}),
         {this, &LoseScenario::onPreExitPopupClosed});
}

void LoseScenario::onPreExitPopupClosed(const Ref<Popup>& popup) {
    if (ChoicePopup::AnswerOf(popup) == "leave") breakInGame();
}

void LoseScenario::breakInGame() {
    notify(LoseScenarioEvents::PrematureExit::name, loseArgs());
    isLeaving_ = true;
    inGameCycleController->finishGame();
}

}
