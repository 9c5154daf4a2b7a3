/*
 * Tests how the editor's catalogue of seasons, episodes, levels and boards is changed, saved to a
 * server and loaded back. In the first part a scripted API takes the place of the server: it notes
 * each request and answers at once, so a test can compare the exact order of requests. Models
 * carry a status that tells the saver what to create, save or delete, and a failed save must leave
 * it as it was for the next try. The drivers are then tested against made-up answers, and the last
 * part runs the editor's manager against a real server process on a copy of the levels.
 */
#include "data/entities/ModelFactory.h"
#include "data/resources/ResourceUserData.h"
#include "data/spare/ReadOnlyModelProvider.h"
#include "engine/base/Files.h"
#include "engine/libs/Web.h"
#include "models/catalogue/FocusGroupModel.h"
#include "models/catalogue/GEModel_Server_ModelProviderStrategy.h"
#include "models/catalogue/LvlUserData.h"
#include "models/ingame/InGameModel.h"
#include "tests/support/TestGame.h"
#include "tests/support/WebServer.h"
#include "tools/editor/catalogue/AllGEModels_Server_StorageDriver.h"
#include "tools/editor/server/EditorServer.h"
#include "tools/spare/EditorGEManager.h"
#include "tools/spare/NotRunTimeInGameServerStorageDriver.h"

#include <gtest/gtest.h>

namespace game::editor {

namespace {

using GEMStatus = GEModel::GEMStatus;

// Writes down what it is asked, and answers by the script, or that all went well.
struct ScriptedApi : IServerAPI {
    // An empty error means that none is passed on, so a reply with an empty text and no error can
    // be told from a failed one.
    struct Reply {
        std::string text, error = {};
    };
    std::vector<std::string> asked; // without the models' JSON
    std::vector<JSONNode> sent;
    std::function<std::optional<Reply>(const std::string&)> script = [](auto&) { return std::nullopt; };
    // Runs after a request is noted and before it is answered, which lets a test change models in
    // the middle of a save.
    std::function<void()> meanwhile = [] {};
    // The first number given out is 101, well away from the small ones the fixture uses.
    int lastId = 100;

    // Notes the request as its words followed by the ids, such as "save level 1 2 4", and answers
    // before it returns. A whole save is therefore over when the call that started it comes back.
    void say(const std::string& what, std::vector<int> ids, const Text& json, const Answer& cb) {
        std::string question = what;
        for (int id : ids) question += " " + std::to_string(id);
        asked.push_back(question);
        sent.push_back(JSONNode::parse(json));
        meanwhile();
        auto reply = script(question);
        // Without a scripted reply a create gets a fresh id and the other requests get an empty
        // object, which the saver takes as success.
        if (!reply)
            reply = Reply{what.starts_with("create") ? R"({"id": )" + std::to_string(++lastId) + "}" : "{}"};
        cb(reply->text, reply->error.empty() ? nullptr : std::make_shared<BaseServerError>(reply->error));
    }

