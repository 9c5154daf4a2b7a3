/*
 * Starts the game in the player's folder and drives its frames. playOn() settles the options,
 * takes the lock on the folder, builds the engine, lets the launching acts begin, loads the first
 * scene and then steps until the engine ends or the asked number of frames is reached. The order
 * matters: nothing touches the folder before the lock is held. A NoGame on the way ends in
 * explain(), which tells the player; any other error passes through play() to the caller.
 */
#include "main/GameRun.h"

#include "core/i18n/Localization.h"
#include "core/settings/CustomBuildSettings.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Project.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/device/sdk/IdentitySdk.h"
#include "engine/draw/Window.h"
#include "engine/libs/Web.h"
#include "lobby/light/FXDisabler.h"
#include "outreach/links/LinkAct.h"
#include "outreach/reminders/DesktopNotifications.h"
#include "telemetry/PlayerConsent.h"

#include <pwd.h>
#include <unistd.h>

namespace game {

using Clock = std::chrono::steady_clock;

// Empty when there is no home.
static std::string playersFolder() {
    // A variable that is set but empty counts as not set. With HOME=/home/me the result is
    // /home/me/.local/share/island.
    if (const char* folder = std::getenv("XDG_DATA_HOME"); folder && *folder)
        return folder + std::string("/island");
    const char* home = std::getenv("HOME");
    // The user database is asked only when HOME gives nothing. It may know no such user, and then
    // the result is empty.
    const passwd* user = home && *home ? nullptr : getpwuid(getuid());
    if (user) home = user->pw_dir;
    return home && *home ? home + std::string("/.local/share/island") : "";
}

Options GameRun::options() const {
    Options options;
    options.content = std::filesystem::canonical("/proc/self/exe").replace_filename("content");
    options.data = arguments_.data;
    options.width = arguments_.width;
    options.height = arguments_.height;
    if (arguments_.isHeadless) {
        options.display = Display::None;
        options.network = !arguments_.server.empty(); // without it each run is the same
        options.seed = 1;
    } else {
        options.network = !arguments_.isOffline;
        // Only a run with a window falls back to this folder. A headless one without --data keeps
        // the empty name, and so takes no lock.
        if (options.data.empty()) options.data = playersFolder();
    }
    return options;
}

SceneLoad GameRun::loadFirstScene() {
    auto project = Assets::load<Project>("project");
    if (!project || project->scenes.empty())
        throw NoGame("game_damaged", "the packed content names no first scene");
    // The load may still be going on when this returns; playOn() looks after each step whether it
    // failed.
    return Scenes::load(project->scenes[0]);
}

// The game that runs already looks at the link when the player comes back to it.
bool GameRun::handsLinkOver(const std::string& folder) const {
    // Only the first link among the acts is handed over.
    for (auto& act : arguments_.actsOf(Act::When::Launching))
        if (auto link = std::dynamic_pointer_cast<LinkAct>(act)) {
            bool isTaken = IdentitySdk::handOver(link->address(), folder);
            if (isTaken) std::puts("The game runs already, and has the link.");
            return isTaken;
        }
    return false;
}

void GameRun::prepare() {
    for (auto& act : arguments_.actsOf(Act::When::Launching)) {
        // Each act is checked right before it begins, so earlier ones have already begun when a
        // later one is checked.
        act->checkChoices();
        act->begin();
    }
}

bool GameRun::play() {
    try {
        playOn();
        return true;
    } catch (const NoGame& reason) {
        // The engine has to go first, because explain() builds another one for its message.
        engine_.reset();
        explain(reason);
        return false;
    }
}

void GameRun::playOn() {
    // A plain Error, which play() doesn't catch: without a display explain() could not show its
    // window either.
    if (!arguments_.isHeadless && !Window::isPossible())
        throw Error("There is no display here; ./play --headless plays without one.");
    Options options = this->options();
    if (options.data.empty() && !arguments_.isHeadless)
        throw NoGame("no_home", "There is no home folder; --data FOLDER says where to keep the progress.");
    if (!options.data.empty()) lock_.emplace(options.data);
    // Handing over the link counts as success: playOn() returns quietly, and this copy starts no
    // engine.
    if (lock_ && lock_->isTaken() && handsLinkOver(options.data)) return;
    if (lock_ && lock_->isTaken())
        throw NoGame("game_runs_already", "Another copy of the game runs with " + options.data);

    // Stands after the lock, so that the folder of a running game is never cleared.
    clearFolder(options);
    // Kept in a member that is declared after lock_, so it is destroyed first and the folder stays
    // locked until the engine is gone.
    Engine& engine = engine_.emplace(options);
    PlayerConsent::isPersonThere = isPersonThere();
    FXDisabler::isMeasuring = !arguments_.isHeadless; // where a frame takes what it is told to
    DesktopNotifications::startsPrograms = !arguments_.isHeadless;
    Screen::setNotch(arguments_.safe);
    prepare();
    if (arguments_.isOffline) Device::facts().online = false;
    if (std::string address = server(); !address.empty()) {
        auto build = CustomBuildSettings::instance();
        // Both lists are replaced, so it makes no difference which of them the build uses.
        build->debugServers = build->releaseServers = ServersDescription::allAt(address);
    }
    SceneLoad firstScene = loadFirstScene();
    do {
        auto begin = Clock::now();
        ++frame_;
        if (!step(engine)) break;
        if (firstScene.failed()) throw NoGame("game_damaged", "the first scene can't be loaded");
        if (arguments_.isHeadless) { // as fast as can be, but for answers
            // The continue still goes through the test of the frame count below. It skips the
            // measuring, so lastFrame_ keeps its 1/60 and headless steps are all equal.
            Web::wait(stepLength());
            continue;
        }
        engine.waitForNextStep(begin);
        // After a long halt, say 3 seconds, the game moves on by a tenth of a second only, instead
        // of one huge step.
        lastFrame_ = std::min(0.1, std::chrono::duration<double>(Clock::now() - begin).count());
    } while (frame_ != arguments_.frames);
}

// In the player's language, if it can be had. Ends without writing anything: the folder may be another one's.
void GameRun::explain(const NoGame& reason) const {
    std::fprintf(stderr, "%s\n", reason.what());
    if (arguments_.isHeadless) std::_Exit(1);
    Options options = this->options();
    std::string title = options.title;
    options.display = Display::None;
    options.sound = options.network = false;
    Engine engine(options);
    Window::showMessage(title,
                        Localization::exists(reason.key) ? Localization::get(reason.key) : reason.what());
    // Leaves without running destructors, so neither this engine nor the run's lock does any work
    // at the end.
    std::_Exit(1);
}

}
