#include "live/events/battlepass/BattlePassInGameScore.h"

#include "app/GameSceneLoader.h"
#include "core/i18n/Localization.h"
#include "core/log/DebugModel.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/device/Input.h"
#include "engine/scene/Time.h"
#include "level/bubbles/BlobManager.h"
#include "level/session/FMInGameCycleController.h"

namespace game {

static constexpr const char* tutorName = "InGameTutor";

DESCRIBE(BattlePassInGameScore) {
    d.base<EventLevelSign>();
    d.field("multiplier", &BattlePassInGameScore::multiplier);
    d.field("why", &BattlePassInGameScore::why);
    d.field("look", &BattlePassInGameScore::look);
    d.field("blob", &BattlePassInGameScore::blob);
    d.call("OnSignClick", &BattlePassInGameScore::showHideBlob);
}

void BattlePassInGameScore::inject(Ref<BaseSinglePlayerEvent> event) {
    EventLevelSign::inject(event);
    e_ = event.as<BattlePassEvent>();
    look->setActive(e_ && !e_->isNotReadyForIngame());
    if (!look->isActive()) return;
    multiplier->text = Text::toText(e_->scoreReward());
    why->text = Text::format(Localization::get("voyage_anchor"), e_->rewardForAttempt(0),
                             e_->rewardForAttempt(1), e_->rewardForAttempt(99));
}

void BattlePassInGameScore::onEnable() {
    bool areLessonsOn = !GameSceneLoader::hasNoLessons && !DebugModel::disableHints;
    if (e_ && look->isActive() && areLessonsOn && !e_->isTutorialShowed(tutorName))
        startSteplet(inGameAwaiting());
}

// Once the level is quiet and nobody else has something to tell.
Steplet BattlePassInGameScore::inGameAwaiting() {
    constexpr double quiet = 1.2; // seconds
    double since = Time::now();
    while (Time::now() - since < quiet) {
        auto session = S::di<FMInGameCycleController>();
        auto bubbles = S::di<BlobManager>();
        bool isPlayersTurn = session && session->currentInGameState() == InGameState::resumed &&
                             session->currentGameResult() == GameResult::unknown &&
                             !session->isSomethingHappening() && !session->canSomethingHappen();
        if (!isPlayersTurn || (bubbles && bubbles->activeBlobAmount())) since = Time::now();
        co_yield nullptr;
    }
    showHideBlob();
    e_->setTutorialShowedValue(tutorName, true);
}

void BattlePassInGameScore::showHideBlob() {
    blob->setActive(!blob->isActive());
    if (blob->isActive()) Tween::scale(blob, 1, 0.2).from(0.7f).ease(Ease::OutBack).realTime();
}

// The next touch of anything else.
void BattlePassInGameScore::onFrame() {
    EventLevelSign::onFrame();
    bool isTouched = std::ranges::any_of(
        Input::touches(), [](auto& touch) { return touch.phase == Touch::Phase::Began && !touch.onUi; });
    if (blob->isActive() && isTouched) blob->setActive(false);
}

}
