/*
 * Runs the whole game over the databases in the content folder beside the test program, with a
 * data folder of its own for what the player changes. The fixture builds a game, registers
 * factories, loads the manager and takes the level manager from it. Work goes on over frames, so
 * the tests ask for something, let frames pass and only then look at the models. Two of them start
 * the game again over the same folder to see what has been kept.
 */
#include "data/entities/ModelFactory.h"
#include "data/gem/GEModule.h"
#include "data/json/GEModelJsonModelProviderStrategy.h"
#include "data/json/JsonModelProviderStrategyWrapper.h"
#include "data/providers/BaseModelProvider.h"
#include "data/resources/ResourceUserData.h"
#include "data/spare/StringModelProviderStorageDriver.h"
#include "data/sqlite/DBFileNames.h"
#include "data/sqlite/SqliteDatabaseManager.h"
#include "models/catalogue/LvlUserData.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "models/config/BundledLevelsPack.h"
#include "models/config/GEModulesFactory.h"
#include "models/config/RuxaGEManager.h"
#include "models/config/SimpleModificationsStringParser.h"
#include "models/ingame/InGameModelJsonStrategy.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

// A part of the game with entities of its own.
class Boat : public GEModel {
public:
    using GEModel::GEModel;
    // The id of a season as it stands in the JSON. Harbour::linkModels turns it into seasonName,
    // for which the description below has no field.
    int season = 0;
    std::string seasonName;
    static void describe(Describe<Boat>&);
};
DESCRIBE(Boat) {
    d.base<GEModel>().creates<GEModel, int, std::string>();
    d.field("Season", &Boat::season).tag(modelField, "season");
}

class BoatUserData : public GEUserData {
public:
    using GEUserData::GEUserData;
    // A boat without stored user data has speed 1. The text is the key by which a modification
    // finds this field.
    GEUDFieldNumeric speed{*this, "speed", 1, SyncStrategy::LastChange};
    static void describe(Describe<BoatUserData>&);
};
DESCRIBE(BoatUserData) {
    d.base<GEUserData>().creates<GEUserData, GEModelRef>().tag(geUserDataSection, "boats");
}

class Harbour : public GEModule {
public:
    Types modelTypes() const override { return {{&Type::of<Boat>(), &Type::of<BoatUserData>()}}; }
    std::shared_ptr<AbstractModelProvider> createModelProvider() const override {
        auto strategy = std::make_shared<GEModelJsonModelProviderStrategy>();
        return std::make_shared<BaseModelProvider>(
            std::make_shared<StringModelProviderStorageDriver>(
                R"([{"id": 3, "name": "Pearl", "season": 1}])"),
            std::make_shared<JsonModelProviderStrategyWrapper>(
                OrderedMap<const Type*, JsonModelProviderStrategyWrapper::Place>{
                    {&Type::of<Boat>(), {strategy, ""}}}));
    }
    // Fills in what the JSON gives only as an id, so the seasons must be loaded by now. Pearl has
    // season 1, whose name is season1.
    void linkModels(const AbstractGEModelManager& models) const override {
        for (auto& boat : models.getModels<Boat>())
            boat->seasonName = models.getModel<SeasonModel>(boat->season)->name();
    }
    static void describe(Describe<Harbour>&);
};
DESCRIBE(Harbour) { d.base<GEModule>().creates<GEModule>(); }

// The databases that ship with this build.
class ShippedCatalogueTest : public testing::Test {
protected:
    ShippedCatalogueTest() { start(); }
    // gtest makes a new fixture for each test, but the folder keeps its name throughout the
    // process. Left in place, it would hand this test's progress to the next one.
    ~ShippedCatalogueTest() override { std::filesystem::remove_all(folder); }

    // Begins a new run of the program with the data that the last one has left.
    void start() {
        // The old game has to end first: the assignment below would build the new one while the
        // old one still lived.
        game.reset();
        Options options = Options::test();
        // Follows the link to the real program and swaps its file name, so /build/tests gives
        // /build/content whatever the working directory is. Without canonical the result would be
        // /proc/self/content.
        options.content = std::filesystem::canonical("/proc/self/exe").replace_filename("content");
        options.data = folder;
        game = std::make_unique<TestGame>(options);
        ComponentProvider::registerComponent<ModelFactoryProvider>(std::make_shared<ModelFactoryProvider>());
        ComponentProvider::registerComponent<IGEModulesFactory>(std::make_shared<GEModulesFactory>());
        manager = ComponentProvider::instance()->node()->add<RuxaGEManager>();
        manager->init();
        manager->load();
        game->frames(20);
        manager->getUserDataManager()->startAutoSync();
        levels = std::dynamic_pointer_cast<RuxaLevelManager>(manager->getLevelManager());
    }
    // The process id keeps apart test programs that run side by side. Within one test the path
    // stays the same, which lets a second start() find the data of the first.
    const std::filesystem::path folder = testing::TempDir() + "shipped_catalogue_" + std::to_string(getpid());
    std::unique_ptr<TestGame> game;
    Ref<RuxaGEManager> manager;
    std::shared_ptr<RuxaLevelManager> levels;
};

