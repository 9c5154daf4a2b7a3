#include "core/json/ReflectionHelper.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/ModelFactory.h"
#include "data/resources/ResourceModel.h"
#include "data/spare/StringModelProviderStorageDriver.h"
#include "data/userdata/BaseGEUserDataManager.h"
#include "engine/base/Workers.h"
#include "models/catalogue/EpisodeUserData.h"
#include "models/catalogue/GEModel_Server_ModelProviderStrategy.h"
#include "models/catalogue/ILevelsProfile.h"
#include "models/catalogue/LvlModificationLinkModel.h"
#include "models/catalogue/LvlUserData.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "models/config/GEModulesFactory.h"
#include "models/config/RuxaGEModelManager.h"
#include "models/elements/BlockKinds.h"
#include "models/ingame/LevelText.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

// The main season has the episodes Beach (levels 1 to 3) and Cave (4 and 5); Moon follows an episode of another season.
static const char* document = R"({
    "seasons": [{"id": 1, "name": "extra", "episode_id": 4}, {"id": 2, "name": "season1", "main": 1}],
    "episodes": [{"id": 2, "name": "Cave", "season_id": 2, "prev_episode_id": 1, "product_id": 8},
                 {"id": 1, "name": "Beach", "season_id": 2},
                 {"id": 3, "name": "Moon", "season_id": 2, "prev_episode_id": 4},
                 {"id": 4, "name": "Sun", "season_id": 1}],
    "levels": [{"id": 15, "name": "5", "episode_id": 2, "prev_level_id": 14, "title": "0042"},
               {"id": 12, "name": "2", "episode_id": 1, "prev_level_id": 11},
               {"id": 11, "name": "1", "episode_id": 1},
               {"id": 13, "name": "3", "episode_id": 1, "prev_level_id": 12, "title": "Bay"},
               {"id": 14, "name": "4", "episode_id": 2, "prev_level_id": 13}],
    "products": [{"id": 7, "name": "episodeUnlockingProduct"}, {"id": 8, "name": "key"}],
    "resources": [{"id": 5, "name": "rum", "max": 100}],
    "modifications": [
        {"id": 1, "name": "win_rum_1", "model_name": "resource", "field_name": "count", "model_id": "rum", "field_delta": 1},
        {"id": 2, "name": "start", "model_name": "resource", "field_name": "count", "model_id": "rum", "field_delta": 2}],
    "winLevelModifications": [{"level_id": 11, "modification_id": 1}, {"level_id": 14, "modification_id": 1},
                              {"level_id": 14, "modification_id": 99}],
    "startLevelModifications": [{"level_id": 11, "modification_id": 2}],
    "levelAdaptations": [{"id": 1, "name": "1 a", "level_id": 11, "condition": "focusGroup_2"},
                         {"id": 2, "name": "1 b", "level_id": 11, "condition": "focusGroup_5"},
                         {"id": 3, "name": "3 lost", "level_id": 13, "condition": "attempted_3_times"},
                         {"id": 4, "name": "3 paid", "level_id": 13, "condition": "payed_recently"},
                         {"id": 6, "name": "3 none", "level_id": 13, "condition": "focusGroup_"},
                         {"id": 7, "name": "3 all", "level_id": 13, "condition": "focusGroup_5"},
                         {"id": 5, "name": "3 won", "level_id": 13, "condition": "passed"},
                         {"id": 8, "name": "5 won", "level_id": 15, "condition": "passed"},
                         {"id": 9, "name": "5 others", "level_id": 15, "condition": "focusGroup_2"}]
})";

// The tests set these fields directly, and the next choice of a board or level goes by the new
// values. The default group 5 fits the conditions "focusGroup_5" of the document.
struct TestProfile : ILevelsProfile {
    int group = 5, available = 100, lost = 0;
    std::optional<DateTime> purchase;
    int levelsFocusGroup() const override { return group; }
    int levelsAvailable() const override { return available; }
    int lostAttempts(const std::string& level, const std::string& episode) const override {
        // Losses are asked for by the level's title and the episode's name: "Bay" is the title of
        // level "3". Other levels have none, whatever the field says.
        return level == "Bay" && episode == "Beach" ? lost : 0;
    }
    int recentLosses(int) const override { return lost; }
    std::optional<DateTime> lastPurchase() const override { return purchase; }
};