    void loadAllModels(Answer cb) override { say("models", {}, "", cb); }
    void createLvl(const Text& json, int s, int e, Answer cb) override {
        say("create level", {s, e}, json, cb);
    }
    void saveLvl(const Text& json, int s, int e, int l, Answer cb) override {
        say("save level", {s, e, l}, json, cb);
    }
    void deleteLvl(int s, int e, int l, Answer cb) override { say("delete level", {s, e, l}, "", cb); }
    void createEpisode(const Text& json, int s, Answer cb) override { say("create episode", {s}, json, cb); }
    void saveEpisode(const Text& json, int s, int e, Answer cb) override {
        say("save episode", {s, e}, json, cb);
    }
    void deleteEpisode(int s, int e, Answer cb) override { say("delete episode", {s, e}, "", cb); }
    void createSeason(const Text& json, Answer cb) override { say("create season", {}, json, cb); }
    void saveSeason(const Text& json, int s, Answer cb) override { say("save season", {s}, json, cb); }
    void deleteSeason(int s, Answer cb) override { say("delete season", {s}, "", cb); }
    void saveSelector(const Text& json, int s, int e, int l, int i, Answer cb) override {
        say("save selector", {s, e, l, i}, json, cb);
    }
    void createInGameSelector(const Text& json, int s, int e, int l, Answer cb) override {
        say("create selector", {s, e, l}, json, cb);
    }
    void deleteInGameSelector(int s, int e, int l, int i, Answer cb) override {
        say("delete selector", {s, e, l, i}, "", cb);
    }
    void cloneModels(const Text&, const std::vector<std::string>&, Answer cb) override {
        say("clone", {}, "", cb);
    }
};

// Season 1 has the episodes 1 and 2, with the levels 1 to 3 and 4; the board 8 belongs to level 4.
class EditedCatalogueTest : public testing::Test {
protected:
    // Builds the small catalogue and then marks it all as Actual, as if it had just been loaded.
    // Without that last step the first save would try to create it.
    EditedCatalogueTest() {
        ComponentProvider::registerComponent<ModelFactoryProvider>(std::make_shared<ModelFactoryProvider>());
        season = add<SeasonModel>(1, "season1");
        season->setIsMain(true);
        for (int i : {1, 2}) episodes.push_back(addEpisode(i, season));
        // i / 4 is 0 for the levels 1 to 3 and 1 for level 4, which gives the second episode one
        // level.
        for (int i : {1, 2, 3, 4}) levels.push_back(addLevel(i, episodes[i / 4]));
        selector = add<InGameSelectorModel>(8, "night/4");
        selector->level = levels[3];
        selector->levelId = 4;
        for (auto& [type, list] : manager->models())
            for (auto& model : list) model->setStatus(GEMStatus::Actual);
    }
    template<class T> std::shared_ptr<T> add(int id, const std::string& name) {
        auto model = std::make_shared<T>(id, name);
        manager->addModel(Type::of<T>(), model);
        return model;
    }
    std::shared_ptr<EpisodeModel> addEpisode(int id, const std::shared_ptr<SeasonModel>& owner) {
        // Sorted before the new episode is added, so the last one in the list is the one it has to
        // follow.
        auto sorted = manager->getSortedSeasonEpisodes(owner);
        auto episode = add<EpisodeModel>(id, "episode" + std::to_string(id));
        if (!sorted.empty()) episode->setPreviousEpisode(sorted.back());
        episode->setSeason(owner);
        return episode;
    }
    // Links the level behind the last one in the levels list, whatever episode that belongs to.
    // The list itself isn't changed, so a caller who wants a longer chain has to push the result.
    std::shared_ptr<LvlModel> addLevel(int id, const std::shared_ptr<EpisodeModel>& owner) {
        auto level = add<LvlModel>(id, std::to_string(id));
        level->setEpisode(owner);
        if (!levels.empty()) level->setPrevLvl(levels.back());
        return level;
    }
    // What went wrong, or an empty text.
    std::string save() {
        // Stays as it is if the saver doesn't report its end, so that can't be taken for the empty
        // text of a success. The two lists are emptied so that they tell of this save alone.
        std::string message = "no answer";
        api->asked.clear();
        api->sent.clear();
        auto strategy = std::make_shared<GEModel_Server_ModelProviderStrategy>();
        GEModelsServerSaver::ModelStrategies strategies;
        for (auto& [type, list] : manager->models()) strategies[type] = strategy;
        auto saver = std::make_shared<GEModelsServerSaver>(manager, strategies, api);
        saver->savingCompleteEvent.add(
            [&](GEModelsServerSaver*, const std::string& text) { message = text; });
        saver->save();
        // Holds because the scripted API answers within the call.
        EXPECT_FALSE(saver->isSaving());
        return message;
    }
    using Asked = std::vector<std::string>;

