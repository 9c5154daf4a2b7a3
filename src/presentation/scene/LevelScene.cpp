/*
 * Builds a playable session for a level and connects it to the parts of the scene that stay:
 * background, camera, HUD and music. What belongs to one level hangs below the session's node, so
 * replacing the level means destroying that node. play sets everything up in a fixed order, since
 * later steps read what earlier ones made, and then begin leads through opening, flight and
 * bubbles before it lets the session resume.
 */
#include "presentation/scene/LevelScene.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/device/Device.h"
#include "engine/motion/Tween.h"
#include "level/boosts/AccumulatableBoostController.h"
#include "level/bubbles/BlobManager.h"
#include "models/catalogue/LvlUserData.h"
#include "models/config/HardLvlController.h"
#include "models/ingame/ShippedBoards.h"
#include "presentation/board/BoardView.h"
#include "presentation/boosts/BoostButton.h"
#include "presentation/boosts/FMBoostShop.h"
#include "presentation/boosts/HornBoostFx.h"
#include "presentation/boosts/StartMovesBoostFx.h"
#include "presentation/boosts/ToolView.h"
#include "presentation/hints/HintBlobController.h"
#include "presentation/hud/EndShow.h"
#include "presentation/hud/InGameCircleProgress.h"
#include "presentation/hud/PreWinCoinContainer.h"
#include "presentation/looks/LevelSounds.h"
#include "presentation/scenarios/LoseScenario.h"
#include "presentation/scene/PlaceStyle.h"