// Boards by the names of their selectors.
struct TestBoards : AbstractModelProvider {
    // Selectors named here get an empty answer instead of no answer, so the caller can go on to
    // another selector.
    std::set<std::string> missing;
    // In the order of the requests, which shows what was tried first and what was loaded ahead.
    std::vector<std::string> asked;

    std::vector<const Type*> supportedTypes() const override { return {&Type::of<InGameModel>()}; }
    void processLoadRequest(const ModelFilters& filters, LoadingAnswer answer) override {
        ModelMap boards;
        // Takes the value of the first filter as the selector's name, so a request must have at
        // least one filter, with a string in it.
        auto name = filters.begin()->second.as<std::string>();
        asked.push_back(name);
        std::vector<LevelText::Problem> errors;
        // The same board for all selectors. It calls itself x, so the selector's name, which the
        // tests find on a level's board, must be given to it after loading.
        auto board = LevelText::read(
            "name: x\nmoves: 9\ngoals: redBlock 5\ncolours: red green\nboard:\n  o o\n", errors);
        if (!missing.contains(name)) boards.add(std::vector{board});
        // Posted rather than called at once, so a test can look at the time between request and
        // answer. The lambda holds a copy of the boards, as the local ones are gone by then.
        Workers::post([=] { answer(boards); });
    }
    void processSaveRequest(const ModelMap&, SavingAnswer answer) override { answer(true); }
    void processDeleteRequest(const ModelMap&, SavingAnswer answer) override { answer(true); }
};

class CatalogueTest : public testing::Test {
protected:
    void SetUp() override {
        ComponentProvider::registerComponent<ModelFactoryProvider>(std::make_shared<ModelFactoryProvider>());
        ComponentProvider::registerComponent<ILevelsProfile>(profile);
        models = std::make_shared<RuxaGEModelManager>(factory.allModelTypes());
        models->setModelProvider(
            factory.createJsonModelProvider(std::make_shared<StringModelProviderStorageDriver>(document)));
        auto storage = std::make_shared<GEUserDataFileStorage>("ud.json", factory.udTypes());
        storage->init();
        userData = std::make_shared<BaseGEUserDataManager>(models, factory.udTypes(), storage);
        levels = std::make_shared<RuxaLevelManager>(models, userData, boards);
        // Comes before load(), so that the manager is ready when models and user data arrive.
        levels->init();
        load();
        ASSERT_TRUE(levels->isLoaded());
    }
    // The order matters: user data belongs to models, so these have to be there first. The frames
    // between let the answers come in. Called again, it loads the whole catalogue anew.
    void load() {
        models->load();
        game.frames(2);
        userData->load();
        game.frames(4);
    }
    // By name, not by id: level "1" has the id 11.
    std::shared_ptr<LvlModel> level(const char* name) { return models->getModel<LvlModel>(name); }
    std::shared_ptr<EpisodeModel> episode(const char* name) { return models->getModel<EpisodeModel>(name); }
    void setState(const char* name, int state) {
        userData->applyUDModifications(LvlUserData::createLvlStateModification(level(name)->id, state), {});
        game.frames(1);
    }
    static std::vector<std::string> names(const auto& models) {
        std::vector<std::string> names;
        for (auto& model : models) names.push_back(model->name());
        return names;
    }
    using Names = std::vector<std::string>;

    // Declared first, so it is built before the managers below and destroyed after them.
    TestGame game;
    GEModulesFactory factory;
    std::shared_ptr<TestProfile> profile = std::make_shared<TestProfile>();
    std::shared_ptr<TestBoards> boards = std::make_shared<TestBoards>();
    std::shared_ptr<RuxaGEModelManager> models;
    std::shared_ptr<BaseGEUserDataManager> userData;
    std::shared_ptr<RuxaLevelManager> levels;
};

