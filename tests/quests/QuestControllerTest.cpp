/*
 * Drives quests through QuestController on a test island, from being payable to being abandoned,
 * and checks prices, needed bundles and states that can't be known. addDay turns a small story
 * script into a dialogue database and merges it into the running one; play then acts as the
 * player, one step at a time, until the quests are over. The last test needs no island and checks
 * how ProgressByStarsSetter shares out a day. Errors are part of the result: tests compare the
 * whole list and clear it when they have caused one.
 */
#include "quests/model/QuestController.h"

#include "core/eventbus/GameEvents.h"
#include "core/ports/NeededBundles.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/Player.h"
#include "data/profile/UserProfileController.h"
#include "dialogue/Events.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/script/StoryImporter.h"
#include "engine/assets/FieldReader.h"
#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "lobby/save/IsoModel.h"
#include "quests/model/ProgressByStarsSetter.h"
#include "tests/lobby/IslandTest.h"
#include "ui/popups/IPopupManager.h"

namespace game {

class QuestControllerTest : public IslandTest {
protected:
    static std::shared_ptr<QuestModel> quest(const std::string& name) {
        return D::i<AbstractGEManager>()->getModelManager()->getModel<QuestModel>(name);
    }
    static int stars() { return D::i<BaseResourcesController>()->getResourceUserData("rum")->value(); }

    // Puts the quests of all models at their end, so that what happens afterwards comes from
    // quests that a test adds or sets anew.
    static void finishStory() {
        for (auto& one : D::i<AbstractGEManager>()->getModelManager()->getModels<QuestModel>())
            QuestLog::setQuestState(one->name(), QuestState::Abandoned, true);
    }

    // Another day, as a script tells it; with parts of quests, which no script has.
    static void addDay(const std::string& script, const std::map<std::string, std::string>& parents) {
        // Answers the importer's questions about content, so that a script can name quests without
        // any files for them.
        struct LevelsAndPictures : engine::Importer::Content {
            explicit LevelsAndPictures(const std::string& script) : script(script) {}
            Data find(const std::string&, const std::string&) const override { return {}; }
            std::vector<std::string> list(const std::string& folder) const override {
                // The same name thirty times: a folder called levels/ would hold levels/1 in each
                // place.
                std::vector<std::string> names(30, folder + "1");
                // Adds an entry for each quest of the script. From "quest: my_hut, 1 star" the six
                // characters between position 7 and the comma at 13 are taken, my_hut; without a
                // comma it would be the rest of the line.
                for (const std::string& line : Text::split(script, "\n"))
                    if (line.starts_with("quest: "))
                        names.push_back(folder + line.substr(7, line.find(',') - 7));
                return names;
            }
            // Only a reference, so the script has to outlive this object. In addDay the object
            // lasts no longer than the call of join.
            const std::string& script;
        };
        std::vector<engine::Importer::File> files{{"story/day_7.talk", script, {}}};
        StoryImporter().join(files, LevelsAndPictures(script));
        // A mistake in the script fails the test with its line, instead of showing up later as a
        // quest that doesn't move.
        for (auto& error : files[0].result.errors) ADD_FAILURE() << error.line << ": " << error.text;
        Ref<parlivo::DialogueDatabase> day = new parlivo::DialogueDatabase;
        engine::FieldReader().fill(*day, Type::of(*day), files[0].result.assets.at(0).fields);
        day->onLoaded();
        // The link to the whole is set by hand. After is emptied, so that a part doesn't wait for
        // some other quest.
        for (auto& [part, parent] : parents) {
            day->getQuest(part)->parentQuestName = parent;
            parlivo::Field::setValue(day->getQuest(part)->fields, "After", std::string());
        }
        // A day without my_rich is fine too; then there is nothing to reward.
        if (auto rich = day->getQuest("my_rich")) rich->rewardProduct = "reward_day";
        DialogueDatabaseController::instance()->mergeDay(day);
    }