    TestGame game;
    const std::shared_ptr<ScriptedApi> api = std::make_shared<ScriptedApi>();
    const std::shared_ptr<EditorBVGEModelManager> manager = std::make_shared<EditorBVGEModelManager>(
        std::vector<const Type*>{&Type::of<SeasonModel>(), &Type::of<EpisodeModel>(), &Type::of<LvlModel>(),
                                 &Type::of<InGameSelectorModel>()});
    std::shared_ptr<SeasonModel> season;
    std::vector<std::shared_ptr<EpisodeModel>> episodes;
    std::vector<std::shared_ptr<LvlModel>> levels;
    std::shared_ptr<InGameSelectorModel> selector;
};

}

TEST_F(EditedCatalogueTest, whatIsNewComesAfterItsOwnerAndBearsItsNumber) {
    EXPECT_EQ(save(), "");
    EXPECT_EQ(api->asked, Asked{}) << "nothing has changed";

    // The models are added in another order than they must be created in: the board comes before
    // its level, and the level before its episode.
    auto extra = add<SeasonModel>(2, manager->getNewSeasonName(false));
    auto board = add<InGameSelectorModel>(9, "passed");
    auto level = add<LvlModel>(5, "x");
    auto episode = addEpisode(3, extra);
    level->setEpisode(episode);
    board->level = level;
    board->levelId = 5;
    EXPECT_EQ(save(), "");
    // The server gives the season 101, the episode 102 and the level 103. Later requests must name
    // these numbers and not the 2, 3 and 5 used so far.
    EXPECT_EQ(api->asked, (Asked{"create season", "create episode 101", "create level 101 102",
                                 "create selector 101 102 103"}));
    // The body has to name the new owner as well as the path does; sent runs in step with asked.
    EXPECT_EQ(api->sent[1]["season_id"].asInt(), 101);
    EXPECT_EQ(api->sent[2]["episode_id"].asInt(), 102);
    EXPECT_EQ(api->sent[3]["level_id"].asInt(), 103);
    EXPECT_EQ(level->id, 103);
    // The manager must find the level under its new number too.
    EXPECT_EQ(manager->getModel<LvlModel>(103), level);
    EXPECT_EQ(save(), "");
    EXPECT_EQ(api->asked, Asked{});
}

TEST_F(EditedCatalogueTest, whatIsRemovedStaysUntilTheServerHasAnswered) {
    // Not saved yet, so the server doesn't know it: its removal hides it at once and leads to no
    // request.
    auto sketch = addLevel(77, episodes[0]);
    // In whatever order somebody removes them.
    for (std::shared_ptr<GEModel> model :
         {std::shared_ptr<GEModel>(episodes[1]), std::shared_ptr<GEModel>(levels[3]),
          std::shared_ptr<GEModel>(levels[2]), std::shared_ptr<GEModel>(levels[1])})
        manager->removeModel(model);
    manager->removeModel(sketch);
    EXPECT_EQ(sketch->status(), GEMStatus::Hidden);
    // A removed level is no longer found by its id, even while its deletion still waits for the
    // server.
    EXPECT_EQ(manager->getModel<LvlModel>(4), nullptr);

    api->script = [](auto&) { return ScriptedApi::Reply{"", "the line is dead"}; };
    EXPECT_EQ(save(), "the line is dead");
    // One level is untouched and three wait to be deleted. The hidden sketch isn't counted.
    EXPECT_EQ(manager->countModelsStatus(Type::of<LvlModel>()), (std::array{1, 0, 0, 3, 0}));
    // An empty text is a failure even without an error, and the models must stay marked as
    // removed.
    api->script = [](auto&) { return ScriptedApi::Reply{""}; };
    EXPECT_EQ(save(), "empty answer");
    EXPECT_EQ(episodes[1]->status(), GEMStatus::Removed);

    // The two failed tries have used nothing up, so now the whole deletion goes through. The
    // episode comes first, then the levels from the last to the first, and the path of level 4
    // still names episode 2.
    api->script = [](auto&) { return std::nullopt; };
    EXPECT_EQ(save(), "");
    EXPECT_EQ(api->asked,
              (Asked{"delete episode 1 2", "delete level 1 2 4", "delete level 1 1 3", "delete level 1 1 2"}))
        << "the last level goes first";
    EXPECT_EQ(manager->getModels<LvlModel>().size(), 1u);
    EXPECT_EQ(manager->getModels<InGameSelectorModel>().size(), 0u) << "it went with its level";
    EXPECT_EQ(save(), "");
    EXPECT_EQ(api->asked, Asked{});
}

TEST_F(EditedCatalogueTest, whatComesBehindSomethingRemovedFollowsWhatWasBefore) {
    auto last = addEpisode(3, season);
    levels.push_back(addLevel(5, last));
    // Gives the new episode the number 101 and its level 102, which the requests below use.
    EXPECT_EQ(save(), "");
    manager->removeModel(episodes[1]);
    EXPECT_EQ(manager->getSortedSeasonEpisodes(season), (std::vector{episodes[0], last}));
    EXPECT_EQ(levels[4]->prevLvl(), levels[2]) << "level 4 goes with its episode";
    // Now level 3 follows level 1, while level 5 already follows level 3 since episode 2 went.
    manager->removeModel(levels[1]);
    EXPECT_EQ(manager->calcEpisodeLvlForest(episodes[0]), (std::vector{levels[0], levels[2]}));
    EXPECT_EQ(save(), "");
    // Level 4 went with its episode and gets no request. After the deletions come those whose
    // predecessor has changed: level 3, the episode 101 and its level 102.
    EXPECT_EQ(api->asked, (Asked{"delete episode 1 2", "delete level 1 1 2", "save level 1 1 3",
                                 "save episode 1 101", "save level 1 101 102"}));
    // Episode 2 lay between, so the episode now follows 1, and its level follows level 3 across
    // the gap.
    EXPECT_EQ(api->sent[3]["prev_episode_id"].asInt(), 1);
    EXPECT_EQ(api->sent[4]["prev_level_id"].asInt(), 3);
}

TEST_F(EditedCatalogueTest, aBrokenChainIsNoSuccess) {
    levels[0]->setTitle("Sand");
    episodes[1]->setPreviousEpisode(nullptr); // two episodes are the first one now
    levels[3]->setTitle("Wind");
    // Has no episode, so there is no path to save it under.
    add<LvlModel>(6, "lost");
    std::string message = save();
    // Episode 1 is still in order, so its level is saved. Level 4 hangs on the broken episode and
    // has to wait, which the message must tell by name.
    EXPECT_EQ(api->asked, Asked{"save level 1 1 1"}) << "all else is saved";
    for (const char* name : {"EpisodeModel episode2", "LvlModel 4", "LvlModel lost"})
        EXPECT_NE(message.find(name), std::string::npos) << message;
    // Still marked as changed, so the save after the repair picks it up without a new edit.
    EXPECT_EQ(levels[3]->status(), GEMStatus::Modified);

    episodes[1]->setPreviousEpisode(episodes[0]);
    manager->removeModel(manager->getModel<LvlModel>("lost"));
    EXPECT_EQ(save(), "");
    EXPECT_EQ(api->asked, (Asked{"save episode 1 2", "save level 1 2 4"}));
}

TEST_F(EditedCatalogueTest, aSaveThatFailsGoesOnLater) {
    // Answers to the creation of an episode, with the message the save must end with: nothing at
    // all, an error, an error beside a usable text, no JSON, and JSON without an id. In the third
    // row the error counts and the id is ignored.
    const std::pair<ScriptedApi::Reply, const char*> answers[]{
        {{"", ""}, "empty answer"},
        {{"", "no way"}, "no way"},
        {{"{\"id\": 5}", "half"}, "half"},
        {{"hello", ""}, "server answer is not json!"},
        {{"{}", ""}, "server answer has not id field!"}};
    // The server will give the number 101 to the season that was 2, while another unsaved season
    // bears 101 already. That one has to give way.
    auto extra = add<SeasonModel>(2, "season11"), other = add<SeasonModel>(101, "season21");
    auto first = addEpisode(3, extra), second = addEpisode(4, other);
    for (auto& [reply, message] : answers) {
        api->script = [&](const std::string& question) {
            // Creating seasons goes well, so the first round stores one season and stops at its
            // episode. The later rounds must not create that season again.
            return question.starts_with("create episode") ? std::optional(reply) : std::nullopt;
        };
        EXPECT_EQ(save(), message);
        EXPECT_EQ(extra->status(), GEMStatus::Actual);
        EXPECT_EQ(first->status(), GEMStatus::Created);
        EXPECT_EQ(extra->id, 101);
        EXPECT_NE(other->id, 101) << "the server has given this number to another one";
    }
    api->script = [](auto&) { return std::nullopt; };
    EXPECT_EQ(save(), "");
    // Goes on with the episode that failed, which gets 102. The other season becomes 103, and its
    // episode is created under that number.
    EXPECT_EQ(api->asked, (Asked{"create episode 101", "create season", "create episode 103"}));
}

TEST_F(EditedCatalogueTest, whatHappensDuringASaveIsSavedByTheNextOne) {
    levels[0]->setTitle("Sand");
    auto level = addLevel(5, episodes[1]);
    bool isFirst = true;
    // Strikes during the first request, while the new level is being created, and leaves the later
    // ones alone.
    api->meanwhile = [&] {
        if (!std::exchange(isFirst, false)) return;
        manager->removeModel(level); // it is just being created
        levels[1]->setTitle("Wind");
    };
    EXPECT_EQ(save(), "");
    // The change to level 2 comes before its turn and is still saved in this run. The removed
    // level has reached the server by now, so deleting it is left to the next save.
    EXPECT_EQ(api->asked, (Asked{"create level 1 2", "save level 1 1 1", "save level 1 1 2"}));
    // This time the title changes while the same level is being saved, so the request already
    // holds the old one. The level must not count as saved, or "Sea" would be lost.
    api->meanwhile = [&] {
        if (api->asked.back().starts_with("save")) levels[0]->setTitle("Sea");
    };
    levels[0]->setTitle("Stone");
    EXPECT_EQ(save(), "");
    // The level removed during the last save was given the number 101 there and is deleted under
    // it.
    EXPECT_EQ(api->asked, (Asked{"delete level 1 2 101", "save level 1 1 1"}));
    EXPECT_EQ(save(), "");
    EXPECT_EQ(api->asked, Asked{"save level 1 1 1"});
    EXPECT_EQ(api->sent[0]["title"].value(), "Sea");
}

TEST_F(EditedCatalogueTest, newModelsHaveTheirOwnNumbersAndNames) {
    // The levels 1 to 4 are there, so 5 is the next free number.
    EXPECT_EQ(manager->getNewModelId(Type::of<LvlModel>()), 5);
    EXPECT_EQ(manager->getNewSeasonName(true), "main_season");
    EXPECT_EQ(manager->getNewSeasonName(false), "season11");
    auto extra = add<SeasonModel>(2, "season11"), other = add<SeasonModel>(3, "x");
    // Three seasons exist now, and the name has moved on from season11 to season31.
    EXPECT_EQ(manager->getNewSeasonName(false), "season31");
    // The position counts from 0, so 2 stands for the third episode. Names in the main season go
    // without a prefix; elsewhere an episode bears its season's name in front, and a level its
    // episode's name.
    EXPECT_EQ(manager->getNewEpisodeName(*season, 2), "episode3");
    EXPECT_EQ(manager->getNewEpisodeName(*extra, 2), "season11_episode3");
    auto episode = addEpisode(7, extra);
    EXPECT_EQ(manager->getNewLevelName(*episodes[0], 25), "26");
    EXPECT_EQ(manager->getNewLevelName(*episode, 25), "episode7_26");
    EXPECT_EQ(manager->getNewBonusLevelName(*episodes[0], 0), "fish1");
    EXPECT_EQ(manager->getNewBonusLevelName(*episode, 0), "episode7_fish1");

    auto last = add<LvlModel>(9, "last");
    last->setEpisode(addEpisode(8, other));
    // Renames what was added with makeshift names: season "x" becomes season21, and its one level
    // is named after the season, the episode and its position.
    manager->updateSeasonEpisodeLevelNames();
    EXPECT_EQ(season->name() + extra->name() + other->name(), "main_seasonseason11season21");
    EXPECT_EQ(last->name(), "season21_episode1_1");
    EXPECT_EQ(levels[3]->name(), "4") << "levels are counted through the season";
}

TEST_F(EditedCatalogueTest, aSelectionIsACopy) {
    // Gives the season a chosen episode that the selection below leaves out. Setting the status
    // back keeps this from counting as a change.
    season->setEpisode(episodes[1]);
    season->setStatus(GEMStatus::Actual);
    auto chosen = manager->selectLevels({{"season1", 1}, {"nowhere", 3}});
    // One season, its first episode and that episode's three levels make 5. The name that no
    // season bears adds nothing.
    ASSERT_EQ(chosen.seasons.size() + chosen.episodes.size() + chosen.lvls.size(), 5u);
    EXPECT_EQ(chosen.selectors.size(), 0u);
    EXPECT_EQ(chosen.seasons[0]->episodeId(), -1) << "it isn't chosen";
    // Links lead from copy to copy, so working on the selection can't reach into the catalogue.
    EXPECT_EQ(chosen.lvls[2]->prevLvl(), chosen.lvls[1]);
    EXPECT_EQ(chosen.lvls[0]->episode(), chosen.episodes[0]);
    EXPECT_EQ(season->episode(), episodes[1]);
    EXPECT_EQ(save(), "");
    EXPECT_EQ(api->asked, Asked{});

    // A number past the end takes the whole season, and the board comes along with level 4.
    chosen = manager->selectLevels({{"season1", 100}});
    EXPECT_EQ(chosen.lvls.size(), 4u);
    ASSERT_EQ(chosen.selectors.size(), 1u);
    EXPECT_EQ(chosen.selectors[0]->level.lock(), chosen.lvls[3]);
}

TEST_F(EditedCatalogueTest, aSeasonGetsLongerOrShorterEpisodes) {
    auto extra = add<SeasonModel>(2, "s");
    auto first = addEpisode(7, extra);
    // Emptied so that the new chain starts here and doesn't hang on level 4 of the other season.
    levels.clear();
    for (int i = 0; i < 12; ++i) levels.push_back(addLevel(20 + i, first));
    manager->updateLevelOrder(5, extra);
    EXPECT_EQ(manager->getSeasonEpisodes(extra).size(), 1u) << "a season without bonus levels isn't touched";
    // The title marks it as a bonus level, and its being there is what lets the second call do its
    // work.
    auto bonus = add<LvlModel>(50, "fish");
    bonus->setTitle("fish1");
    bonus->setEpisode(first);
    manager->updateLevelOrder(5, extra);

    auto sorted = manager->getSortedSeasonEpisodes(extra);
    ASSERT_EQ(sorted.size(), 3u);
    std::vector<size_t> sizes;
    for (auto& episode : sorted) sizes.push_back(manager->calcEpisodeLvlForest(episode).size());
    // Six are five levels and a bonus one. Twelve levels fill two episodes and part of a third,
    // which is made up to the same size.
    EXPECT_EQ(sizes, (std::vector<size_t>{6, 6, 6}));
    // The eighth level lies past the five of the first episode and so moves to the second. Its
    // number goes on counting through the season.
    EXPECT_EQ(levels[7]->episode(), sorted[1]);
    EXPECT_EQ(levels[7]->name(), "s_episode2_8");
}

TEST_F(EditedCatalogueTest, aBoardComesWithoutAChange) {
    struct Boards : ReadOnlyModelProvider {
        // Unset stands for a loading that failed; an empty map is an answer that holds no board.
        std::optional<ModelMap> boards;
        Boards() : ReadOnlyModelProvider(nullptr, nullptr) {}
        std::vector<const Type*> supportedTypes() const override { return {&Type::of<InGameModel>()}; }
        void processLoadRequest(const ModelFilters&, LoadingAnswer answer) override { answer(boards); }
    };
    auto boards = std::make_shared<Boards>();
    manager->lvlInGameModelProvider = manager->selectorInGameModelProvider = boards;
    std::shared_ptr<InGameModel> got;
    auto take = [&](const std::shared_ptr<InGameModel>& board) { got = board; };
    manager->loadInGameModel(levels[3], 1, take);
    EXPECT_FALSE(got || selector->inGame()) << "an empty board would be saved in place of the real one";

    // Now the answer is there but has no board in it, so the manager makes a new one, named after
    // the selector and 9 by 9 in size.
    boards->boards.emplace();
    manager->loadInGameModel(levels[3], 1, take);
    ASSERT_TRUE(got);
    EXPECT_EQ(selector->inGame(), got) << "players of this group have a board of their own";
    EXPECT_EQ(got->name, "night/4");
    EXPECT_EQ(got->gridWidth * got->gridHeight, 81);
    // The selector isn't meant for 5, so this board belongs to the level itself.
    manager->loadInGameModel(levels[3], 5, take);
    EXPECT_EQ(levels[3]->inGame(), got);
    // Neither loading nor making up a board may mark a model as changed.
    EXPECT_EQ(save(), "");
    EXPECT_EQ(api->asked, Asked{});
}

TEST(EditorDrivers, haveNoDataWithoutAnAnswer) {
    TestGame game;
    auto api = std::make_shared<ScriptedApi>();
    Value data;
    int answers = 0;
    // Counts the answers too, so that the end of the test can tell whether each call gave exactly
    // one.
    auto take = [&](const Value& value) { data = value, ++answers; };
    api->script = [](auto&) { return ScriptedApi::Reply{"{\"seasons\": []}"}; };
    AllGEModels_Server_StorageDriver(api).beginLoadData({}, take);
    EXPECT_EQ(data.to<std::string>(), "{\"seasons\": []}");
    api->script = [](auto&) { return ScriptedApi::Reply{"", "silence"}; };
    AllGEModels_Server_StorageDriver(api).beginLoadData({}, take);
    EXPECT_FALSE(data);

    WebAnswer answer{200, "{\"id\": 5}"};
    std::string address;
    // Refers to the variable answer, so the cases below change the reply by assigning to it.
    Web::answer([&](const WebRequest& request) {
        address = request.url();
        return answer;
    });
    // The & in the password has to arrive as %26, or it would split the query in two.
    ServerApiSettings settings{
        .name = "x", .url = "http://127.0.0.1:5161", .login = "ann", .password = "a&b"};
    NotRunTimeServerStorageDriver(settings).beginLoadData({}, take);
    EXPECT_EQ(data.as<JSONNode>()["id"].asInt(), 5);
    EXPECT_EQ(address, "http://127.0.0.1:5161/editor-api/models?full=1&login=ann&password=a%26b");
    // An error status with a body that looks right, JSON that breaks off, and no reply at all.
    for (WebAnswer bad : {WebAnswer{500, "{\"id\": 5}"}, {200, "{\"id\": "}, {0, ""}}) {
        answer = bad;
        NotRunTimeServerStorageDriver(settings).beginLoadData({}, take);
        EXPECT_FALSE(data) << "an error's text is no catalogue";
    }
    // Without settings there is nobody to ask, yet the caller still gets an answer, an empty one.
    NotRunTimeServerStorageDriver(std::nullopt).beginLoadData({}, take);
    EXPECT_FALSE(data);

    answer = {200, "{\"id\": 5}"};
    auto season = std::make_shared<SeasonModel>(1, "s");
    auto episode = std::make_shared<EpisodeModel>(2, "e");
    auto level = std::make_shared<LvlModel>(3, "l");
    auto selector = std::make_shared<InGameSelectorModel>(4, "b");
    episode->setSeason(season);
    level->setEpisode(episode);
    selector->level = level;
    // The path is put together by going up from the selector over its level and episode to the
    // season. The four different ids show that each lands in its place.
    NotRunTimeInGameServerStorageDriver(settings).beginLoadData(
        {{&Type::of<InGameModel>(), std::shared_ptr<GEModel>(selector)}}, take);
    EXPECT_TRUE(data);
    EXPECT_EQ(address, "http://127.0.0.1:5161/editor-api/season/1/episode/2/level/3/level-adaptation/4"
                       "?withIngameData=1&login=ann&password=a%26b");
    // The handler refers to locals of this test, so it has to go before they do.
    Web::answer({});
    // Two from the first driver, then one good, three bad and one without settings, and one for
    // the board: 8.
    EXPECT_EQ(answers, 8);
}

// A server that takes the request and falls silent.
TEST(EditorDrivers, giveUpOnASilentServer) {
    Options options = Options::test();
    options.network = true;
    TestGame game(options);
    WebServer server([](auto&) { return ""; });
    std::string url = server.url("");
    ServerApiSettings settings{.name = "x", .url = url, .newUrl = url};
    // Starts with a value, so its becoming empty shows that an answer has come.
    Value data = 5;
    auto take = [&](const Value& value) { data = value; };
    // No frames run here, so the call itself waits out its 0.2 seconds and answers before it
    // returns.
    NotRunTimeServerStorageDriver(settings, 0.2).beginLoadData({}, take);
    EXPECT_FALSE(data);
    data = 5;
    AllGEModels_Server_StorageDriver(std::make_shared<BaseServerApi>(settings)).beginLoadData({}, take);
    // This driver waits while the game runs on. After 9.5 seconds it has not given up yet, and
    // after 10.5 it has.
    game.seconds(9.5);
    EXPECT_TRUE(data);
    game.seconds(1);
    EXPECT_FALSE(data);
}

namespace {

// The editor's manager with a server of its own for a copy of the levels that ship.
struct EditorTest : testing::Test {
    static Options online() {
        Options options = TestGame::withContent();
        options.network = true;
        return options;
    }
    // The server writes into its folder, so it gets a copy of the levels. The script and the
    // levels are looked up from the working directory, which must be the root of the project,
    // while the program's content and leveltext lie beside the test program.
    EditorTest() {
        ComponentProvider::registerComponent<ModelFactoryProvider>(std::make_shared<ModelFactoryProvider>());
        auto root = std::filesystem::current_path();
        std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe").parent_path();
        std::filesystem::create_directories(folder / "data");
        std::filesystem::copy(root / "content/levels", folder / "levels",
                              std::filesystem::copy_options::recursive);
        server.emplace(folder / "levels", folder / "data", (program / "content").string(),
                       (root / "scripts/server.py").string(), (program / "leveltext").string());
    }
    ~EditorTest() override {
        // The server has to end first, as it works in the folder that is deleted next.
        server.reset();
        std::filesystem::remove_all(folder);
    }
    // Makes a manager for the preset and waits until its models are loaded. A loading that ends
    // otherwise is started again by the handler. The handler refers to a local, so it is taken off
    // before the return.
    Ref<EditorGEManager> open(const char* preset) {
        auto manager = ComponentProvider::instance()->node()->add<EditorGEManager>();
        manager->apiSettings = *ServerApiSettings::getServerApiSettingsByName(preset);
        manager->init();
        bool isLoaded = false;
        Action<LoadingEventArgs> onLoaded = [&](const LoadingEventArgs& args) {
            isLoaded = args.state == LoadingState::complete;
            if (!isLoaded) manager->load(); // other programs may keep the machine busy
        };
        manager->loadingEventHandler.add(onLoaded);
        manager->load();
        waitFor([&] { return isLoaded; });
        manager->loadingEventHandler.remove(onLoaded);
        EXPECT_TRUE(isLoaded);
        return manager;
    }
    // Runs a frame and then sleeps 10 ms, so that the game moves on and the server process gets
    // its turn. It gives up quietly after 6000 rounds, about a minute or more, so callers check
    // the outcome themselves.
    void waitFor(const std::function<bool()>& isThere) {
        for (int i = 0; i < 6000 && !isThere(); ++i) {
            game.frames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
    }
    std::string save(EditorGEManager& manager) {
        std::optional<std::string> message;
        manager.saveChangedModels([&](const std::string& text) { message = text; });
        waitFor([&] { return message.has_value(); });
        // An empty text means success, so a save without an answer must not look like one.
        return message.value_or("no answer");
    }

    // The process number keeps test programs that run side by side out of each other's folders.
    const std::filesystem::path folder = testing::TempDir() + "edited_" + std::to_string(getpid());
    TestGame game{online()};
    std::optional<EditorServer> server;
};

}

TEST_F(EditorTest, makesNothingTwiceWhenAnAnswerGetsLost) {
    auto manager = open(ServerApiSettings::debug);
    auto models = manager->editedModels();
    EXPECT_EQ(models->getModels<FocusGroupModel>().size(), 1u);
    // Counted before the season is added, for the comparison after everything has been saved and
    // loaded again.
    size_t seasons = models->getModels<SeasonModel>().size();
    auto season = std::make_shared<SeasonModel>(models->getNewModelId(Type::of<SeasonModel>()),
                                                models->getNewSeasonName(false));
    models->addModel(Type::of<SeasonModel>(), season);
    auto episode = std::make_shared<EpisodeModel>(models->getNewModelId(Type::of<EpisodeModel>()),
                                                  models->getNewEpisodeName(*season, 0));
    episode->setSeason(season);
    models->addModel(Type::of<EpisodeModel>(), episode);
    auto level = std::make_shared<LvlModel>(models->getNewModelId(Type::of<LvlModel>()),
                                            models->getNewLevelName(*episode, 0));
    level->setTitle("Sand");
    level->setEpisode(episode);
    models->addModel(Type::of<LvlModel>(), level);

    // As long as this file is there a save has to fail. The stream is a temporary, so the file is
    // written and closed at the end of the line.
    std::ofstream(folder / "data/fault.txt") << "lost";
    EXPECT_NE(save(*manager), "");
    // For the editor the season is still new, so the next save asks for it again. What the server
    // may have stored by then must not come out twice.
    EXPECT_EQ(season->status(), GEMStatus::Created);
    std::filesystem::remove(folder / "data/fault.txt");
    EXPECT_EQ(save(*manager), "");
    EXPECT_EQ(save(*manager), "");

    // A second manager loads from the server anew, so this shows what was stored and not what the
    // first one remembers.
    auto again = open(ServerApiSettings::debug)->editedModels();
    EXPECT_EQ(again->getModels<SeasonModel>().size(), seasons + 1);
    auto stored = again->getModel<LvlModel>(level->id);
    ASSERT_TRUE(stored);
    EXPECT_EQ(stored->name(), level->name());
    EXPECT_EQ(stored->episodeId(), episode->id);
    EXPECT_EQ(stored->episode()->season()->name(), season->name());

    // Takes the episode and the level along. The second manager isn't told, so it still counts
    // that level and has one more than the first.
    models->removeModel(season);
    EXPECT_EQ(save(*manager), "");
    EXPECT_EQ(models->getModels<LvlModel>().size(), again->getModels<LvlModel>().size() - 1);
    EXPECT_FALSE(std::filesystem::exists(folder / "levels" / (season->name() + ".season")));
}

TEST_F(EditorTest, changesNothingElseInALevelsText) {
    auto manager = open(ServerApiSettings::debug);
    auto level = manager->editedModels()->getModel<LvlModel>("60");
    std::shared_ptr<InGameModel> board;
    // The callback may come with no board, so up to five tries are made, each waiting for its own
    // answer.
    for (int i = 0; i < 5 && !board; ++i) { // other programs may keep the machine busy
        bool isAnswered = false;
        manager->editedModels()->loadInGameModel(level, [&](const std::shared_ptr<InGameModel>& found) {
            board = found;
            isAnswered = true;
        });
        waitFor([&] { return isAnswered; });
    }
    ASSERT_TRUE(board);
    EXPECT_FALSE(board->winConditionModels.empty());
    // Comparing the whole file shows that saving the title, with the board loaded, replaces the
    // name and leaves comments, spacing and order alone.
    std::string before = Files::read(folder / "levels/60.level").value();
    level->setTitle("The Giant Squid");
    EXPECT_EQ(save(*manager), "");
    EXPECT_EQ(Files::read(folder / "levels/60.level").value(),
              Text::replace(before, "name: The Squid", "name: The Giant Squid"));
}

TEST_F(EditorTest, savesBoardsOfTheLocalDatabases) {
    auto manager = open(ServerApiSettings::localStorage);
    auto models = manager->editedModels();
    auto groups = models->getModels<FocusGroupModel>();
    ASSERT_EQ(groups.size(), 1u);
    EXPECT_EQ(groups[0]->name(), "default");
    // In the editor's local data the resources are full and endless.
    for (auto& resource : models->getModels<ResourceModel>()) {
        EXPECT_EQ(resource->resourceUserData()->value(), resource->resourceUserData()->maxValue());
        EXPECT_TRUE(resource->resourceUserData()->isInfinited()) << resource->name();
    }
    // Asks for the board through the manager again at each call, so it serves both for the first
    // loading and for reading back what was saved.
    auto load = [&] {
        std::shared_ptr<InGameModel> board;
        auto level = models->getModel<LvlModel>("7");
        EXPECT_FALSE(level->lvlUD()->isComplete());
        models->loadInGameModel(level, [&](const std::shared_ptr<InGameModel>& found) { board = found; });
        waitFor([&] { return board != nullptr; });
        return board;
    };
    auto board = load();
    ASSERT_TRUE(board);
    EXPECT_FALSE(board->winConditionModels.empty());
    // Set straight on the board, with no status touched, so the save has to find out by itself
    // that the board differs.
    board->attempts = 17;
    EXPECT_EQ(save(*manager), "");
    EXPECT_EQ(load()->attempts, 17);
    // The entry at 2 counts the modified models.
    EXPECT_EQ(models->countModelsStatus(Type::of<LvlModel>())[2], 0) << "nothing counts as changed";
}

}