TEST_F(CatalogueTest, ordersEpisodesAndLevels) {
    EXPECT_EQ(levels->mainSeason()->name(), "season1");
    // The order comes from prev_episode_id, as the document lists Cave before Beach. Moon is left
    // out, because the episode it follows belongs to the other season.
    EXPECT_EQ(names(levels->getSeasonEpisodes(levels->mainSeason())), (Names{"Beach", "Cave"}));
    // The season passed in isn't the catalogue's own object; one that is equal in id and name will
    // do. An unknown season throws instead of giving an empty list.
    EXPECT_EQ(names(levels->getSeasonEpisodes(std::make_shared<SeasonModel>(1, "extra"))), (Names{"Sun"}));
    EXPECT_THROW(levels->getSeasonEpisodes(std::make_shared<SeasonModel>(9, "none")), Error);
    EXPECT_EQ(names(levels->getEpisodeLevels(episode("Beach"))), (Names{"1", "2", "3"}));
    EXPECT_EQ(levels->getNextEpisode(episode("Beach")), episode("Cave"));
    EXPECT_FALSE(levels->getNextEpisode(episode("Cave")));
    // This number counts the levels before it, here 4, and goes across episodes. The number within
    // the episode starts at 1: Cave holds "4" and "5", so "5" is the second.
    EXPECT_EQ(level("5")->calcLvlNumber(), 4);
    EXPECT_EQ(levels->calcLvlNumberInEpisode(level("5")), 2);

    EXPECT_TRUE(level("1")->isFirstLevel());
    EXPECT_FALSE(level("1")->winPopup());
    EXPECT_TRUE(level("4")->winPopup());
    EXPECT_EQ(level("4")->backgroundAssetName(), "Cave");
    // A title of digits loses its leading zeros, "0042" becoming "42", and a level without a title
    // gets a fixed text.
    EXPECT_EQ(level("5")->title(), "42");
    EXPECT_EQ(level("1")->title(), "noTitle");
}

TEST_F(CatalogueTest, linksWhatBelongsTogether) {
    // The second round loads everything again: links must not pile up, so a list of one
    // modification still has one.
    for (int loads = 0; loads < 2; ++loads) {
        // Beach names no product and gets the one called episodeUnlockingProduct; Cave names
        // product 8.
        EXPECT_EQ(episode("Beach")->product()->name(), "episodeUnlockingProduct");
        EXPECT_EQ(episode("Cave")->product()->name(), "key");
        EXPECT_TRUE(level("1")->winModifications.empty()) << "the first episode gives no rum";
        // The document links two modifications to this level, but there is none with the id 99,
        // and that link is dropped.
        EXPECT_EQ(level("4")->winModifications.size(), 1u);
        EXPECT_EQ(level("1")->startModifications.size(), 1u);
        // The document's single resource, rum, has the id 5. After loading the last resource has
        // 1005, and "star" and "rum" lead to the same model.
        EXPECT_EQ(models->getModels<ResourceModel>().back()->id, 1005);
        EXPECT_EQ(models->getModel<ResourceModel>("star"), models->getModel<ResourceModel>("rum"));
        // A selector refers to its level weakly, so the reference has to be locked before use.
        EXPECT_EQ(models->getModel<InGameSelectorModel>("1 b")->level.lock(), level("1"));
        load();
    }
}

TEST_F(CatalogueTest, theCurrentLevelIsTheFirstOneNotWon) {
    EXPECT_EQ(levels->getUserLevel(), 1);
    // State 3 counts as won, as LVL_STATE_COMPLETED does below.
    setState("1", 3);
    setState("2", 3);
    setState("3", LvlUserData::LVL_STATE_FAILED);
    EXPECT_EQ(levels->getUserLevel(), 3);
    setState("3", LvlUserData::LVL_STATE_COMPLETED);
    EXPECT_EQ(levels->getUserLevel(), 4);
    setState("3", LvlUserData::LVL_STATE_FAILED);
    EXPECT_EQ(levels->getUserLevel(), 4) << "a won level stays won";
    EXPECT_EQ(levels->getLastAvailableLevel(), level("4"));
    EXPECT_EQ(levels->getCurrentUserEpisode(), episode("Cave"));
    EXPECT_EQ(levels->getLastAvailableNotBonusLvl({}, 1), nullptr);

    // The catalogue has 5 levels and the player is at 4, so 1 is left although the profile says
    // 100. With 3 released the same reckoning gives 3 - 4 = -1.
    EXPECT_EQ(levels->getAmountAvailableLevels(), 1) << "however many the player's profile promises";

    profile->available = 3;
    EXPECT_EQ(levels->getLastAvailableLevel(), nullptr) << "the next level isn't released";
    EXPECT_EQ(levels->getAmountAvailableLevels(), -1);
    setState("4", 3);
    setState("5", 3);
    // With all five levels won the number is one past the last level.
    EXPECT_EQ(levels->getUserLevel(), 6);
}

