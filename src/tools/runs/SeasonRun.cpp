#include "tools/runs/SeasonRun.h"

#include "core/eventbus/GameEvents.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEModelManager.h"
#include "data/parameters/GameParameters.h"
#include "engine/base/Log.h"
#include "level/Events.h"
#include "level/adaptive/karma/AdaptivityVersionController.h"
#include "level/adaptive/karma/FMUserProfile.h"
#include "level/adaptive/karma/FMUserProfileController.h"
#include "tools/runs/BotJournal.h"
#include "tools/runs/Processes.h"
#include "tools/runs/RunFolder.h"

namespace game {

namespace {

constexpr int stuckAfter = 4; // tries

std::shared_ptr<FMUserProfile> profile() {
    return std::dynamic_pointer_cast<FMUserProfile>(D::i<UserProfileController>()->userProfile());
}

void startProfile(Engine& engine, int wonLevels) {
    ComponentProvider::registerInSingleScope<GameEventManager>();
    std::make_shared<GameParameters>(false)->make();
    ComponentProvider::registerInSingleScope<FMUserProfileController>()->init();
    for (int frame = 0; frame < 10; ++frame) engine.step(1 / 60.0);
    std::make_shared<AdaptivityVersionController>()->make();
    if (profile()->maximalWonLevel() < wonLevels) profile()->setMaximalWonLevel(wonLevels);
}

// As the scenarios of a level do.
void tellProfile(const Ref<FMInGameCycleController>& session) {
    notify(LevelStarted{});
    session->currentGameResultChangeEventHandler.add({session, [](GameResult, GameResult now) {
                                                          if (now == GameResult::win) notify(LevelWon{});
                                                          if (now == GameResult::preLoss) notify(LevelLost{});
                                                      }});
}

}

bool SeasonRun::play() {
    Log::setFilter(Log::Level::Warning);
    bool isGood = true;
    std::printf("players  karma  tries a level  won at once  after one that wasn't  more than %d  most  "
                "after 3 losses above 4  after 5 wins below 0\n",
                stuckAfter);
    for (const Kind& kind :
         {Kind{"usual", 0, false}, {"usual", 0, true}, {"weak", 0.3f, false}, {"weak", 0.3f, true}}) {
        std::vector<Season> seasons;
        for (auto& season : Processes::run<Season>(players_, [&](int i) { return playSeason(kind, i + 1); }))
            seasons.push_back(season.value_or(Season{.isFaulty = true}));
        isGood &= std::ranges::none_of(seasons, &Season::isFaulty);
        print(kind, seasons);
    }
    return isGood;
}

SeasonRun::Season SeasonRun::playSeason(const Kind& kind, int player) const {
    std::string folder = arguments_.data;
    if (!folder.empty())
        folder +=
            std::string("/") + kind.name + (kind.hasKarma ? "-karma-" : "-plain-") + std::to_string(player);
    if (!folder.empty() && !RunFolder::isOf(folder, arguments_.command)) {
        std::filesystem::remove_all(folder);
        RunFolder::claim(folder, arguments_.command);
    }
    BotStage stage(std::max<uint64_t>(1, arguments_.seed) + uint64_t(player), folder);
    if (kind.hasKarma) {
        if (arguments_.levels.adaptivity)
            AdaptivityVersionController::forcedVersion = arguments_.levels.adaptivity;
        startProfile(stage.engine, arguments_.levels.first - 1);
    }

    auto levels = BotJournal::catalogue(arguments_);
    BotRunningState state;
    if (BotRunningState::exists()) state = BotRunningState::load(*levels);
    if (state.levelPassQueue.empty()) {
        state.levelPassQueue = levels->getModels<LvlModel>();
        state.passMode = BotRunningState::playerMode;
        state.players.emplace_back(player).randomChance = kind.randomChance;
        state.maxPlayerPasses = 30 * int(state.levelPassQueue.size());
        state.isGamePlayAdaptivity = kind.hasKarma;
    }
    Season season;
    int losses = 0, wins = 0; // in a row
    while (auto level = state.beginNextLevel()) {
        BotGame game{.level = level->id, .pack = arguments_.levels.pack, .randomChance = kind.randomChance};
        if (kind.hasKarma) game.onBegin = tellProfile;
        auto result = game.playOn(stage);
        season.isFaulty |= result.isFaulty;
        state.passesInfo.push_back(
            {.level = level, .isWin = result.isWon, .progress = result.progress, .playerID = player});
        if (!folder.empty()) state.save();
        if (!kind.hasKarma) continue;
        losses = result.isWon ? 0 : losses + 1;
        wins = result.isWon ? wins + 1 : 0;
        if (losses >= 3) ++season.losses, season.helped += profile()->currentKarma() > 4;
        if (wins >= 5 && level->id >= 24) ++season.wins, season.resisted += profile()->currentKarma() < 0;
    }
    for (auto& pass : state.passesInfo)
        if (pass.level && pass.level->id < maxLevels) ++season.tries[size_t(pass.level->id)];
    return season;
}

void SeasonRun::print(const Kind& kind, const std::vector<Season>& seasons) const {
    int levels = 0, tries = 0, atOnce = 0, stuck = 0, most = 0;
    int afterLoss = 0, atOnceAfterLoss = 0; // levels that follow one which took several tries
    int losses = 0, helped = 0, wins = 0, resisted = 0;
    for (auto& season : seasons) {
        int before = 0;
        for (int count : season.tries) {
            levels += count > 0;
            tries += count;
            atOnce += count == 1;
            stuck += count > stuckAfter;
            most = std::max(most, count);
            if (before > 1) afterLoss += count > 0, atOnceAfterLoss += count == 1;
            before = count;
        }
        losses += season.losses, helped += season.helped;
        wins += season.wins, resisted += season.resisted;
    }
    auto percent = [](int part, int all) { return all ? 100.0 * part / all : 0; };
    std::printf("%-7s  %5s  %13.2f  %9.0f %%  %19.0f %%  %9.1f %%  %4d", kind.name,
                kind.hasKarma ? "yes" : "no", double(tries) / std::max(1, levels), percent(atOnce, levels),
                percent(atOnceAfterLoss, afterLoss), percent(stuck, levels), most);
    if (kind.hasKarma)
        std::printf("  %20.0f %%  %18.0f %%", percent(helped, losses), percent(resisted, wins));
    std::printf("\n");
    std::fflush(stdout);
}

}