namespace game {

DESCRIBE(LevelScene) {
    d.base<Scriptlet>();
    d.field("levelNumber", &LevelScene::levelNumber);
    d.field("background", &LevelScene::background);
    d.field("camera", &LevelScene::camera);
    d.field("opening", &LevelScene::opening);
    d.field("mixing", &LevelScene::mixing);
    d.field("hud", &LevelScene::hud);
    d.field("music", &LevelScene::music);
    d.field("popups", &LevelScene::popups);
    d.call("OnPauseClick", &LevelScene::onPauseClick);
}

void LevelScene::onStart() {
    // play may have been called already; the shipped board is read only if it hasn't.
    if (session_) return;
    auto level = std::make_shared<LvlModel>(levelNumber, std::to_string(levelNumber));
    level->setInGame(ShippedBoards::read(Device::shippedFolder(), levelNumber));
    play(level);
}

void LevelScene::play(std::shared_ptr<LvlModel> level) {
    if (session_) destroyNow(session_->node());
    session_ = SceneNode::create("Session", node())->add<FMInGameCycleController>();
    // Must come before the style is read, because the style hangs on the background just put up.
    background->updateBg(*level);
    auto& seen = background->currentBg();
    auto style = seen ? seen->get<PlaceStyle>() : nullptr;
    ElementLooks::instance()->dress(style ? style->looks : std::vector<ElementLook>());
    auto board = session_->node()->add<BoardView>();
    if (style) board->frame = {style->frame, style->flowers};
    bool isHard = HardLvlController::isHardOrSuperHardLevel(*level);
    // A hard level's music goes before that of the place; a place without a style gets the common
    // one.
    std::string piece = isHard ? "level_hard" : style ? style->track : "level_beach";
    // Asked before the board is loaded, as StartScenario then stores the level as failed, and
    // before the pointer is moved away. A level without user data counts as new.
    bool isNew = !level->lvlUD() || level->lvlUD()->state.value() != LvlUserData::LVL_STATE_FAILED;
    session_->loadBoard(std::move(level));
    // The grid can be asked for its sector only after loadBoard.
    camera->focusOn(session_->grid()->currentSector().sectorRect());
    session_->node()->add<LevelSounds>();
    if (music) music->follow(session_, piece);
    hud->show(session_);
    session_->gridShuffled.add({this, &LevelScene::sayMixing});
    hud->node()->get<PreWinCoinContainer>()->show(session_);
    hud->node()->get<EndShow>()->show(*session_);
    auto bubbles = instantiate(Assets::load<SceneNode>("Bubbles"), session_->node());
    showBoosts();
    showAmulet();
    session_->startGame();
    session_->startSteplet(begin(bubbles, isNew));
}

void LevelScene::showBoosts() {
    auto boosts = instantiate(Assets::load<SceneNode>("Boosts"), session_->node())->get<BoostSwitcher>();
    boosts->node()->add<HornBoostFx>()->init(*boosts);
    boosts->node()->add<StartMovesBoostFx>()->init(*boosts, hud);
    auto shop = boosts->node()->add<FMBoostShop>();
    shop->init(boosts);
    // Hidden buttons are joined too, so they work if they are shown later.
    for (auto& button : hud->node()->allInChildren<BoostButton>(Inactive::Include)) {
        button->join(boosts);
        if (auto tool = boosts->boostFor(button->resourceName).as<LocalBoost>())
            ToolView::create(tool, button->node(), session_->node());
    }
    // Comes last, when the shop and all buttons know the boosts.
    shop->giveFirst();
}

void LevelScene::showAmulet() {
    auto amulet = hud->node()->get<InGameCircleProgress>();
    // The session needs at least one such controller: at(0) throws without it.
    auto boost = session_->node()->allInChildren<AccumulatableBoostController>().at(0);
    auto hints = S::di<HintBlobController>();
    amulet->show(session_);
    // The meter belongs to the HUD, which outlives a session, so the handlers added for the last
    // level have to go first.
    amulet->charged.clear();
    // While its tutorial is still new the amulet doesn't pulse; the callback of the explanation
    // below allows it.
    amulet->canPulse = !HintBlobController::isNew(InGameCircleProgress::tutorialPrefKey);
    amulet->charged.add({hints.get(), [hints, amulet] {
                             hints->explainUntilWon(InGameCircleProgress::tutorialPrefKey, "tr_amulet",
                                                    amulet->meter->get<UiRect>(),
                                                    {amulet, [amulet] { amulet->canPulse = true; }});
                         }});
    amulet->useAmuletAction.clear();
    // The boost owns this handler and starts from where the meter stands on the screen's HUD.
    amulet->useAmuletAction.add({boost.get(), [amulet, boost, hints] {
                                     boost->spawnAmulet(amulet->meter->position());
                                     hints->explainOnce("WhirlTutorial", "tr_whirl");
                                 }});
}

void LevelScene::sayMixing() {
    Vec2 middle = session_->grid()->currentSector().sectorRect().centre();
    mixing->setPosition({middle.x, middle.y, mixing->position().z});
    mixing->setActive(true);
    // Captures the node itself rather than the scene, and hides it after 1.3 seconds.
    Tween::call(mixing, 1.3, [mixing = mixing] { mixing->setActive(false); });
}

// Who tries a level again knows its goals.
Steplet LevelScene::begin(Ref<SceneNode> bubbles, bool isNew) {
    auto level = session_->currentLvl();
    bool isOpening = isNew && PlaceOpening::isDue(*level);
    if (isOpening) co_yield opening->show(level->episode()->name(), session_->node());
    co_yield camera->flyOver(session_->grid());
    // With several sectors the flight has shown the blocks already. A single sector has no flight,
    // so its blocks are let in here instead.
    bool areBlocksSeen = session_->grid()->sectors().size() > 1; // from the flight
    if (!areBlocksSeen) session_->node()->get<BoardView>()->letBlocksIn();
    if (isOpening) co_yield opening->bringUp(session_->node());
    // Only queues the goals' bubble for a new level; the loop below then waits until no bubble is
    // active, whatever brought it up.
    if (isNew) bubbles->child("Goals")->get<BlobController>()->externalDisplay();
    auto queue = bubbles->get<BlobManager>();
    while (queue->activeBlobAmount() > 0) co_yield nullptr;
    // Stands at the very end, so that play doesn't go on while opening, flight or bubbles are
    // still running.
    session_->resume();
}

void LevelScene::onPauseClick() {
    // The pause button offers to leave the level; without a LoseScenario on the session the click
    // does nothing.
    if (auto scenario = session_->node()->get<LoseScenario>()) scenario->displayPreExitPopup();
}

}