TEST_F(CatalogueTest, ofALevelTheBestResultCounts) {
    auto won = level("2")->lvlUD();
    // In turn the score becomes 0, 5, 5, 7, 7, 7: a worse result changes nothing. An equal one
    // doesn't either, and its list of modifications is empty, so there is nothing to apply.
    for (int movesLeft : {0, 5, 3, 7, 7, 6})
        userData->applyUDModifications(won->createScoreModification(movesLeft), {});
    EXPECT_EQ(won->score.value(), 7);
    EXPECT_TRUE(won->createScoreModification(7).empty());
}

TEST_F(CatalogueTest, anEpisodeIsOpenWhenAllBeforeItAre) {
    auto open = [&](const char* name) {
        userData->applyUDModifications(episode(name)->episodeUserData()->createModificationsOnUnlocking(),
                                       {});
    };
    // Unlocked out of order on purpose. Cave alone doesn't count while Beach before it is closed;
    // once Beach is open, both do, and Cave is the last.
    open("Cave");
    EXPECT_EQ(levels->getLastAvailableEpisode(), nullptr);
    open("Beach");
    EXPECT_EQ(levels->getLastAvailableEpisode(), episode("Cave"));
}

TEST_F(CatalogueTest, choosesTheBoardForThePlayer) {
    // Hides the fixture's load() within this test. The callback writes to a local variable, so it
    // has to come within the two frames. The check below makes sure that the board on the level is
    // that of the selector reported.
    auto load = [&](const char* name) {
        std::string selector;
        levels->loadInGame(level(name), [&](auto& chosen) { selector = chosen->name(); });
        game.frames(2);
        EXPECT_EQ(level(name)->inGame()->name, selector);
        return selector;
    };
    // Group 5 gets the second selector of the level, as the first is for group 2.
    EXPECT_EQ(load("1"), "1 b");
    profile->group = 9;
    EXPECT_EQ(load("1"), "1 a") << "any board is better than none";
    // No condition fits group 9. The first selector of this level is for those who passed it, so
    // the fallback skips it and takes the next.
    EXPECT_EQ(load("5"), "5 others") << "but who hasn't won a level doesn't get what is for winners";

    profile->group = 5;
    // "3 none" stands before it in the document, but a condition without a group number fits
    // nobody here.
    EXPECT_EQ(load("3"), "3 all");
    // Two losses aren't enough for "attempted_3_times"; the third is, and then this condition goes
    // before the group's.
    profile->lost = 2;
    EXPECT_EQ(load("3"), "3 all");
    profile->lost = 3;
    EXPECT_EQ(load("3"), "3 lost");
    profile->lost = 0;
    // 900 seconds still count as recent and 902 don't. The gap leaves room for the moment that
    // passes between this line and the choice.
    profile->purchase = DateTimeProvider::utcNow() - std::chrono::seconds(900);
    EXPECT_EQ(load("3"), "3 paid");
    profile->purchase = DateTimeProvider::utcNow() - std::chrono::seconds(902);
    EXPECT_EQ(load("3"), "3 all");
    // The group's condition still holds, but for a level already won the selector with "passed"
    // goes first.
    setState("3", 3);
    EXPECT_EQ(load("3"), "3 won");
}

