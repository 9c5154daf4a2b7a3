// A catalogue of 5,000 levels from the shipped database, and the player's place in it.
#include "data/entities/ModelFactory.h"
#include "data/providers/CompositeModelProvider.h"
#include "data/userdata/BaseGEUserDataManager.h"
#include "engine/device/Device.h"
#include "engine/libs/Database.h"
#include "models/catalogue/LvlUserData.h"
#include "models/catalogue/Match3LevelManager.h"
#include "models/config/GEModulesFactory.h"
#include "models/config/RuxaGEModelManager.h"
#include "net/FMServerApiManager.h"
#include "tests/support/TestGame.h"

#include <benchmark/benchmark.h>

namespace game {

// Measures loading the level models, ordering them for the player, and loading, changing and
// saving the player's progress. The fixture writes a small SQLite database, loads it through a
// RuxaGEModelManager and hands this to user data managers that keep their progress in ud.json.
// Loading goes on over several frames, so load and loadProgress step the game until it is done.
// makeDatabase must run before the models are loaded and needs an empty folder, since a plain
// create table fails where the table exists.
static void makeDatabase() {
    Device::facts().shippedFolder = Device::dataFolder() / "shipped";
    std::filesystem::create_directories(Device::shippedFolder());
    auto db = engine::Database::open(Device::shippedFolder() / "gems.sqlite");
    db.runAll(R"(
        create table modifications (id, name, model_name, field_name, model_id, field_value, field_delta);
        create table products (id, name, title, description, image);
        create table product_prices (id, product_id, currency, price);
        create table product_modifications (id, product_id, modification_id);
        create table product_ingame_prices (id, name, product_id, modification_id);
        create table seasons (id, name, main, active, episode_id);
        create table episodes (id, name, season_id, prev_episode_id, product_id, stars);
        create table levels (id, name, title, stars, cooldown, episode_id, prev_level_id);
        create table start_level_modifications (id, level_id, modification_id);
        create table win_level_modifications (id, level_id, modification_id);
        create table resources (id, name, max, increment_seconds, increment, incremental_max);
        insert into seasons values (1, 'season1', 1, 1, 1);)");
    // In one transaction, as SQLite would otherwise commit each of the more than 5,000 inserts by
    // itself, which is far slower.
    db.transaction([&] {
        for (int i = 0; i < 5000; ++i) {
            // The ids count from 0, the names from 1, and each level points to the one before it.
            // So i = 16 gives id 16, name "17", episode 1 and previous level 15; the first level
            // has -1 there.
            db.run("insert into levels values (?, ?, ?, 0, 0, ?, ?)", i, std::to_string(i + 1), "A level",
                   i / 15, i - 1);
            // Each fifteenth level opens a new episode. That makes 334 of them, and the last holds
            // only the five levels 4995 to 4999.
            if (i % 15 == 0)
                db.run("insert into episodes values (?, ?, 1, ?, -1, 0)", i / 15, std::to_string(i / 15),
                       i / 15 - 1);
        }
    });
}

// The library calls SetUp and TearDown around each run of a benchmark, also around the trial runs
// that find the number of iterations. So each run starts with a new game and a new database.
class Catalogue : public benchmark::Fixture {
public:
    void SetUp(benchmark::State&) override {
        game = std::make_unique<TestGame>();
        ComponentProvider::registerComponent<ModelFactoryProvider>(std::make_shared<ModelFactoryProvider>());
        makeDatabase();
        models = std::make_shared<RuxaGEModelManager>(factory.allModelTypes());
        auto provider = std::make_shared<CompositeModelProvider>();
        provider->addProvider(GEModulesFactory::createModelSQLiteProvider(1));
        models->setModelProvider(provider);
        load();
    }
    // The models go first, while the game they were loaded in still exists.
    void TearDown(benchmark::State&) override {
        models = nullptr;
        game = nullptr;
    }
    void load() {
        bool isLoaded = false;
        // It writes to a local variable, so it must be removed again before load returns;
        // otherwise the next load would call it with a dead reference.
        Action<LoadingEventArgs> onLoaded = [&](const LoadingEventArgs&) { isLoaded = true; };
        models->loadingEventHandler.add(onLoaded);
        models->load();
        while (!isLoaded) game->frames(1);
        models->loadingEventHandler.remove(onLoaded);
        // Without this check an empty or broken database would pass for a very fast load.
        if (models->getModels<LvlModel>().size() != 5000) throw Error("the levels were not loaded");
    }
    // Makes a new storage and a new manager on each call, so nothing is kept in memory between
    // calls and the progress comes from ud.json.
    std::shared_ptr<BaseGEUserDataManager> loadProgress() {
        auto storage = std::make_shared<GEUserDataFileStorage>("ud.json", factory.udTypes());
        storage->init();
        auto userData = std::make_shared<BaseGEUserDataManager>(models, factory.udTypes(), storage);
        userData->load();
        while (!userData->isLoaded()) game->frames(1);
        return userData;
    }
    // A player who has won 3,000 levels.
    std::shared_ptr<BaseGEUserDataManager> makeProgress() {
        UDModifications won;
        for (int id = 0; id < 3000; ++id)
            won.push_back(LvlUserData::createLvlStateModification(id, LvlUserData::LVL_STATE_COMPLETED)[0]);
        auto userData = loadProgress();
        userData->applyUDModifications(won);
        // Written out so that a later loadProgress finds it. The two frames leave the save time to
        // finish before the caller starts to measure.
        userData->saveNow();
        game->frames(2);
        return userData;
    }
    GEModulesFactory factory;
    std::unique_ptr<TestGame> game;
    std::shared_ptr<RuxaGEModelManager> models;
};

BENCHMARK_DEFINE_F(Catalogue, load5000Levels)(benchmark::State& state) {
    for (auto _ : state) load();
}
BENCHMARK_REGISTER_F(Catalogue, load5000Levels)->Unit(benchmark::kMillisecond);

BENCHMARK_DEFINE_F(Catalogue, order5000Levels)(benchmark::State& state) {
    auto userData = loadProgress();
    for (auto _ : state) {
        // A new manager in each iteration, as one that has been initialized would have its order
        // already.
        auto levels = std::make_shared<Match3LevelManager>(models, userData, nullptr);
        levels->init();
        while (!levels->isLoaded()) game->frames(1);
        benchmark::DoNotOptimize(levels->getUserLevel());
    }
}
BENCHMARK_REGISTER_F(Catalogue, order5000Levels)->Unit(benchmark::kMillisecond);

BENCHMARK_DEFINE_F(Catalogue, loadProgressOf3000Levels)(benchmark::State& state) {
    // Only the file it leaves behind is needed here, not the manager.
    makeProgress();
    for (auto _ : state) loadProgress();
}
BENCHMARK_REGISTER_F(Catalogue, loadProgressOf3000Levels)->Unit(benchmark::kMillisecond);

// Each is also noted for the game server.
BENCHMARK_DEFINE_F(Catalogue, apply1000Modifications)(benchmark::State& state) {
    ComponentProvider::registerComponent<IServerApiManager>(
        std::make_shared<FMServerApiManager>("http://game", "phone"));
    auto userData = loadProgress();
    for (auto _ : state) {
        // Each iteration must start from the same progress. Without the reset, all but the first
        // would set levels to the state they already have. Building the list isn't timed either.
        state.PauseTiming();
        userData->resetLocalProgress();
        game->frames(2);
        UDModifications changes;
        for (int id = 0; id < 1000; ++id)
            changes.push_back(LvlUserData::createLvlStateModification(id, LvlUserData::LVL_STATE_FAILED)[0]);
        state.ResumeTiming();
        userData->applyUDModifications(changes);
    }
}
BENCHMARK_REGISTER_F(Catalogue, apply1000Modifications)->Unit(benchmark::kMillisecond);

// Only what the main thread does.
BENCHMARK_DEFINE_F(Catalogue, saveProgressOf3000Levels)(benchmark::State& state) {
    auto userData = makeProgress();
    for (auto _ : state) {
        // One change gives each save something new to write, while the other levels stay as
        // makeProgress left them.
        userData->applyUDModifications(LvlUserData::createLvlStateModification(0, 3));
        userData->saveNow();
        // What the save still has to do in the next frames is left out of the time.
        state.PauseTiming();
        game->frames(2);
        state.ResumeTiming();
    }
}
BENCHMARK_REGISTER_F(Catalogue, saveProgressOf3000Levels)->Unit(benchmark::kMillisecond);

}