TEST_F(ShippedCatalogueTest, theNextLevelIsTheCurrentOneAfterARestart) {
    EXPECT_EQ(levels->getUserLevel(), 1);
    auto level = levels->getLastAvailableLevel();
    ASSERT_TRUE(level && level->inGame()) << "its board is loaded ahead";
    EXPECT_EQ(level->inGame()->name, "1");
    manager->getUserDataManager()->applyUDModifications(
        LvlUserData::createLvlStateModification(level->id, LvlUserData::LVL_STATE_COMPLETED));
    game->frames(5);

    // Both pointers share ownership of objects of the old run and would keep them alive beyond it.
    level = nullptr;
    levels = nullptr;
    start();
    EXPECT_EQ(levels->getUserLevel(), 2);
    EXPECT_EQ(levels->getLastAvailableLevel()->inGame()->name, "2");
    EXPECT_EQ(levels->getLastAvailableEpisode(), levels->getLastAvailableLevel()->episode());
}

// The number runs on from one episode to the next, so the levels must be named 1, 2, 3 and so on
// without a gap.
TEST_F(ShippedCatalogueTest, everyLevelHasABoard) {
    ASSERT_TRUE(levels->isLoaded());
    int number = 0;
    for (auto& episode : levels->getSeasonEpisodes(levels->mainSeason()))
        for (auto& level : levels->getEpisodeLevels(episode)) {
            EXPECT_EQ(level->name(), Text::toText(++number));
            levels->loadInGame(level);
            game->frames(2);
            ASSERT_TRUE(level->inGame()) << "level " << number;
            EXPECT_FALSE(level->inGame()->winConditionModels.empty());
        }
    // Without a lower bound, a season with no episodes would pass, as the loops would check
    // nothing.
    EXPECT_GE(number, 30);
    EXPECT_EQ(levels->getUserLevel(), 1);
}

TEST_F(ShippedCatalogueTest, theShippedBoardTakesThePlaceOfADamagedOne) {
    auto level = levels->getLastAvailableLevel();
    auto whole = InGameModelJsonStrategy::write(*level->inGame()).toString();
    auto boards = SqliteDatabaseManager::getDatabase(DBFileNames::adaptivityLevels);
    for (const std::string& text : {whole.substr(0, whole.size() / 2), whole.substr(0, whole.size() - 1),
                                    std::string("{}"), std::string()}) {
        ASSERT_TRUE(boards->executeNonQuery({{"update inGameModels set data = ? where name = '1'", {text}}}));
        // Otherwise the board already in memory could satisfy the checks below without being read
        // again.
        level->setInGame(nullptr);
        levels->loadInGame(level);
        game->frames(2);
        ASSERT_TRUE(level->inGame()) << text;
        EXPECT_EQ(InGameModelJsonStrategy::write(*level->inGame()).toString(), whole);
    }
    ASSERT_TRUE(boards->executeNonQuery({{"delete from inGameModels"}}));
    levels->loadInGame(level);
    game->frames(2);
    EXPECT_TRUE(level->inGame());
}

TEST_F(ShippedCatalogueTest, everyPartOfTheGameMayAddEntities) {
    // Looks the boat up at each call, so that after start() the new manager is asked and no boat
    // of the old run is kept.
    auto pearl = [this] { return manager->getModelManager()->getModel<Boat>("Pearl"); };
    auto speed = [&] { return std::static_pointer_cast<BoatUserData>(pearl()->userData())->speed.value(); };
    ASSERT_TRUE(pearl());
    EXPECT_EQ(pearl()->seasonName, "season1");
    EXPECT_EQ(speed(), 1);
    manager->getUserDataManager()->applyUDModifications(
        {UDModification::createUDModification<Boat>("Pearl", "speed", {.value = 5})});
    game->frames(5);
    levels = nullptr;
    start();
    EXPECT_EQ(speed(), 5);
}