TEST_F(CatalogueTest, everyCallerGetsOneAnswer) {
    EXPECT_EQ(boards->asked, (Names{"1 b"})) << "the current level's board is loaded ahead";
    int answers = 0;
    auto count = [&](auto&) { ++answers; };
    setState("1", 3); // begins to load level 2, which has no board
    // Two callers for the same level, and one without a level. The single answer before the next
    // frame is the one for null, as the other two calls are alike; they get theirs once frames
    // have run.
    levels->loadInGame(level("1"), count);
    levels->loadInGame(level("1"), count);
    levels->loadInGame(nullptr, count);
    EXPECT_EQ(answers, 1);
    game.frames(3);
    EXPECT_EQ(answers, 3);

    boards->asked.clear();
    // Group 5 is tried first and then the fallback. Both come back empty, and still the caller
    // gets exactly one answer, while the level is left without a board.
    boards->missing = {"1 a", "1 b"};
    levels->loadInGame(level("1"), count);
    game.frames(4);
    EXPECT_EQ(answers, 4);
    EXPECT_EQ(boards->asked, (Names{"1 b", "1 a"}));
    EXPECT_FALSE(level("1")->inGame());
}

TEST_F(CatalogueTest, lateLevelsJoinOnceTheyAreSaved) {
    auto late = std::make_shared<LvlModel>(16, "6");
    // Only ids are set here; linkModels() turns them into links to the episode and the level
    // before.
    late->setEpisodeId(2);
    late->setPrevLvlId(15);
    GEModelMap news;
    news.add(std::vector{late});
    // The user data learns of the new level first, and its callback then adds the model to the
    // catalogue. No frame runs before the checks, so the callback has to come within this call.
    userData->addOrUpdateModels(news, [&](bool) {
        models->addOrUpdateModels(Type::of<LvlModel>(), {late}, false);
        models->linkModels();
    });
    // Linked but not yet saved, the level isn't in the manager's list. The event raised next
    // stands for the end of saving and brings it in.
    EXPECT_EQ(levels->getEpisodeLevels(episode("Cave")).size(), 2u);
    models->onModelsSavingComplete.raise(true);
    EXPECT_EQ(names(levels->getEpisodeLevels(episode("Cave"))), (Names{"4", "5", "6"}));
}

TEST_F(CatalogueTest, aCatalogueNeedsNoMainSeason) {
    models->getModel<SeasonModel>("season1")->setIsMain(false);
    // Only the user data is loaded again, which makes the level manager sort anew. Loading the
    // models too would bring the main season back from the document.
    userData->load();
    game.frames(4);
    EXPECT_FALSE(levels->mainSeason());
    EXPECT_FALSE(levels->getLastAvailableLevel());
    EXPECT_EQ(levels->getUserLevel(), 1);
    // Without a main season, asking for the episode throws, while the calls above give null or
    // level 1.
    EXPECT_THROW(levels->getLastAvailableEpisode(), Error);
}

TEST_F(CatalogueTest, circlesHangNothing) {
    // Cave already follows Beach, so this would close a circle, and episodes refuse that. Levels
    // accept it below, and there the count must come to an end; its value doesn't matter.
    EXPECT_THROW(episode("Beach")->setPreviousEpisode(episode("Cave")), Error);
    auto first = std::make_shared<LvlModel>(1, "1"), second = std::make_shared<LvlModel>(2, "2");
    first->setPrevLvl(second);
    second->setPrevLvl(first);
    EXPECT_GE(first->calcLvlNumber(), 0);
}

TEST_F(CatalogueTest, aLinkEndsWithItsTarget) {
    auto cave = level("4");
    // Once a level is linked, its episode's id can't be set on its own. An unlinked level takes
    // one, as the test of late levels shows.
    EXPECT_THROW(cave->setEpisodeId(1), Error);
    // Removal cuts the link from the level's side at once: no episode, and -1 for its id. A
    // removed episode can't be linked again either.
    episode("Cave")->setStatus(GEModel::GEMStatus::Removed);
    EXPECT_FALSE(cave->episode());
    EXPECT_EQ(cave->episodeId(), -1);
    EXPECT_THROW(level("1")->setEpisode(episode("Cave")), Error);

    LvlModel late(16, "6");
    // The level doesn't keep the episode alive, so it is gone after this line. The id 9 stays, and
    // a new episode with that id may be set.
    late.setEpisode(std::make_shared<EpisodeModel>(9, "Reef"));
    EXPECT_EQ(late.episodeId(), 9) << "another one may take the place of an entity that was dropped";
    auto reef = std::make_shared<EpisodeModel>(9, "Reef");
    late.setEpisode(reef);
    // Removed and then dropped differs from merely dropped: the id is -1 even though the object no
    // longer exists to be asked.
    reef->setStatus(GEModel::GEMStatus::Removed);
    reef = nullptr;
    EXPECT_EQ(late.episodeId(), -1);
}

