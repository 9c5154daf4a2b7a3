#include "tools/runs/PictureSeries.h"

#include "app/scenes/SceneCurtain.h"
#include "app/scenes/SceneLoaderManager.h"
#include "core/ports/IDialogueController.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/Engine.h"
#include "engine/base/Error.h"
#include "engine/base/Stopwatch.h"
#include "engine/base/Text.h"
#include "engine/base/Workers.h"
#include "level/session/FMInGameCycleController.h"
#include "ui/popups/IPopupManager.h"

namespace game {

namespace {

// Without what the game's workers would do.
double frameClock() { return Stopwatch::processorTime() - Workers::secondsOnMainThread(); }

// The player sees the picture before a long frame for longer, and that doesn't show on a closed curtain.
bool isCurtainClosed() {
    auto curtain = SceneCurtain::instance();
    return curtain && curtain->isStill();
}

}

PictureSeries::PictureSeries(const RunArguments& arguments) : arguments_(arguments) {
    auto parts = Text::split(arguments.shot.from, "+");
    event_ = parts.front();
    auto delay = parts.size() > 1 ? Text::parse<double>(parts[1]) : 0;
    static const std::set<std::string> events{"launch", "change", "start", "rest", "move",
                                              "win",    "loss",   "popup", "talk"};
    if (!events.contains(event_) || parts.size() > 2 || !delay || *delay < 0)
        throw Error(
            "--shot-from knows no " + arguments.shot.from +
            "; it needs launch, change, start, rest, move, win, loss, popup or talk, then perhaps +SECONDS");
    delay_ = *delay;
}

bool PictureSeries::hasBegun(bool isMovePlayed) {
    if (event_ == "launch") return true;
    if (event_ == "move") return isMovePlayed;
    if (event_ == "change") { // of the scene, from the lobby on
        auto scenes = SceneLoaderManager::instance();
        bool isChanging = scenes && scenes->isLoading();
        if (!isChanging) hasStood_ = SceneLoaderManager::activeSceneType() != SceneType::Preloader;
        return isChanging && hasStood_;
    }
    if (event_ == "popup") {
        auto popups = D::i<IPopupManager>();
        return popups && popups->isPopupOpenedOrOpening();
    }
    if (event_ == "talk") {
        auto dialogues = D::i<IDialogueController>();
        return dialogues && dialogues->isConversationActive();
    }
    auto session = S::di<FMInGameCycleController>();
    if (!session) return false;
    GameResult result = session->currentGameResult();
    if (event_ == "win") return result == GameResult::preWin || result == GameResult::win;
    if (event_ == "loss") return result == GameResult::preLoss || result == GameResult::loss;
    if (event_ == "start") return session->currentInGameState() == InGameState::resumed;
    return session->isUserInterventionAwaiting() && !session->isSomethingHappening() &&
           !session->canSomethingHappen();
}

bool PictureSeries::step(Engine& engine, double seconds, bool isMovePlayed) {
    bool wasClosed = isCurtainClosed();
    double begin = frameClock();
    if (!engine.step(seconds)) return false;
    double taken = wasClosed ? 0 : frameClock() - begin;
    if (frame_ < 0 && !hasBegun(isMovePlayed)) return true;
    ++frame_;
    int shown = frame_ - int(std::lround(delay_ / seconds));
    if (shown < 0) return true;
    times_ += Text::format(" {0:0.0}", taken * 1000);
    if (shown % arguments_.shot.every == 0) {
        auto number = std::to_string(frame_);
        std::string name = arguments_.shot.file.substr(0, arguments_.shot.file.size() - 4) + "-" +
                           std::string(5 - std::min<size_t>(5, number.size()), '0') + number + ".png";
        engine.screenshot(name);
    }
    if (shown * seconds < arguments_.shot.length) return true;
    std::printf("milliseconds of each frame:%s\n", times_.c_str());
    return false;
}

}
