#include "tools/runs/WorkshopRun.h"

#include "app/GameSceneLoader.h"
#include "app/scenes/SceneLoaderManager.h"
#include "app/startup/RuxaSimpleLoaderView.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/settings/ScenesContainer.h"
#include "data/resources/BaseResourcesController.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "goods/claims/PlayerWallet.h"
#include "level/adaptive/karma/AdaptivityVersionController.h"
#include "level/adaptive/karma/UserProfileKarmaController.h"
#include "main/Workshop.h"
#include "models/config/RuxaResources.h"
#include "models/ingame/LevelImporter.h"
#include "models/ingame/ShippedBoards.h"
#include "tools/runs/BoardFile.h"
#include "tools/runs/BotPlayer.h"

namespace game {

static TouchScript touchesOf(const RunArguments& arguments) {
    if (arguments.touches.empty()) return {};
    auto text = Files::read(arguments.touches);
    if (!text) throw Error("can't read " + arguments.touches);
    return TouchScript(*text);
}

static ActScript handOf(const RunArguments& arguments) {
    auto acts = arguments.actsOf(Act::When::Playing);
    acts.insert(acts.end(), arguments.script.begin(), arguments.script.end());
    return ActScript(acts);
}

WorkshopRun::WorkshopRun(const RunArguments& arguments)
    : GameRun(arguments), wanted_(arguments), touches_(touchesOf(arguments)), hand_(handOf(arguments)) {
    if (arguments.shot.every) series_.emplace(arguments);
}

Options WorkshopRun::options() const {
    Options options = GameRun::options();
    if (wanted_.seed) options.seed = wanted_.seed;
    options.record = wanted_.record;
    if (!wanted_.shot.file.empty() || wanted_.isAsked("shots")) options.display = Display::Picture;
    if (wanted_.isAsked("edit")) options.network = true; // it writes levels through a server of its own
    if (!wanted_.data.empty() || options.data.empty()) return options;
    // Who edits levels or tries something out does it beside the progress that is there.
    if (wanted_.isAsked("edit")) options.data += "/editor";
    if (wanted_.isAsked("won")) options.data += "/tried";
    return options;
}

// Else nobody could answer a question: acts and touches are for what comes after it.
bool WorkshopRun::isPersonThere() const {
    return !wanted_.isHeadless && !wanted_.isAsked("bot") && wanted_.script.empty() &&
           wanted_.touches.empty() && !wanted_.isAsked("talk");
}

void WorkshopRun::clearFolder(const Options& options) {
    std::error_code ignored;
    if (options.data.ends_with("/tried") && wanted_.data.empty())
        for (auto& old : std::filesystem::directory_iterator(options.data, ignored))
            if (old.path().filename() != "lock") std::filesystem::remove_all(old, ignored);

    if (!options.data.empty() && std::filesystem::exists(options.data + "/ud.json")) return;
    if (wanted_.stars) gifts_[PlayerWallet::starResource] = wanted_.stars;
    for (const char* tool : {RuxaResources::boostHammerResourceName, RuxaResources::boostSwapElements,
                             RuxaResources::boostCross})
        if (wanted_.tools) gifts_[tool] = wanted_.tools;
}

void WorkshopRun::prepare() {
    Workshop::find()->open();
    GameRun::prepare();
    auto& levels = wanted_.levels;
    if (!levels.board.empty())
        GameSceneLoader::ownBoard = readBoard(levels.board);
    else if (levels.pack == "night") // another board of a level that is there already
        GameSceneLoader::ownBoard =
            ShippedBoards::read(Device::shippedFolder(), LevelImporter::nightBoardOf(levels.first));
    bool isNight = levels.pack == "night" && GameSceneLoader::ownBoard;
    if (levels.isAsked || !levels.board.empty())
        RuxaSimpleLoaderView::levelToPlay =
            (levels.pack.empty() || isNight ? "" : levels.pack + "/") + std::to_string(levels.first);
    if (!levels.karma.empty()) UserProfileKarmaController::forcedKarma = levels.karma[0];
    if (levels.adaptivity) AdaptivityVersionController::forcedVersion = levels.adaptivity;
    GameSceneLoader::hasNoLessons = levels.hasNoLessons;
    if (wanted_.isAsked("bot")) BotPlayer::playEachLevel();
}

// A game in a window brings one along when the build names none.
std::string WorkshopRun::server() {
    if (wanted_.isAsked("edit")) return "";
    bool isWanted = wanted_.server == "own";
    bool hasNone = wanted_.server.empty() && !wanted_.isHeadless &&
                   CustomBuildSettings::instance()->releaseServers.serverUrl.empty();
    if (wanted_.isOffline || (!isWanted && (!hasNone || wanted_.ownServer.empty()))) return wanted_.server;
    Options options = this->options();
    if (options.data.empty()) throw Error("a server of one's own needs --data FOLDER");
    try {
        ownServer_.emplace(wanted_.ownServer, std::filesystem::absolute(options.data), options.content);
        return ownServer_->address();
    } catch (const Error& error) {
        Log::warning(error.what());
        return "";
    }
}

SceneLoad WorkshopRun::loadFirstScene() {
    if (wanted_.scene.empty()) return GameRun::loadFirstScene();
    auto scene = ScenesContainer::instance()->getSceneDescription(wanted_.scene);
    if (scene && scene->type == SceneType::Lobby)
        throw Error(wanted_.scene + " needs the player's data; a start without --scene leads there");
    return Scenes::load(wanted_.scene);
}

void WorkshopRun::giveGifts() {
    if (gifts_.empty()) return;
    if (auto resources = D::i<BaseResourcesController>())
        for (auto& [name, amount] : std::exchange(gifts_, {})) resources->setResourceValue(name, amount);
}

// The first scene in which the player can do something is the level that was asked for.
void WorkshopRun::expectLevel() {
    auto scene = SceneLoaderManager::activeSceneType();
    isLevelThere_ |= scene == SceneType::InGame;
    if (isLevelThere_ || scene != SceneType::Lobby) return;
    throw Error("level " + RuxaSimpleLoaderView::levelToPlay + " can't be opened; --debug tells why");
}

bool WorkshopRun::step(Engine& engine) {
    if (ownServer_) ownServer_->watch();
    touches_.play(frame_);
    hand_.play();
    giveGifts();
    if (!act()) return false;
    if (series_ ? !series_->step(engine, stepLength(), hand_.isPlayed()) : !engine.step(stepLength()))
        return false;
    if (wanted_.levels.isAsked) expectLevel();
    look(engine);
    if (frame_ == wanted_.shot.at) engine.screenshot(wanted_.shot.file);
    if (frame_ == wanted_.frames && series_)
        throw Error("no " + wanted_.shot.from + " came, or it lasted longer than --frames");
    if (frame_ == wanted_.frames && !hand_.rest().empty()) throw Error(hand_.rest());
    if (ownServer_) ownServer_->followClock();
    return true;
}

}