TEST_F(CatalogueTest, eachChangedFieldIsToBeSaved) {
    std::shared_ptr<GEModel> models[] = {std::make_shared<SeasonModel>(), std::make_shared<EpisodeModel>(),
                                         std::make_shared<LvlModel>()};
    // Goes through the properties by reflection, so a new field is checked without a change here,
    // as long as it can be read from "1" and doesn't start with that value.
    for (auto& model : models)
        for (auto& [name, field] : ReflectionHelper::getModelPropertyInfo(Type::of(*model)))
            for (bool isChanged : {true, false}) {
                // Reset for both passes. The first sets a new value and must mark the model as
                // modified; the second sets the same value again and must leave it as it is.
                model->setStatus(GEModel::GEMStatus::Actual);
                ReflectionHelper::setPropertyValueFromString(*model, *field, "1");
                EXPECT_EQ(model->status() == GEModel::GEMStatus::Modified, isChanged)
                    << Type::of(*model).name() << " " << name;
            }
}

TEST_F(CatalogueTest, aCopiedLevelHasABoardOfItsOwn) {
    level("1")->setInGame(std::make_shared<InGameModel>());
    auto copy = level("1")->clone();
    // The copy shares the episode but not the board, so a change to the copy's board doesn't reach
    // the original.
    EXPECT_EQ(copy->episode(), level("1")->episode());
    EXPECT_NE(copy->inGame(), level("1")->inGame());
    copy->inGame()->attempts = 7;
    EXPECT_NE(level("1")->inGame()->attempts, 7);
}

TEST_F(CatalogueTest, theServerHasABoardWithinItsLevel) {
    GEModel_Server_ModelProviderStrategy strategy;
    EXPECT_FALSE(strategy.convertModelInJson(*level("1")).containsKey("prev_level_id"));
    auto selector = std::make_shared<InGameSelectorModel>(7, "1 new");
    selector->setInGame(std::make_shared<InGameModel>());
    selector->inGame()->attempts = 4;
    // Goes through text and back, so only what is really written survives.
    JSONNode json = JSONNode::parse(strategy.convertModelInJson(*selector).toString());
    auto read = std::static_pointer_cast<InGameSelectorModel>(
        strategy.parseJson(json, Type::of<InGameSelectorModel>()));
    ASSERT_TRUE(read->inGame());
    // The board was made without a name and gets its selector's when read.
    EXPECT_EQ(read->inGame()->name, "1 new");
    EXPECT_EQ(read->lobbyData().attempts, 4);
    // Reading sets the fields, but what comes from the server isn't a change to be saved.
    EXPECT_EQ(read->status(), GEModel::GEMStatus::Actual);
    // The board travels as a string with JSON of its own in it. An empty object there is an error,
    // not an empty board.
    json["ingame_data"] = "{}";
    EXPECT_THROW(strategy.parseJson(json, Type::of<InGameSelectorModel>()), Error);
}

TEST_F(CatalogueTest, aLevelOfCoinsIsABonusLevel) {
    auto board = std::make_shared<InGameModel>();
    auto coin = std::make_shared<BonusCoinBlockModel>();
    coin->id = 1000;
    auto goal = std::make_shared<BlockWinConditionModel>();
    goal->targetBlock = 1000;
    board->winConditionModels = {goal};
    level("1")->setInGame(board);
    EXPECT_FALSE(level("1")->isBonusLevel());
    // The goal names block 1000 all along; only the bank tells that this is a coin. The board is
    // changed after it was given to the level, so the answer must be worked out anew at each call.
    board->blockBank = {coin};
    EXPECT_TRUE(level("1")->isBonusLevel());
}

}
