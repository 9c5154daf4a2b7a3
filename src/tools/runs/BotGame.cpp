/*
 * Builds an engine without display or network, puts a session into it and lets a BotPlayer play it
 * frame by frame. playOn is the path of one game: load the board, add the watch and the helpers,
 * start, step the engine until the bot is done, an error turns up or the move limit is reached,
 * then read the outcome while the session still exists. playMany runs such games through
 * Processes, each with a seed of its own.
 */
#include "tools/runs/BotGame.h"

#include "core/registry/ComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/base/Random.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "level/adaptive/karma/AdaptivityVersionController.h"
#include "level/adaptive/karma/UserProfileKarmaController.h"
#include "level/boosts/StartBoostersQueueController.h"
#include "level/bots/AdaptivityBotPlayerGridInputController.h"
#include "level/bots/AutoShufflePlayerGridInputController.h"
#include "level/bots/BotLoseScenario.h"
#include "level/bots/BotStartScenario.h"
#include "level/bots/HintFollower.h"
#include "models/catalogue/SeasonModel.h"
#include "models/config/BundledLevelsPack.h"
#include "models/ingame/InGameModelFixes.h"
#include "models/ingame/LevelImporter.h"
#include "models/ingame/ShippedBoards.h"
#include "tools/runs/BoardFile.h"
#include "tools/runs/BotPlayer.h"
#include "tools/runs/FirstError.h"
#include "tools/runs/Processes.h"

