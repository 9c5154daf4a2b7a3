/*
 * Checks the conversations that take over the screen, from their start through lines, answers and
 * payments to their end, and what is left when one is skipped, refused or broken off. A talk is
 * built line by line, where a new entry follows the last one unless .after says otherwise; then it
 * is started and driven by taps and choices. What the player would see is read as one text, with
 * the answers after " > ". Changes to the game are held back while a conversation runs, so several
 * tests compare the gold before and after its end.
 */
#include "core/registry/SceneComponentProvider.h"
#include "data/userdata/DelayedChanges.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/ports/IIdleManager.h"
#include "dialogue/ports/IQuestSceneManager.h"
#include "dialogue/running/Overrides.h"
#include "engine/device/Input.h"
#include "goods/claims/Claims.h"
#include "tests/support/PackedContent.h"
#include "tests/support/Talk.h"

namespace game {

namespace {

// Writes down the messages in the order they arrive, so that one text shows both their number and
// their order.
struct Listener : Scriptlet {
    std::string heard;
    void onStarted() { heard += "start "; }
    void onLine() { heard += "line "; }
    void onEnded() { heard += "end "; }
    static void describe(Describe<Listener>&);
};
DESCRIBE(Listener) {
    d.base<Scriptlet>();
    // Messages are found by these names and not by the names of the methods.
    d.call("OnConversationStart", &Listener::onStarted);
    d.call("OnConversationLine", &Listener::onLine);
    d.call("OnConversationEnd", &Listener::onEnded);
}

struct ConversationTest : testing::Test {
    TestGame game;
    Talk talk{game};
};

}

TEST_F(ConversationTest, goesFromLineToLineToTheAnswerAndEnds) {
    talk.line("The post is here!");
    int question = talk.line("So what do we write?");
    talk.answer("We'll look for her");
    talk.line("I'm looking already.");
    // Beside the first answer, not after the line that follows it, so the menu has two entries.
    talk.answer("Nothing", {.after = question});

    talk.start();
    EXPECT_EQ(talk.seen(), "The post is here!");
    EXPECT_TRUE(D::i<IDialogueController>()->isConversationActive());
    // Locked from the start of the conversation until its end, so the changes it makes are not
    // applied halfway.
    EXPECT_TRUE(D::i<DelayedChanges>()->isLocked());
    talk.tap();
    EXPECT_EQ(talk.seen(), "So what do we write? > We'll look for her > Nothing");
    // Answers count from 1.
    talk.choose(1);
    EXPECT_EQ(talk.seen(), "I'm looking already.");
    EXPECT_EQ(talk.ends(), 0);
    talk.tap();
    EXPECT_EQ(talk.ends(), 1);
    EXPECT_FALSE(D::i<IDialogueController>()->isConversationActive());
    EXPECT_FALSE(talk.screen->isOpen);
    EXPECT_FALSE(D::i<DelayedChanges>()->isLocked());
}

TEST_F(ConversationTest, eachLineIsToldOnceInEveryConversation) {
    talk.line("Hello!");
    int lines = 0;
    // Added once, outside the loop, so a total that grows faster than two per conversation would
    // show that something is told twice. After the third it has to be 6.
    DialogueManager::instance()->entrySpokenEvent.add([&] { ++lines; });
    for (int time = 1; time <= 3; ++time) {
        talk.start();
        talk.tap();
        EXPECT_EQ(talk.ends(), time);
        EXPECT_EQ(lines, 2 * time) << "the start, and the line";
    }
}

TEST_F(ConversationTest, whoTakesTooLongGivesTheFirstAnswer) {
    talk.line("Well?");
    talk.answer("Yes");
    talk.line("Fine.");
    talk.start();
    // The timeout is sent as a message to the manager's node and takes "Yes", whose next line is
    // then on show.
    DialogueManager::instance()->node()->send("OnConversationTimeout");
    EXPECT_EQ(talk.seen(), "Fine.");
}

TEST_F(ConversationTest, aTapCompletesTheTextAndTheNextOneGoesOn) {
    talk.line("One");
    talk.line("Two");
    talk.start();
    // Set by hand, as if the text were still being typed.
    talk.screen->isTypingNow = true;
    DialogueManager::conversationView()->onConversationContinue();
    EXPECT_TRUE(talk.screen->isTypingNow) << "a line takes no tap at once";
    // The first tap that counts completes the text and stays on the line. The second one moves on.
    talk.tap();
    EXPECT_FALSE(talk.screen->isTypingNow);
    EXPECT_EQ(talk.seen(), "One");
    talk.tap();
    EXPECT_EQ(talk.seen(), "Two");
}

TEST_F(ConversationTest, aScriptMayLetLinesGoOnByThemselves) {
    // Without continue mode the line ends together with its sequence, after one second.
    talk.line("One", {.sequence = "SetContinueMode(false); Delay(1)"});
    talk.line("Two", {.sequence = "SetContinueMode(true)"});
    talk.line("Three");
    talk.start();
    EXPECT_EQ(talk.seen(), "One");
    game.seconds(1.1);
    EXPECT_EQ(talk.seen(), "Two");
    // The second line has switched continue mode on again, so time alone doesn't move it.
    game.seconds(5);
    EXPECT_EQ(talk.seen(), "Two");
}

TEST_F(ConversationTest, conditionsSeeWhatWasRememberedRightBefore) {
    // An entry without text shows nothing, but its sequence runs before the conditions of the
    // following lines are asked. Asked too early, the first of them would still hold, as doll is
    // not yet "bought". AddVariable starts an unset variable from 0.
    int memory = talk.line("", {.sequence = "SetVariable(doll,bought); AddVariable(boots,3)"});
    talk.line("She's lost", {.after = memory, .condition = "Variable.doll ~= 'bought'"});
    talk.line("Three new boots!", {.after = memory, .condition = "Variable.boots == 3"});
    talk.start();
    EXPECT_EQ(talk.seen(), "Three new boots!");
}

TEST_F(ConversationTest, anAnswerIsPaidOnceAndWhoeverIsTooPoorHearsWhy) {
    int question = talk.line("Which doll?");
    int dear = talk.answer("The large one", {.price = 500});
    talk.answer("The small one", {.after = question, .price = 60});
    talk.line("A fine one!");
    int poor = talk.line("My purse is resting.", {.after = dear});
    // The line was attached to the answer as its ordinary continuation. That link is removed, and
    // the line is reached through notEnoughGoldLink instead, when the gold doesn't suffice.
    talk.entry(dear).outgoingLinks.clear();
    talk.entry(dear).notEnoughGoldLink = {.destinationConversationID = talk.entry(dear).conversationID,
                                          .destinationDialogueID = poor};
    // After the explanation the expensive answer is offered again.
    talk.link(poor, dear);

    talk.start();
    // Kept for later, because the menu changes with the next choice.
    auto small = talk.screen->responses[1];
    // The answer costs 500 and there are 100, so nothing is paid and the other link is followed.
    talk.choose(1);
    EXPECT_EQ(talk.seen(), "My purse is resting. > The large one");
    EXPECT_EQ(talk.gold(), 100);
    talk.screen->responses = {small};
    // Raised twice without a frame between. Paying once leaves 100 - 60 = 40.
    talk.screen->selectedResponseHandler.raise({small});
    talk.screen->selectedResponseHandler.raise({small}); // two quick taps
    game.frames(2);
    EXPECT_EQ(talk.seen(), "A fine one!");
    EXPECT_EQ(talk.gold(), 40);
}

TEST_F(ConversationTest, whatAnAnswerHasCostBuysNothingElse) {
    // A product that costs 50 gold and brings one bonus life.
    auto product = std::make_shared<ProductModel>(50, "bench");
    product->inGameCurrencyModifications = {
        UDModification::createUDModification<ResourceModel>("gold", "count", {.delta = -50})};
    product->setModifications(PlayerWallet::of("bonusLife")->createModificationByValue(1));

    int question = talk.line("Which doll?");
    talk.answer("The small one", {.price = 60});
    talk.line("A fine one!");
    talk.answer("None", {.after = question});
    talk.start();
    EXPECT_TRUE(Claims::canPay(*product));
    talk.choose(1);
    // The choice has used 60 of the 100, so 40 are left and 50 can't be paid, even though the
    // stored amount still says 100.
    EXPECT_FALSE(Claims::pay(*product));
    EXPECT_EQ(talk.storedGold(), 100) << "nothing has happened yet";
    // The end of the conversation writes the changes: 100 - 60 = 40 are stored, and the life was
    // never bought.
    talk.tap();
    EXPECT_EQ(talk.ends(), 1);
    EXPECT_EQ(talk.storedGold(), 40);
    EXPECT_EQ(PlayerWallet::of("bonusLife")->value(), 0);
}

TEST_F(ConversationTest, skippingLeadsToTheNextAnswersAndDoesWhatLiesOnTheWay) {
    talk.line("One", {.sequence = "Delay(9)"});
    // The gift is due only at second 8. Skipping must carry it out all the same, which gives 100 +
    // 50 = 150, and likewise the variable of the next line.
    talk.line("", {.sequence = "Delay(9); GiveGold(50,talk.3)@8"});
    talk.line("Two", {.sequence = "SetVariable(seen,true)@3"});
    talk.line("Ready?");
    talk.answer("Yes");
    talk.line("Three");
    talk.start();
    // Runs through the lines up to the next menu and stops there, as a choice can't be made for
    // the player.
    DialogueManager::conversationView()->skip();
    game.frames(1);
    EXPECT_EQ(talk.seen(), "Ready? > Yes");
    EXPECT_EQ(talk.gold(), 150);
    EXPECT_EQ(DialogueLua::getVariable("seen"), "true");
    talk.choose(1);
    EXPECT_EQ(talk.seen(), "Three") << "it is skipped only up to the answers";
    // No further answers lie ahead, so this one leads to the end.
    DialogueManager::conversationView()->skip();
    game.frames(1);
    EXPECT_EQ(talk.ends(), 1);
}

TEST_F(ConversationTest, aRefusedStartIsToldAndChangesNothing) {
    // This script belongs to the start entry. It must not run when no line can follow, or a start
    // that came to nothing would leave traces.
    talk.entry(0).userScript = "Variable.begun = 'yes'";
    DialogueLua::setVariable("begun", "no");
    int refused = 0;
    DialogueManager::startConversation("unknown", [&] { ++refused; });
    talk.start();
    EXPECT_EQ(talk.ends(), 1) << "there is nothing to say yet";
    EXPECT_FALSE(DialogueManager::conversationHasValidEntry(Talk::title));
    EXPECT_EQ(DialogueLua::getVariable("begun"), "no");
    EXPECT_FALSE(D::i<DelayedChanges>()->isLocked());

    talk.line("Hello!");
    talk.start();
    // A second start during a conversation is refused and calls back at once, while the running
    // one stays on its line.
    DialogueManager::startConversation(Talk::title, [&] { ++refused; });
    EXPECT_EQ(refused, 2);
    EXPECT_EQ(talk.seen(), "Hello!");
    EXPECT_EQ(DialogueLua::getVariable("begun"), "yes");
}

TEST_F(ConversationTest, whatIsClosedBeforeItsFirstLineNeverBegins) {
    // Does nothing by itself. The test raises allIdleActivityStopped, for which the start of a
    // conversation waits when such a manager is registered.
    struct Idles : Scriptlet, IIdleManager {
        std::string none;
        const std::string& mainCharacterName() const override { return none; }
        void markBusy(const std::string&, bool) override {}
        void markFree(const std::string&) override {}
        bool isCharacterBusy(const std::string&) const override { return false; }
        void hardStopAllIdleActivity() override {}
        Lock stopIdleManager() override { return {}; }
    };
    auto idles = talk.screen->node()->add<Idles>();
    SceneComponentProvider::registerComponent<IIdleManager>(idles);
    talk.line("Hello!");
    talk.start();
    EXPECT_EQ(talk.seen(), "") << "somebody is still on their way";
    DialogueManager::stopConversation();
    // The signal arrives after the conversation was stopped and must not bring up its first line.
    idles->allIdleActivityStopped.raise();
    game.frames(2);
    EXPECT_EQ(talk.seen(), "");
    EXPECT_EQ(talk.ends(), 1);
    EXPECT_FALSE(D::i<DelayedChanges>()->isLocked());

    talk.start();
    // The next start waits anew, and now the signal shows the line without a frame.
    idles->allIdleActivityStopped.raise();
    EXPECT_EQ(talk.seen(), "Hello!");
}

TEST_F(ConversationTest, aBrokenOffOneCountsAsNeverBegun) {
    talk.line("Hello!", {.sequence = "GiveGold(50,gift)"});
    talk.start();
    EXPECT_EQ(talk.gold(), 150);
    // Takes back what the conversation has given, from 150 to 100, releases the lock and closes
    // the screen. Whoever started it is not told of an end.
    DialogueManager::instance()->abortConversation();
    EXPECT_EQ(talk.gold(), 100);
    EXPECT_FALSE(D::i<DelayedChanges>()->isLocked() || talk.screen->isOpen);
    EXPECT_EQ(talk.ends(), 0);
}

TEST_F(ConversationTest, aRestartedOneIsNotToldAgainByWhoeverWantedItBefore) {
    talk.line("Hello!");
    talk.start();
    DialogueManager::instance()->abortConversation();
    // Starts the broken-off conversation again without its former caller, so nobody is waiting for
    // this run.
    ASSERT_TRUE(DialogueManager::restartBrokenConversation());
    game.frames(2);
    EXPECT_EQ(talk.seen(), "Hello!");
    DialogueManager::stopConversation();
    // The first start finds that the conversation has meanwhile been held and ends at once without
    // showing it. The second shows it as usual.
    for (bool isToldAgain : {false, true}) {
        talk.start();
        game.frames(2);
        EXPECT_EQ(talk.seen(), isToldAgain ? "Hello!" : "");
    }
    EXPECT_EQ(talk.ends(), 1) << "who waits for it goes on";
}

TEST_F(ConversationTest, aBrokenOffOneOfAnotherSceneIsToldThere) {
    // The test decides through isThere whether the scene of the quest is the current one.
    struct Ways : IQuestSceneManager {
        bool isThere = true;
        bool isThisCurrentScene(QuestScene) const override { return isThere; }
        void loadScene(QuestScene) override {}
    };
    auto ways = std::make_shared<Ways>();
    ComponentProvider::registerComponent<IQuestSceneManager>(ways);
    auto database = DialogueDatabaseController::instance()->masterDatabase();
    auto quest = std::make_shared<parlivo::Quest>();
    // One name for both, which ties the conversation to the quest and so to its scene.
    quest->name = database->getConversation(Talk::title)->questName = "shed";
    database->items.push_back(quest);
    talk.line("Hello!");
    talk.start();
    DialogueManager::instance()->abortConversation();
    // In the wrong scene the restart is accepted but shows no line yet. The conversation isn't
    // used up by this, so it can be told once the scene is right.
    for (bool isThere : {false, true}) {
        ways->isThere = isThere;
        EXPECT_TRUE(DialogueManager::restartBrokenConversation());
        game.frames(2);
        EXPECT_EQ(talk.seen(), isThere ? "Hello!" : "");
    }
}

TEST_F(ConversationTest, buttonsMayEndALineAndAMenu) {
    // A reference, so the change reaches the settings that the conversation reads.
    auto& input = DialogueManager::displaySettings().inputSettings;
    // The same button for both: on a line it goes on, on a menu it ends the conversation.
    input.cancel = input.cancelConversation = "Fire1";
    talk.line("One");
    talk.line("Two");
    talk.answer("Yes");
    talk.start();
    // The button is released again and time passes, so that the next press counts as a new one.
    auto press = [&] {
        Input::setButton("Fire1", true);
        game.frames(2);
        Input::setButton("Fire1", false);
        game.seconds(1.1);
    };
    game.seconds(1);
    press();
    EXPECT_EQ(talk.seen(), "Two > Yes");
    press();
    EXPECT_EQ(talk.ends(), 1);
}

TEST_F(ConversationTest, whoIsSpokenToMayBringSettingsAndHearsOfIt) {
    auto door = SceneNode::create("Door");
    auto listener = door->add<Listener>();
    // The door brings these settings along. They apply while it is spoken to.
    door->add<OverrideDisplaySettings>()->displaySettings.subtitleSettings.continueButton =
        ContinueButtonMode::Never;
    // A reference shows the setting change and return, while before keeps a copy of the old value.
    auto& mode = DialogueManager::displaySettings().subtitleSettings.continueButton;
    auto before = mode;
    talk.line("Hello!", {.sequence = "Delay(1)"});
    DialogueManager::startConversation(Talk::title, SceneNode::create("Captain"), door);
    game.frames(2);
    EXPECT_EQ(mode, ContinueButtonMode::Never);
    // With the continue button off, the line ends when its delay of one second is over.
    game.seconds(1.1);
    EXPECT_FALSE(DialogueManager::isConversationActive()) << "nobody had to tap";
    EXPECT_EQ(mode, before);
    // Two lines are heard, since the start entry counts as one.
    EXPECT_EQ(listener->heard, "start line line end ");
}

TEST_F(ConversationTest, somebodyKeepsTheMoodThatAScriptGivesThem) {
    auto captain = std::make_shared<parlivo::Actor>();
    captain->id = 9;
    captain->name = "captain";
    DialogueDatabaseController::instance()->masterDatabase()->actors.push_back(captain);
    talk.line("Aye!", {.sequence = "SetPortrait(captain,pic=3)"});
    talk.start();
    // Asks the model each time, so a change during the conversation is seen.
    auto picOf = [](int id) {
        return DialogueManager::conversationController()->conversationModel()->getCharacterInfo(id)->pic;
    };
    EXPECT_EQ(picOf(9), 3);
    // The word "default" takes the given mood back, which leaves picture 0.
    DialogueManager::setPortrait("captain", "default");
    EXPECT_EQ(picOf(9), 0);
}

TEST_F(ConversationTest, anEndlessLoopOfConditionsLetsTheGameGoOn) {
    int first = talk.line("", {.sequence = "None()"});
    // The inner call comes first and adds the second entry after the first one; the link then
    // leads back. Neither has a text, so no line would ever stop the walk.
    talk.link(talk.line("", {.sequence = "None()"}), first);
    talk.start();
    // Getting past these frames is the real check: a loop that was followed within one frame would
    // never return.
    game.frames(3);
    EXPECT_TRUE(DialogueManager::isConversationActive());
}

TEST(Conversation, textsChangeWithTheLanguage) {
    // A text table with a Russian column. It is packed before the game is made, which is why this
    // test builds its own game and doesn't use the fixture.
    PackedContent content{{"resources/some.texts.csv", "KEY,English,Russian\nyes,Yes,Да\n"}};
    TestGame game(content.pack());
    Talk talk(game);
    // The question is added before the answer, because declarations in one statement run from left
    // to right.
    int question = talk.line("Which one?"), answer = talk.answer("This one");
    // Texts in another language are fields of the entry, with the language code at the end of
    // their name.
    parlivo::Field::setValue(talk.entry(question).fields, "Dialogue Text ru", std::string("Какую?"));
    parlivo::Field::setValue(talk.entry(answer).fields, "Dialogue Text ru", std::string("Эту"));
    talk.start();
    // Shows the same answers again when the language changes, so that the screen takes their new
    // texts.
    DialogueManager::instance()->languageChanged.add(
        {talk.screen, [&] {
             talk.screen->showResponses(DialogueManager::currentConversationState()->subtitle,
                                        talk.screen->responses, 0);
         }});
    Localization::setLanguage("Russian");
    EXPECT_EQ(talk.seen(), "Какую? > Эту");
}

}
