/*
 * Plays videos and sounds, switches music, waits for or releases the loading screen, and shows or
 * hides lobby signs, buttons and a full-screen picture for the story's scripts. A command takes
 * its text parameters in play() and is over with stop(). Where the script has to wait, stop()
 * comes from a callback or a steplet; otherwise play() calls it itself. The wait for the loading
 * screen is one shared helper, used by a command and by the object that holds back a video.
 */
#include "quests/commands/MediaCommands.h"

#include "app/panel/UIPanelItemsController.h"
#include "app/scenes/SceneLoaderManager.h"
#include "app/video/VideoLoader.h"
#include "app/video/VideoPlayerController.h"
#include "core/log/DebugConsole.h"
#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "dialogue/lines/IDialogueUI.h"
#include "lobby/panels/LobbyButtonsToggler.h"
#include "ui/sound/AudioManager.h"
#include "ui/sound/IPlaylistController.h"

namespace game {

DESCRIBE(SequencerCommandPlayVideo) { d.base<SequencerCommand>(); }
DESCRIBE(SequencerCommandPlaySound) { d.base<SequencerCommandSound>(); }
DESCRIBE(SequencerCommandSwitchMusic) { d.base<SequencerCommand>(); }
DESCRIBE(SequencerCommandWaitForPreloader) { d.base<SequencerCommand>(); }
DESCRIBE(SequencerCommandStopHoldingLoader) { d.base<SequencerCommand>(); }
DESCRIBE(SequencerCommandToggleUI) { d.base<SequencerCommand>(); }
DESCRIBE(SequencerCommandOpenBack) { d.base<SequencerCommand>(); }

namespace {

// The manager is fetched anew in each round, so the wait ends when loading is done, and also when
// the manager is gone or was never there.
Steplet untilLoaded() {
    while (SceneLoaderManager::instance() && SceneLoaderManager::instance()->isLoading()) co_yield nullptr;
}

// It runs on the immortal host: the command may be gone by then.
struct LoadingScreenIsGone : IAwaitable {
    Steplet execute() override { return StepletRunner::immortalInstance()->runSteplet(untilLoaded()); }
};

}

void SequencerCommandPlayVideo::play(const Value&) {
    std::string bundle = getParameter(0), path = getParameter(1);
    if (bundle.empty() || path.empty()) {
        Toast::logWithConsole("SequencerCommandPlayVideo: Bad parameters| BundleName: " + bundle +
                                  "Path To Asset: " + path,
                              Toast::LogLevel::Debug, 4);
        return stop();
    }
    // The asset's name is what follows the last slash: "story/arrival" gives "arrival". Without a
    // slash rfind() gives npos, and npos + 1 wraps to 0, so the whole path is the name.
    PathAndBundleNamePair video{path.substr(path.rfind('/') + 1), path, bundle};
    startSteplet(VideoLoader::loadAsset(video, {this, &SequencerCommandPlayVideo::onLoaded}));
}

void SequencerCommandPlayVideo::onLoaded(const std::string& path) {
    auto player = D::i<VideoPlayerController>();
    if (path.empty() || !player) {
        DebugConsole::log("Video not started");
        return stop();
    }
    // Listening begins before play(), so an end that is reported early is not missed. With "false"
    // the command is over before the video has begun.
    if (getParameterAsBool(2, true))
        listen(player->playbackFinished, {this, &SequencerCommandPlayVideo::onFinished});
    else
        stop();
    player->play(path, std::make_shared<LoadingScreenIsGone>());
}

void SequencerCommandPlayVideo::onFinished() { stop(); }

void SequencerCommandPlaySound::play(const Value& parameter) {
    // The base class does the waiting for "gull,false,true". With "gull,true,true" the sound is
    // started here and the command ends at once; without a name it just ends.
    if (!getParameterAsBool(1) && getParameterAsBool(2) && !getParameter(0).empty())
        return SequencerCommandSound::play(parameter);
    if (!getParameter(0).empty()) AudioManager::instance()->soundController().play(getParameter(0));
    stop();
}

void SequencerCommandSwitchMusic::play(const Value&) {
    stop();
    if (auto music = S::di<IPlaylistController>())
        music->switchPlaylist(getParameter(0), true);
    else
        DebugConsole::log("No playlist controller found", LogType::Error);
}

void SequencerCommandWaitForPreloader::play(const Value&) { startSteplet(wait()); }

Steplet SequencerCommandWaitForPreloader::wait() {
    co_yield untilLoaded();
    stop();
}

// The command is over before the release begins, so the release runs on the immortal runner and
// does not depend on this command.
void SequencerCommandStopHoldingLoader::play(const Value&) {
    stop();
    auto scenes = SceneLoaderManager::instance();
    if (!scenes)
        return DebugConsole::log("sceneLoaderManager is null, failed to release loader " + fromEntryInfo,
                                 LogType::Error);
    StepletRunner::immortalInstance()->runSteplet(scenes->stopHoldingLoader());
    DebugConsole::log("Releasing loader from screenplay " + fromEntryInfo);
}

void SequencerCommandToggleUI::play(const Value&) {
    bool isShown = getParameterAsBool(0, true);
    // The signs are skipped when the scene has no controller for them; the buttons are switched in
    // either case.
    if (auto signs = S::di<UIPanelItemsController>()) isShown ? signs->show(true) : signs->hide(true);
    isShown ? LobbyButtonsToggler::showAll() : LobbyButtonsToggler::hideAll();
    stop();
}

void SequencerCommandOpenBack::play(const Value&) {
    stop();
    auto ui = S::di<IDialogueUI>();
    std::string picture = getParameter(0, "true");
    if (ui && picture.empty())
        ui->unsetBack();
    else if (ui && !ui->setBack(picture))
        DebugConsole::log("Failed to set back " + picture, LogType::Error);
}

}