    // Pays what can be paid, hears what is said, and closes what opens.
    void play() {
        auto quests = D::i<QuestController>();
        auto popups = D::i<IPopupManager>();
        // A quest with parts isn't paid itself; its parts are, and it has to follow from them.
        for (auto& name : quests->getAllQuests(int(QuestState::CanBeDone)))
            if (quest(name)->subQuests.empty()) quests->makeQuest(name);
        // One thing a step: an open popup goes first, then a talk, and only when neither is there
        // does the quest log open. It is opened for quests that are ready to be abandoned, since
        // the list takes them to their end.
        if (auto popup = popups->activePopup())
            popup->onCloseButton();
        else if (auto view = DialogueManager::conversationView())
            view->skip();
        else if (!quests->getAllQuests(int(QuestState::ReadyToBeAbandoned)).empty())
            popups->openPopup("QuestLog/questLogPopup");
        // Finishes a building whose time is up, as a touch of the player would. While seconds are
        // left, the site stays as it is.
        for (auto name : {"hut", "bench"})
            if (auto* site = thing(name)->buildingObject(); site && site->secondsLeft() <= 0)
                thing(name)->onBuildCompleted();
        game->seconds(0.5);
    }
};

TEST_F(QuestControllerTest, theLobbyWaitsForTheBundlesOfWhatWasPaidAndOfWhoIsOnTheIsland) {
    auto isNeeded = [](const std::string& bundle) {
        return std::ranges::count(NeededBundles::of(NeededBundles::forProgress), bundle) > 0;
    };
    auto manager = D::i<AbstractGEManager>();
    // Writes the same data to all models that aren't static, so everybody is on the island or
    // nobody is.
    auto tell = [&](const char* data) {
        for (auto& person : manager->getModelManager()->getModels<IsoModel>())
            if (person->type != IsoModel::isoStatic)
                manager->getUserDataManager()->applyUDModifications(
                    {person->isoUserData()->createModification(data)});
    };
    auto plank = quest("pier_plank");
    // Needed only once the quest is paid: the first check has it unpaid and everybody away, the
    // second has both turned round.
    plank->requiredBundleName = "day_9";
    tell(R"({"active": false})");
    EXPECT_FALSE(isNeeded("day_9") || isNeeded("resources"));
    QuestLog::setQuestState(plank->name(), QuestState::Success, true);
    tell(R"({"active": true})");
    EXPECT_TRUE(isNeeded("day_9") && isNeeded("resources"));
}

// Talked about, or not; with something that goes up at once or in a minute; with a reward; with parts.
TEST_F(QuestControllerTest, allKindsOfQuestsComeToTheirEnd) {
    finishStory();
    std::string script = "day: 7, Twelve\n",
                names[] = {"talked", "silent", "bench",  "hut",   "rich",  "parted",
                           "one",    "two",    "opened", "ended", "plain", "last"};
    // The name decides the kind. hut, for one, becomes a quest of 1 star that builds "hut cleared"
    // and takes a minute, while opened has to wait for my_parted.
    for (auto& name : names) {
        script += "quest: my_" + name + ", 1 star" + "\n  title: It\n";
        if (name == "bench") script += "  builds: bench restored\n";
        if (name == "hut") script += "  builds: hut cleared\n  takes: 1 minute\n";
        if (name == "opened") script += "  after: my_parted\n";
    }
    int talks = 0;
    // The running number keeps the titles apart when a quest has two talks, as talked does.
    auto talk = [&](const std::string& name, const std::string& when) {
        script += "talk: my_talk_" + std::to_string(++talks) + ", when my_" + name + " " + when +
                  "\n1 Ilka (calm): Well.\n";
    };
    talk("talked", "opens");
    talk("talked", "is paid");
    talk("opened", "opens");
    talk("hut", "is built");
    talk("ended", "is built");
    std::map<std::string, std::vector<QuestState>> states;
    // Keeps the states in the order of their events. A quest that was paid twice would end
    // properly as well, but would have Success in here twice.
    subscribe<QuestStateChanged>(
        [&](const QuestStateChanged& event) { states[event.questName].push_back(event.questState); });
    addDay(script, {{"my_one", "my_parted"}, {"my_two", "my_parted"}});
    D::i<BaseResourcesController>()->setResourceValue("rum", 20);
    int goldBefore = gold();
    enter();
    auto isOver = [&] {
        return std::ranges::all_of(
            names, [](auto& name) { return QuestLog::getQuestState("my_" + name) == QuestState::Abandoned; });
    };
    // 400 steps of half a second are 200 seconds of game time, which leaves room for the minute
    // that the hut takes.
    for (int steps = 0; steps < 400 && !isOver(); ++steps) play();
    for (auto& name : names) {
        EXPECT_EQ(QuestLog::getQuestState("my_" + name), QuestState::Abandoned) << name;
        EXPECT_EQ(std::ranges::count(states["my_" + name], QuestState::Success), 1) << name;
    }
    // Twelve quests cost 1 star each, but my_parted is settled by its two parts, so eleven stars
    // go and 9 remain.
    EXPECT_EQ(stars(), 20 - 11) << "the parts are paid, and not the whole";
    EXPECT_GE(gold(), goldBefore + 150);
    EXPECT_EQ(stateOf("bench"), "restored");
    EXPECT_EQ(stateOf("hut"), "cleared");
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(QuestControllerTest, aPriceOfTheServerComesBeforeThatOfTheGroupAndThatBeforeTheUsualOne) {
    // The prices of the server have to lie in the folder before the game starts, hence the old
    // game goes first.
    game.reset();
    Files::replace(folder + "/parameters.json", R"({"questStars": {"bench": 12, "campfire": "many"}})");
    start();
    int group = UserProfileController::instance()->userProfile()->focusGroup().questStarsFocusGroup;
    EXPECT_EQ(quest("campfire")->requiredStars(), 1);
    // The entry for another group stands first, so taking simply the first one would give 5
    // instead of 8.
    for (auto name : {"campfire", "bench"}) quest(name)->focusGroups = {{group + 1, 5}, {group, 8}};
    EXPECT_EQ(quest("campfire")->requiredStars(), 8);
    // The server's 12 wins over the 8 of the group. For campfire the server has sent a word
    // instead of a number, so there the 8 counts.
    EXPECT_EQ(quest("bench")->requiredStars(), 12);
    EXPECT_EQ(errors, std::vector<std::string>{"The price of campfire is no number of stars"}) << "once";
    errors.clear();
}

// As a newer version of the game may have stored it.
TEST_F(QuestControllerTest, aQuestInAnUnknownStateIsNotPaidAgain) {
    finishStory();
    auto last = quest("supper");
    // Writes the bare number into the user data, as QuestState has no name for such a state.
    auto store = [&](int code) {
        Player::data()->applyUDModifications({UDModification::createUDModification<QuestModel>(
            "supper", QuestModelUserData::stateFieldName, {.value = code})});
    };
    store(35);
    start();
    // The unknown state must be read as one after the payment, or the player would be asked for
    // the stars again.
    EXPECT_TRUE(QuestLog::isQuestInStateMask("supper", int(QuestState::BuildingInProcess) |
                                                           int(QuestState::FinalState)));
    enter();
    EXPECT_EQ(errors, std::vector<std::string>{"supper has the unknown state 35"}) << "once";
    errors.clear();
}

TEST(ProgressByStarsSetter, sharesTheWholeDay) {
    TestGame game;
    struct Case {
        std::vector<int> stars, shares;
    };
    // The shares are percents and add up to 100. For 2, 1, 3 and 1 of 7 stars, 28.6, 14.3, 42.9
    // and 14.3 are rounded to 29, 14, 43 and 14. Three equal prices give 33 each, and the one that
    // is left goes to the first.
    for (auto& [stars, shares] : std::vector<Case>{
             {{1, 1, 1}, {34, 33, 33}}, {{10, 20, 70}, {10, 20, 70}}, {{2, 1, 3, 1}, {29, 14, 43, 14}}}) {
        ProgressByStarsSetter::Quests quests;
        for (int price : stars) {
            quests.push_back(std::make_shared<QuestModel>(price, "quest"));
            quests.back()->baseRequiredStars = price;
        }
        // Neither the final quest nor a part that costs nothing may take a share away from the
        // others.
        auto final = quests.emplace_back(std::make_shared<QuestModel>(9, "final"));
        final->isFinal = true;
        auto part = quests.emplace_back(std::make_shared<QuestModel>(8, "free part"));
        part->baseRequiredStars = 0;
        // The constructor does all the work and writes questDelta into the quests, so the object
        // itself isn't kept.
        ProgressByStarsSetter(quests, 1);
        for (size_t i = 0; i < stars.size(); ++i) EXPECT_EQ(quests[i]->questDelta, shares[i]) << i;
        EXPECT_EQ(final->questDelta, 0);
    }
}

}
