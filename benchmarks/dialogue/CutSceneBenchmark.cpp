#include "app/scenes/SceneLoaderManager.h"
#include "benchmarks/MainThreadClock.h"
#include "benchmarks/WithPicture.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/base/Workers.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "level/session/FMInGameCycleController.h"
#include "tests/support/BotPlays.h"
#include "tools/runs/StoryBot.h"
#include "ui/popups/IPopupManager.h"

#include <benchmark/benchmark.h>
#include <thread>

namespace game {

namespace {

// Of the main thread. A worker has done what this frame gave it before the next one begins, so that each run is alike.
double msOfFrame(Engine& engine) {
    double begin = mainThreadSeconds();
    engine.step(1 / 60.0);
    double seconds = mainThreadSeconds() - begin;
    std::atomic<bool> isDone = false;
    Workers::run([&isDone] { isDone = true; });
    while (!isDone) std::this_thread::yield();
    return seconds * 1000;
}

// A new player's first day: each frame of its talks and scenes, and of the second after them, in which all is saved.
void framesOfCutScenes(benchmark::State& state) {
    constexpr double afterTalk = 1; // seconds
    Engine engine(withPicture());
    Workers::start(1);
    BotPlays bot;
    StoryBot player(3);
    Scenes::load("Preloader");
    double slowest = 0, sum = 0, lastTalk = -afterTalk;
    int frames = 0, slow = 0;
    for (auto _ : state)
        while (!player.isOver() && QuestLog::getQuestState("pier_done") != QuestState::Abandoned) {
            player.play();
            if (DialogueManager::isConversationActive()) lastTalk = Time::real();
            engine.setDrawn(!S::di<FMInGameCycleController>());
            double ms = msOfFrame(engine);
            if (Time::real() - lastTalk > afterTalk || SceneLoaderManager::instance()->isLoading() ||
                D::i<IPopupManager>()->isPopupOpenedOrOpening() || S::di<FMInGameCycleController>())
                continue;
            ++frames;
            sum += ms;
            slow += ms > 16;
            slowest = std::max(slowest, ms);
        }
    if (player.isOver()) state.SkipWithError("the story doesn't go on");
    state.counters["mean_ms"] = sum / std::max(1, frames);
    state.counters["slowest_ms"] = slowest;
    state.counters["frames"] = frames;
    state.counters["over_16_ms"] = slow;
    ComponentProvider::clear();
}
BENCHMARK(framesOfCutScenes)->Iterations(1)->Unit(benchmark::kSecond);

// From the tap to the first picture of it.
void openTaskList(benchmark::State& state) {
    Engine engine(withPicture());
    Scenes::load("Preloader");
    for (int i = 0; i < 180; ++i) engine.step(1 / 60.0);
    Workers::start(1);
    DialogueManager::instance()->abortConversation(); // one that has begun by itself
    QuestLog::setQuestState("pier_plank", QuestState::CanBeDone, true);
    auto popups = D::i<IPopupManager>();
    for (auto _ : state) {
        double ms = 0;
        popups->openPopup("QuestLog/questLogPopup");
        for (bool isThere = false; !isThere;) {
            isThere = bool(popups->activePopup());
            ms += std::max(msOfFrame(engine), 1000 / 60.0); // a screen shows no more
        }
        state.SetIterationTime(ms / 1000);
        popups->activePopup()->closePopup();
        for (int i = 0; i < 60; ++i) engine.step(1 / 60.0);
    }
    ComponentProvider::clear();
}
BENCHMARK(openTaskList)->Iterations(10)->UseManualTime()->Unit(benchmark::kMillisecond);

}

}
