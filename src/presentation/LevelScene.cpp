#include "presentation/LevelScene.h"

#include "core/json/JSONNode.h"
#include "engine/device/Device.h"
#include "engine/libs/Database.h"
#include "models/ingame/InGameModelJsonStrategy.h"
#include "presentation/LevelSounds.h"
#include "presentation/board/BoardView.h"
#include "presentation/hud/PreWinCoinContainer.h"
#include "presentation/scenarios/LoseScenario.h"

namespace game {

DESCRIBE(LevelScene) {
    d.base<Scriptlet>();
    d.field("levelNumber", &LevelScene::levelNumber);
    d.field("camera", &LevelScene::camera);
    d.field("hud", &LevelScene::hud);
    d.call("OnPauseClick", &LevelScene::OnPauseClick);
}

namespace {

std::shared_ptr<LvlModel> shippedLevel(int number) {
    auto boards = Database::open(Device::shippedFolder() / "adaptivity_lvls.sqlite");
    for (const Row& row : boards.query("select data from inGameModels where id = ?", number)) {
        auto level = std::make_shared<LvlModel>(number, std::to_string(number));
        level->SetInGame(InGameModelJsonStrategy::Read(JSONNode::Parse(row["data"].to<std::string>())));
        return level;
    }
    throw Error("there is no level " + std::to_string(number));
}

}

void LevelScene::onStart() {
    if (!session_) Play(shippedLevel(levelNumber));
}

void LevelScene::Play(std::shared_ptr<LvlModel> level) {
    if (session_) destroyNow(session_->node());
    session_ = SceneNode::create("Session", node())->add<FMInGameCycleController>();
    session_->node()->add<BoardView>();
    session_->loadBoard(std::move(level));
    camera->FocusOn(session_->Grid()->currentSector().sectorRect());
    session_->node()->add<LevelSounds>();
    hud->Show(session_);
    hud->node()->get<PreWinCoinContainer>()->Show(session_);
    session_->startGame();
    session_->startSteplet(begin());
}

Steplet LevelScene::begin() {
    co_yield camera->FlyOver(session_->Grid());
    session_->resume();
}

void LevelScene::OnPauseClick() {
    if (auto scenario = session_->node()->get<LoseScenario>()) scenario->displayPreExitPopup();
}

}
