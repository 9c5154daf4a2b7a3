#include "app/GameSceneLoader.h"
#include "app/startup/RuxaSimpleLoaderView.h"
#include "core/acts/ActScript.h"
#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/settings/ScenesContainer.h"
#include "data/resources/BaseResourcesController.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Project.h"
#include "engine/base/Error.h"
#include "engine/base/Files.h"
#include "engine/base/FolderLock.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/device/sdk/IdentitySdk.h"
#include "engine/draw/Window.h"
#include "engine/libs/Web.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "goods/claims/PlayerWallet.h"
#include "level/adaptive/karma/AdaptivityVersionController.h"
#include "level/adaptive/karma/UserProfileKarmaController.h"
#include "lobby/light/FXDisabler.h"
#include "main/Arguments.h"
#include "main/BoardFile.h"
#include "main/BotRun.h"
#include "main/OwnServer.h"
#include "main/PictureSeries.h"
#include "main/RunAct.h"
#include "main/StoryBot.h"
#include "main/StoryShots.h"
#include "main/TalkRun.h"
#include "main/TouchScript.h"
#include "main/Workshop.h"
#include "models/config/RuxaResources.h"
#include "models/ingame/LevelImporter.h"
#include "models/ingame/ShippedBoards.h"
#include "outreach/links/LinkAct.h"
#include "outreach/reminders/DesktopNotifications.h"
#include "telemetry/PlayerConsent.h"

#include <pwd.h>
#include <unistd.h>

using namespace game;
using Clock = std::chrono::steady_clock;
using Acts = std::vector<std::shared_ptr<Act>>;