namespace game {

namespace {

constexpr int mostMoves = 500; // if they never run out

struct Slices : ICollectTournament {
    std::string targetBlockView() const override { return "cyanBlock"; }
};

// Called on each frame of a game that goes on until it is won. A clock at 4 gets 30 more and
// stands at 34; one at 5 is left alone. Moves aren't touched here.
void giveTime(const FMInGameCycleController& session) {
    constexpr int fewSeconds = 5, more = 30;
    for (auto& resource : session.currentInGameResources())
        if (resource->isSeconds() && resource->amount() < fewSeconds) resource->modifyAmount(more);
}

// The content folder is looked for beside the executable, whatever the working directory is. That
// relies on Linux's /proc, and canonical throws when the path can't be resolved.
Options withoutPictures(uint64_t seed, std::string playersFolder) {
    Options options;
    options.content = std::filesystem::canonical("/proc/self/exe").replace_filename("content");
    options.data = std::move(playersFolder);
    options.display = Display::None;
    options.network = false;
    options.seed = seed;
    return options;
}

}

BotStage::BotStage(uint64_t seed, std::string playersFolder)
    : engine(withoutPictures(seed, std::move(playersFolder))), camera(SceneNode::create("Main Camera")) {
    // Nothing is drawn, but BotPlayer turns board positions into screen points through
    // Camera::main(), so the stage needs a camera all the same.
    camera->tag = "MainCamera";
    auto lens = camera->add<Camera>();
    lens->orthographic = true;
    lens->size = 4;
}

// The first source that applies is used: a level text, the shipped boards when no pack is named,
// the night boards, then the bundle of the pack. A bad level text throws; a missing bundle or pack
// asset gives null, which load turns into an error.
std::shared_ptr<InGameModel> BotGame::readLevel() const {
    if (hasSlices) ComponentProvider::registerComponent<ICollectTournament>(std::make_shared<Slices>());
    if (!board.empty()) return readBoard(board);
    if (pack.empty()) return ShippedBoards::read(Device::shippedFolder(), level);
    if (pack == "night")
        return ShippedBoards::read(Device::shippedFolder(), LevelImporter::nightBoardOf(level));
    auto bundle = Bundle::named(pack);
    // A bundle that isn't known by its name is opened from the "bundles" folder beside the shipped
    // one.
    if (!bundle) bundle = Bundle::open(Device::shippedFolder().parent_path() / "bundles" / pack);
    auto levels = bundle ? bundle->load<BundledLevelsPack>(BundledLevelsPack::path) : nullptr;
    return levels ? levels->readBoard(level) : nullptr;
}

void BotGame::load(const Ref<FMInGameCycleController>& session) const {
    auto lvl = std::make_shared<LvlModel>(level, std::to_string(level));
    lvl->setTitle(lvl->name());
    lvl->setInGame(readLevel());
    if (!lvl->inGame()) throw Error("there is no level " + std::to_string(level));
    auto episode = std::make_shared<EpisodeModel>(1, "bot");
    episode->setSeason(std::make_shared<SeasonModel>(RuxaPreWinExploder::chestSeason, "bot"));
    lvl->setEpisode(episode); // so that each win has its show
    // Comes before loadBoard, so that version and karma are already forced when the session gets
    // the level.
    adapt(*lvl->inGame());
    session->loadBoard(lvl);
}

// The search is on only where somebody knows how levels adapt.
void BotGame::adapt(const InGameModel& level) const {
    if (!karma && !adaptivity) return;
    constexpr int usual = AdaptivityVersionModel::penaltyOnKarmaOn;
    int own = level.adaptivityVersion;
    // The version asked for goes first, then the level's own, then the usual one, with 0 meaning
    // unset: adaptivity 0 and a level version of 3 give 3.
    AdaptivityVersionController::forcedVersion = adaptivity ? adaptivity : own ? own : usual;
    UserProfileKarmaController::forcedKarma = karma.value_or(0);
    std::make_shared<AdaptivityVersionController>()->make();
}

// Without a matching name bot.chooser isn't set here, and the bot falls back on its own choose().
// "chance" works that way too, only with randomChance raised to 1.
void BotGame::choosePlayer(BotPlayer& bot, SceneNode& session) const {
    bot.randomChance = chooser == "chance" ? 1 : randomChance;
    if (chooser == "estimate") bot.chooser = session.add<AutoShufflePlayerGridInputController>();
    if (chooser == "search") bot.chooser = session.add<AdaptivityBotPlayerGridInputController>();
    if (chooser == "hints") bot.chooser = session.add<HintFollower>();
    if (bot.chooser) session.add<BotStartScenario>();
}

BotGame::Result BotGame::playOn(BotStage& stage) const {
    FirstError error;
    auto session = SceneNode::create("Session")->add<FMInGameCycleController>();
    auto bot = session->node()->add<BotPlayer>();
    stage.engine.step(1 / 60.0);

    load(session);
    auto watch = session->node()->add<BoardWatch>();
    watch->init(session);
    Result result;
    // Notes what is left at the moment preWin begins, not after the loop. With several resources
    // the amount of the last one stays; a game that never reaches preWin keeps 0.
    Action<GameResult, GameResult> onResult([&](GameResult, GameResult now) {
        if (now == GameResult::preWin)
            for (auto& resource : session->currentInGameResources()) result.movesLeft = resource->amount();
    });
    session->currentGameResultChangeEventHandler.add(onResult);
    choosePlayer(*bot, *session->node());
    if (isUntilWon) session->node()->add<BotLoseScenario>();
    if (uses) {
        auto boosts = instantiate(Assets::load<SceneNode>("Boosts"), session->node())->get<BoostSwitcher>();
        auto boost = boosts->boostFor(tool);
        using Queue = StartBoostersQueueController;
        // A LocalBoost needs a place on the board, so the bot keeps it and aims it during play.
        // Any other boost goes into the queue for the start.
        if (auto aimed = boost.as<LocalBoost>())
            bot->takeTool(aimed, uses);
        else
            session->node()->add<Queue>()->addBoostsToQueue(
                std::vector<Queue::BoostUsingSettings>{{boost, uses}});
    }
    // Whoever watches is let in before startGame, so as not to miss its events. The bot's init
    // comes last, because its patience is counted from there.
    if (onBegin) onBegin(session);
    session->startGame();
    session->resume();
    bot->init(session);
    while (!bot->isOver() && error.text().empty() && session->currentStep() < mostMoves) {
        // The bot taps at screen points, so the camera has to follow the current sector before
        // each step. The step is a fixed 1/60 s, however long it takes to compute.
        Vec2 centre = session->grid()->currentSector().sectorRect().centre();
        stage.camera->setPosition({centre.x, centre.y, -10});
        if (isUntilWon) giveTime(*session);
        stage.engine.step(1 / 60.0);
    }
    result.isWon = session->currentGameResult() == GameResult::win;
    result.moves = session->currentStep();
    if (auto* moves = InGameResource::movesOf(session->currentInGameResources()))
        result.movesTotal = moves->inGameResourceModel->startAmount();
    result.gold = result.isWon ? session->preWin()->totalReward() : 0;
    result.progress = session->progress();
    result.board = watch->notes();
    std::string complaint = error.text();
    // An error from the engine goes before the bot's own complaint. At the move limit the bot
    // isn't asked, since the limit and not the bot ended that game.
    if (complaint.empty() && result.moves < mostMoves) complaint = bot->complaint();
    result.isFaulty = !complaint.empty();
    if (result.isFaulty)
        std::printf("level %d seed %llu: %s\n", level, static_cast<unsigned long long>(seed),
                    complaint.c_str());
    stage.engine.step(1 / 60.0); // the end is told
    // Has to happen before the return, as the handler on the session refers to locals of this
    // call.
    destroyNow(session->node());
    return result;
}

// Seed 7 and a count of 3 play the seeds 7, 8 and 9, each on a copy. A game without a result still
// takes its place as a faulty one, so entry i belongs to seed + i, and the message can work out
// the seed from the size so far.
std::vector<BotGame::Result> BotGame::playMany(int count) const {
    auto played = Processes::run<Result>(count, [&](int i) {
        BotGame game = *this;
        game.seed += uint64_t(i);
        return game.play();
    });
    std::vector<Result> results;
    for (auto& result : played) {
        if (!result)
            std::printf("level %d seed %llu: the game broke off\n", level,
                        static_cast<unsigned long long>(seed + results.size()));
        results.push_back(result.value_or(Result{.isFaulty = true}));
    }
    return results;
}

}
