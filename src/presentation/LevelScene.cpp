/*
 * Builds a session for one level, joins it to background, camera, sounds, HUD and hints, and
 * starts it. onStart loads the shipped board of levelNumber and hands it to Play, which may be
 * called again to replace the session. The order inside Play matters, because later parts look up
 * earlier ones on the session's node. The steps in begin come last and end by resuming the
 * session.
 */
#include "presentation/LevelScene.h"

#include "core/i18n/Localization.h"
#include "core/ports/Toast.h"
#include "engine/device/Device.h"
#include "level/boosts/AccumulatableBoostController.h"
#include "models/ingame/ShippedBoards.h"
#include "presentation/LevelSounds.h"
#include "presentation/board/BoardView.h"
#include "presentation/hints/HintBlobController.h"
#include "presentation/hud/InGameCircleProgress.h"
#include "presentation/hud/PreWinCoinContainer.h"
#include "presentation/scenarios/LoseScenario.h"

namespace game {

DESCRIBE(LevelScene) {
    d.base<Scriptlet>();
    d.field("levelNumber", &LevelScene::levelNumber);
    d.field("background", &LevelScene::background);
    d.field("camera", &LevelScene::camera);
    d.field("goals", &LevelScene::goals);
    d.field("hud", &LevelScene::hud);
    d.call("OnPauseClick", &LevelScene::OnPauseClick);
}

void LevelScene::onStart() {
    // A level handed to Play before the start is kept, and not replaced by the shipped one.
    if (session_) return;
    auto level = std::make_shared<LvlModel>(levelNumber, std::to_string(levelNumber));
    level->SetInGame(ShippedBoards::Read(Device::shippedFolder(), levelNumber));
    Play(level);
}

void LevelScene::Play(std::shared_ptr<LvlModel> level) {
    if (session_) destroyNow(session_->node());
    session_ = SceneNode::create("Session", node())->add<FMInGameCycleController>();
    session_->node()->add<BoardView>();
    background->UpdateBg(*level);
    // The model is moved away here, so the background has to read it before.
    session_->loadBoard(std::move(level));
    camera->FocusOn(session_->Grid()->currentSector().sectorRect());
    // LevelSounds looks for the controller on this node as it is created, so it can't be added
    // before it.
    session_->node()->add<LevelSounds>();
    hud->Show(session_);
    session_->GridShuffled.add(
        {this, [] { Toast::Log(Localization::Get("no_swaps_left"), Toast::LogLevel::Debug, 1.5f); }});
    hud->node()->get<PreWinCoinContainer>()->Show(session_);
    // Has to be there before showAmulet, which fetches it from the session's node.
    session_->node()->add<HintBlobController>()->Register(session_, hud->node());
    showAmulet();
    session_->startGame();
    session_->startSteplet(begin());
}

void LevelScene::showAmulet() {
    auto amulet = hud->node()->get<InGameCircleProgress>();
    auto boost = session_->node()->add<AccumulatableBoostController>();
    auto hints = session_->node()->get<HintBlobController>();
    amulet->Show(session_);
    // The amulet belongs to the HUD, which stays when a session is replaced. Without clearing,
    // handlers would pile up with each call of Play.
    amulet->Charged.clear();
    amulet->Charged.add(
        {hints.get(), [hints] { hints->ExplainOnce(InGameCircleProgress::TUTORIAL_PREF_KEY, "tr_amulet"); }});
    amulet->UseAmuletAction.clear();
    amulet->UseAmuletAction.add({boost.get(), [amulet, boost, hints] {
                                     boost->SpawnAmulet(amulet->meter->position());
                                     hints->ExplainOnce("WhirlTutorial", "tr_whirl");
                                 }});
}

Steplet LevelScene::begin() {
    co_yield camera->FlyOver(session_->Grid());
    co_yield goals->Show(*session_);
    session_->resume();
}

void LevelScene::OnPauseClick() {
    // Without a LoseScenario on the session's node a click does nothing.
    if (auto scenario = session_->node()->get<LoseScenario>()) scenario->displayPreExitPopup();
}

}