namespace {

// Why there is no game, by the key of a text for the player.
struct NoGame : Error {
    NoGame(const std::string& key, const std::string& text) : Error(text), key(key) {}
    std::string key;
};

// Empty when there is no home.
std::string playersFolder() {
    if (const char* folder = std::getenv("XDG_DATA_HOME"); folder && *folder)
        return folder + std::string("/island");
    const char* home = std::getenv("HOME");
    const passwd* user = home && *home ? nullptr : getpwuid(getuid());
    if (user) home = user->pw_dir;
    return home && *home ? home + std::string("/.local/share/island") : "";
}

Options engineOptions(const Arguments& arguments) {
    Options options;
    options.content = std::filesystem::canonical("/proc/self/exe").replace_filename("content");
    options.data = arguments.data;
    options.width = arguments.width;
    options.height = arguments.height;
    options.seed = arguments.seed;
    options.record = arguments.record;
    if (arguments.isHeadless) {
        options.display =
            arguments.shot.empty() && arguments.shots.empty() ? Display::None : Display::Picture;
        options.network = !arguments.server.empty(); // without it each run is the same
        if (!options.seed) options.seed = 1;
    } else {
        options.network = !arguments.isOffline;
        if (options.data.empty()) options.data = playersFolder();
    }
    return options;
}

// The game works on copies of what is shipped, until a release raises its version.
void dropCopies(const Options& options) {
    std::filesystem::path copies = options.data;
    std::error_code ignored;
    for (auto& shipped : std::filesystem::directory_iterator(options.content + "/shipped", ignored))
        std::filesystem::remove(copies / shipped.path().filename(), ignored);
}

SceneLoad loadFirstScene(const std::string& name) {
    if (auto scene = ScenesContainer::instance()->getSceneDescription(name);
        scene && scene->type == SceneType::Lobby)
        throw Error(name + " needs the player's data; a start without --scene leads there");
    if (!name.empty()) return Scenes::load(name);
    auto project = Assets::load<Project>("project");
    if (!project || project->scenes.empty())
        throw NoGame("game_damaged", "the packed content names no first scene");
    return Scenes::load(project->scenes[0]);
}

// Without the help of a graphics card nothing else keeps frames from following each other at once.
void waitForNextFrame(Clock::time_point begin) {
    int rate = Time::targetFrameRate();
    std::this_thread::sleep_until(begin + std::chrono::duration<double>(1.0 / (rate > 0 ? rate : 60)));
}

// The address that takes the place of the build's servers, or nothing.
std::string serverOf(const Arguments& arguments, const Options& options, std::optional<OwnServer>& own) {
    bool isWanted = arguments.server == "own";
    bool hasNone = arguments.server.empty() && !arguments.isHeadless &&
                   CustomBuildSettings::instance()->releaseServers.serverUrl.empty();
    if (arguments.isOffline || (!isWanted && (!hasNone || arguments.ownServer.empty())))
        return arguments.server;
    if (options.data.empty()) throw Error("a server of one's own needs --data FOLDER");
    try {
        own.emplace(arguments.ownServer, std::filesystem::absolute(options.data), options.content);
        return own->address();
    } catch (const Error& error) {
        Log::warning(error.what());
        return "";
    }
}

// For a player who has no progress yet, by the names of the resources.
std::map<std::string, int> giftsOf(const Arguments& arguments, const Options& options) {
    if (!options.data.empty() && std::filesystem::exists(options.data + "/ud.json")) return {};
    std::map<std::string, int> gifts;
    if (arguments.stars) gifts[PlayerWallet::starResource] = arguments.stars;
    for (const char* tool : {RuxaResources::boostHammerResourceName, RuxaResources::boostSwapElements,
                             RuxaResources::boostCross})
        if (arguments.tools) gifts[tool] = arguments.tools;
    return gifts;
}

// The game that runs already looks at the link when the player comes back to it.
bool handsLinkOver(const Acts& acts, const std::string& folder) {
    for (auto& act : acts)
        if (auto link = std::dynamic_pointer_cast<LinkAct>(act)) {
            bool isTaken = IdentitySdk::handOver(link->address(), folder);
            if (isTaken) std::puts("The game runs already, and has the link.");
            return isTaken;
        }
    return false;
}

// Else nobody could answer a question: acts and touches are for what comes after it.
bool isPlayedByPerson(const Arguments& arguments) {
    return !arguments.isHeadless && !arguments.isBot && arguments.play.empty() && arguments.touches.empty() &&
           arguments.talk.empty();
}

TouchScript touchesOf(const Arguments& arguments) {
    if (arguments.touches.empty()) return {};
    auto text = Files::read(arguments.touches);
    if (!text) throw Error("can't read " + arguments.touches);
    return TouchScript(*text);
}

bool isAsked(const Acts& acts, const char* name) {
    return std::ranges::any_of(acts, [&](auto& act) { return act->name == name; });
}

// Who edits levels or tries something out does it beside the progress that is there.
void stepAside(std::string& folder, const Acts& launching) {
    if (isAsked(launching, "edit")) folder += "/editor";
    if (!isAsked(launching, "won")) return;
    folder += "/tried";
    if (!FolderLock(folder).isTaken()) std::filesystem::remove_all(folder);
}

// What it has to know before its first scene.
void prepareGame(const Arguments& arguments, const Acts& launching) {
    PlayerConsent::isPersonThere = isPlayedByPerson(arguments);
    if (auto workshop = Workshop::find()) workshop->open();
    for (auto& act : launching) {
        act->checkChoices();
        act->begin();
    }
    FXDisabler::isMeasuring = !arguments.isHeadless; // where a frame takes what it is told to
    Screen::setNotch(arguments.safe);
    if (!arguments.board.empty())
        GameSceneLoader::ownBoard = readBoard(arguments.board);
    else if (arguments.pack == "night") // another board of a level that is there already
        GameSceneLoader::ownBoard =
            ShippedBoards::read(Device::shippedFolder(), LevelImporter::nightBoardOf(arguments.firstLevel));
    bool isNight = arguments.pack == "night" && GameSceneLoader::ownBoard;
    if (arguments.hasLevel || !arguments.board.empty())
        RuxaSimpleLoaderView::levelToPlay = (arguments.pack.empty() || isNight ? "" : arguments.pack + "/") +
                                            std::to_string(arguments.firstLevel);
    if (!arguments.karma.empty()) UserProfileKarmaController::forcedKarma = arguments.karma[0];
    if (arguments.adaptivity) AdaptivityVersionController::forcedVersion = arguments.adaptivity;
    DesktopNotifications::startsPrograms = !arguments.isHeadless;
    GameSceneLoader::hasNoLessons = arguments.hasNoLessons;
    GameSceneLoader::botPlays = arguments.isBot;
    if (arguments.isOffline) Device::facts().online = false;
}

// False when the bot has met a fault.
bool play(const Arguments& arguments) {
    TouchScript touches = touchesOf(arguments);
    auto acts = arguments.actsOf(Act::When::Playing);
    acts.insert(acts.end(), arguments.play.begin(), arguments.play.end());
    ActScript hand(acts);
    std::optional<PictureSeries> series;
    if (arguments.shotEvery) series.emplace(arguments);

    if (!arguments.isHeadless && !Window::isPossible())
        throw Error("There is no display here; ./play --headless plays without one.");
    Options options = engineOptions(arguments);
    auto launching = arguments.actsOf(Act::When::Launching);
    bool isEditor = isAsked(launching, "edit"); // which writes levels through a server of its own
    if (isEditor) options.network = true;
    if (arguments.data.empty() && !options.data.empty()) stepAside(options.data, launching);
    if (options.data.empty() && !arguments.isHeadless)
        throw NoGame("no_home", "There is no home folder; --data FOLDER says where to keep the progress.");
    std::optional<FolderLock> lock;
    if (!options.data.empty()) lock.emplace(options.data);
    if (lock && lock->isTaken() && handsLinkOver(launching, options.data)) return true;
    if (lock && lock->isTaken())
        throw NoGame("game_runs_already", "Another copy of the game runs with " + options.data);
    if (arguments.isFresh && !options.data.empty()) dropCopies(options);
    auto gifts = giftsOf(arguments, options);
    Engine engine(options);
    std::optional<StoryBot> story;
    if (arguments.playsStory) story.emplace(options.seed);
    std::optional<StoryShots> shots;
    if (story && !arguments.shots.empty()) shots.emplace(arguments.shots, story->watch());
    std::optional<TalkRun> talk;
    if (!arguments.talk.empty()) talk.emplace(arguments);
    prepareGame(arguments, launching);
    std::optional<OwnServer> ownServer;
    if (std::string server = isEditor ? "" : serverOf(arguments, options, ownServer); !server.empty()) {
        auto build = CustomBuildSettings::instance();
        build->debugServers = build->releaseServers = ServersDescription::allAt(server);
    }
    SceneLoad firstScene = loadFirstScene(arguments.scene);
    double step = arguments.step > 0 ? arguments.step : 1 / 60.0;
    for (int frame = 1;; frame++) {
        auto begin = Clock::now();
        if (ownServer) ownServer->watch();
        touches.play(frame);
        hand.play();
        if (auto resources = gifts.empty() ? nullptr : D::i<BaseResourcesController>())
            for (auto& [name, amount] : std::exchange(gifts, {})) resources->setResourceValue(name, amount);
        if (story && !(shots && shots->isWaiting())) story->play();
        if (story && story->isOver()) break;
        if (talk && !talk->isOver()) talk->play();
        if (talk && talk->isOver() && !series) break; // pictures go on
        if (series ? !series->step(engine, step, hand.isPlayed()) : !engine.step(step)) break;
        if (firstScene.failed()) throw NoGame("game_damaged", "the first scene can't be loaded");
        if (shots) shots->step(engine);
        if (frame == arguments.shotAt) engine.screenshot(arguments.shot);
        if (frame == arguments.frames && series)
            throw Error("no " + arguments.shotFrom + " came, or it lasted longer than --frames");
        if (frame == arguments.frames) {
            if (!hand.rest().empty()) throw Error(hand.rest());
            break;
        }
        if (ownServer) ownServer->followClock();
        if (arguments.isHeadless) { // as fast as can be, but for answers
            Web::wait(step);
            continue;
        }
        waitForNextFrame(begin);
        if (!arguments.step)
            step = std::min(0.1, std::chrono::duration<double>(Clock::now() - begin).count());
    }
    if (series) return true; // it ends before what is played
    if (talk && arguments.isHeadless) return talk->report();
    return !story || story->report();
}

// In the player's language, if it can be had. Ends without writing anything: the folder may be another one's.
[[noreturn]] void explain(const Arguments& arguments, const NoGame& reason) {
    std::fprintf(stderr, "%s\n", reason.what());
    if (arguments.isHeadless) std::_Exit(1);
    Options options = engineOptions(arguments);
    std::string title = options.title;
    options.display = Display::None;
    options.sound = options.network = false;
    Engine engine(options);
    Window::showMessage(title,
                        Localization::exists(reason.key) ? Localization::get(reason.key) : reason.what());
    std::_Exit(1);
}

}

int main(int count, char** words) {
    Arguments arguments;
    try {
        arguments = Arguments::parse({words + 1, words + count});
        if (arguments.wantsHelp)
            std::fputs(Arguments::help().c_str(), stdout);
        else if (auto runs = arguments.actsOf(Act::When::InsteadOfIt); !runs.empty())
            return std::static_pointer_cast<RunAct>(runs[0])->run(arguments) ? 0 : 1;
        else if (arguments.isBot && !arguments.playsStory && !arguments.frames)
            return BotRun(arguments).play() ? 0 : 1;
        else
            return play(arguments) ? 0 : 1;
    } catch (const NoGame& reason) {
        explain(arguments, reason);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