TEST_F(ShippedCatalogueTest, readsRewards) {
    auto give = [&](const char* text) {
        manager->getUserDataManager()->applyUDModifications(
            SimpleModificationsStringParser::parseString(text));
    };
    auto resource = [&](const char* name) {
        return manager->getModelManager()->getModel<ResourceModel>(name)->resourceUserData();
    };
    // Spaces around names and values do no harm, and neither do the empty parts that the commas at
    // the end leave.
    give("gold=100, life = infinite_until : 3600,,");
    EXPECT_EQ(resource("gold")->value(), 100);
    EXPECT_NEAR(resource("life")->infiniteExpireTime(), 3600, 2);
    // In turn: no value, two equals signs, a resource that is not there, a value that is no
    // number, an unknown word before the colon, and two colons.
    for (const char* text : {"gold", "gold=1=2", "silver=5", "gold=many", "gold=later:5", "gold=a:b:c"})
        EXPECT_THROW(give(text), Error) << text;
}

TEST_F(ShippedCatalogueTest, aPackOfLevelsIsInstalledOnce) {
    Ref<BundledLevelsPack> pack = new BundledLevelsPack;
    pack->version = 3;
    pack->levelsName = "moon";
    pack->seasons = {R"({"id": 50, "name": "moon"})"};
    pack->episodes = {R"({"id": 50, "name": "Moon 1", "season_id": 50})",
                      R"({"id": 51, "name": "Moon 2", "season_id": 50, "prev_episode_id": 50})"};
    levels->loadInGame(levels->getLastAvailableLevel());
    game->frames(2);
    // A copy, since the loop renames it for each new level and the loaded level must keep its
    // name.
    auto board = levels->getLastAvailableLevel()->inGame()->deepClone();
    // Gives the ids 5000 to 5003. i / 2 puts the first two levels into episode 50 and the others
    // into 51. 4999 + i is the level before, so 5002 follows 5001 across the episodes, and the
    // first has -1. The quote in the names must survive the way into the database.
    for (int i = 0; i < 4; ++i) {
        std::string id = Text::toText(5000 + i);
        pack->lvls.push_back("{\"id\": " + id + ", \"name\": \"moon O'" + id +
                             "\", \"episode_id\": " + Text::toText(50 + i / 2) +
                             ", \"prev_level_id\": " + Text::toText(i ? 4999 + i : -1) + "}");
        pack->selectors.push_back("{\"id\": " + id + ", \"name\": \"moon O'" + id +
                                  "\", \"level_id\": " + id + "}");
        board->name = "moon O'" + id;
        pack->inGameModels.push_back(InGameModelJsonStrategy::write(*board).toString());
    }
    std::vector<bool> answers;
    pack->onUnpackComplete.add([&](bool isSuccess) { answers.push_back(isSuccess); });
    // The answer comes through the callback. The six frames must be enough for it, as back() needs
    // an entry in the list.
    auto unpack = [&] {
        pack->unpackAsync();
        game->frames(6);
        return answers.back();
    };
    EXPECT_FALSE(pack->getLevelForEpisode(0, 0));
    EXPECT_TRUE(unpack());
    EXPECT_TRUE(pack->gemsWasUpdated());
    EXPECT_EQ(pack->levels().size(), 4u);
    // Both numbers count from 0: the first level of the second episode is the third of the pack,
    // 5002.
    auto level = pack->getLevelForEpisode(1, 0);
    ASSERT_TRUE(level);
    EXPECT_EQ(level->name(), "moon O'5002");
    EXPECT_EQ(levels->getEpisodeLevels(level->episode()).size(), 2u);
    levels->loadInGame(level);
    game->frames(2);
    EXPECT_TRUE(level->inGame());
    EXPECT_FALSE(pack->getLevelForEpisode(2, 0));

    manager->load(); // all is there after a restart
    game->frames(20);
    EXPECT_TRUE(manager->getModelManager()->getModel<LvlModel>("moon O'5002"));
    // The same version again is a success, but reports no update.
    EXPECT_TRUE(unpack());
    EXPECT_FALSE(pack->gemsWasUpdated());
    // A higher version has the pack read anew, and a list in place of a board must make that fail.
    pack->version = 4;
    pack->inGameModels[0] = "[]";
    EXPECT_FALSE(unpack());
    EXPECT_EQ(answers.size(), 3u);
}

}
