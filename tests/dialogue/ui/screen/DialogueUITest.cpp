/*
 * Runs the real conversation screen from the game's content with conversations written in the
 * tests. Talk holds the lines and answers, start() begins them, and taps or direct calls lead on
 * while game time passes. The tests look at the text, the panels and the number of ends. Timing
 * matters throughout, since text is typed out, answers accept no touch at first and panels take a
 * while to leave. The last tests check single parts without that screen.
 */
#include "dialogue/ui/screen/DialogueUI.h"

#include "dialogue/DialogueLua.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "engine/assets/Assets.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/draw/Camera.h"
#include "tests/support/Bundles.h"
#include "tests/support/Talk.h"

namespace game {

namespace {

// Stands between the game and the talk in the fixture: the content must be loaded before its
// actors can be removed, and the talk then starts from an empty list.
struct EmptyStory {
    EmptyStory() { DialogueDatabaseController::instance()->masterDatabase()->actors.clear(); }
};

// The real screen, with a conversation made by hand.
struct DialogueUITest : testing::Test {
    TestGame game{TestGame::withContent()};
    EmptyStory story;
    Talk talk{game};
    Ref<DialogueUI> ui;

    DialogueUITest() {
        startBundles();
        SceneNode::create("Camera")->add<Camera>()->node()->tag = "MainCamera";
        ui = instantiate(Assets::load<SceneNode>("Widgets/Conversation"))->get<DialogueUI>();
        game.frames(2);
    }
    void start() {
        talk.start();
        game.seconds(0.5);
    }
    // Goes through simulated input, so the button must really be reachable, and then takes two
    // frames. While text is being typed the tap completes it; otherwise it leads on.
    void tapBeside() {
        Input::simulate().tap(ui->dialogue.npcSubtitle().continueButton->node());
        game.frames(2);
    }
    // Counts from 1, as the tests speak of the first and second answer.
    Ref<ResponseButton> answer(int number) { return ui->dialogue.responseMenu().buttons[size_t(number - 1)]; }
    std::string line() { return ui->dialogue.npcSubtitle().line()->text; }
    float panelHeight() { return ui->dialogue.responseMenu().growingPanel->sizeDelta().y; }
};

}

TEST_F(DialogueUITest, aTapCompletesTheTextTheNextOneGoesOnAndTheScreenGoesAtTheEnd) {
    talk.line("A line that takes its time to appear on the screen");
    talk.line("The last one");
    start();
    EXPECT_TRUE(ui->isTyping());
    // Same tap, two effects: this one fills in the rest of the text, the next moves to the second
    // line.
    tapBeside();
    EXPECT_FALSE(ui->isTyping());
    EXPECT_EQ(line(), "A line that takes its time to appear on the screen");
    tapBeside();
    game.seconds(1);
    EXPECT_EQ(line(), "The last one");
    tapBeside();
    game.seconds(1);
    EXPECT_EQ(talk.ends(), 1);
    EXPECT_FALSE(ui->uiRoot->isActive());
}

TEST_F(DialogueUITest, answersWaitForTheTextTakeNoTapAtOnceAndOneOfTwoQuickOnes) {
    talk.line("Which one?");
    talk.answer("This", {.after = 1});
    int that = talk.answer("That", {.after = 1});
    talk.line("Thank you", {.after = that});
    // The entries are numbered in the order they are made, so this leads from "This" (2) to "Thank
    // you" (4). Both answers then end in the same line, whichever is taken.
    talk.link(2, 4);
    start();
    EXPECT_FALSE(answer(1)->node()->isActive());
    tapBeside(); // only completes the text
    EXPECT_TRUE(answer(1)->node()->isActive());
    // The answers have only just appeared, so a tap meant for the text must not choose one.
    Input::simulate().tap(answer(1)->node());
    game.frames(2);
    EXPECT_EQ(line(), "Which one?");

    game.seconds(0.9);
    // By now the answers take touches, but a tap beside them is still no choice.
    tapBeside();
    EXPECT_EQ(line(), "Which one?");
    int chosen = 0;
    ui->selectedResponseHandler.add([&chosen] { ++chosen; });
    // Both clicks come within one frame, and just the first may count.
    answer(1)->onClick();
    answer(2)->onClick();
    game.frames(2);
    EXPECT_EQ(chosen, 1);
    game.seconds(1);
    EXPECT_EQ(line(), "Thank you");
}

// Nobody who taps to read on spends gold.
TEST_F(DialogueUITest, anAnswerForGoldAsksFirstAndNeedsASecondTouch) {
    auto response = std::make_shared<Response>();
    response->destinationEntry = std::make_shared<parlivo::DialogueEntry>();
    response->formattedText.text = "A new doll";
    int chosen = 0;
    ui->selectedResponseHandler.add([&chosen] { ++chosen; });
    ui->open();
    ui->showResponses(nullptr, {response}, 0);
    answer(1)->setPrice(50, false);
    game.seconds(1);
    answer(1)->onClick();
    // The first touch only turns the text into a question. Half a second later a touch is still
    // too early, and after a full second it pays.
    EXPECT_EQ(answer(1)->text(), "Pay 50 gold?");
    game.seconds(0.5);
    answer(1)->onClick();
    EXPECT_EQ(chosen, 0);
    game.seconds(0.5);
    answer(1)->onClick();
    EXPECT_EQ(chosen, 1);
}

TEST_F(DialogueUITest, anAnswerThatIsntAvailableCantBeChosen) {
    auto response = std::make_shared<Response>();
    response->destinationEntry = std::make_shared<parlivo::DialogueEntry>();
    // Even after the second in which answers wait for touches, this one stays without effect.
    response->enabled = false;
    int chosen = 0;
    ui->selectedResponseHandler.add([&chosen] { ++chosen; });
    ui->open();
    ui->showResponses(nullptr, {response}, 0);
    game.seconds(1);
    answer(1)->onClick();
    EXPECT_EQ(chosen, 0);
}

TEST_F(DialogueUITest, thePanelGrowsForAThirdAnswerAndShowsWhatIsTooExpensive) {
    // Measured before there are answers, as the height to compare with.
    float height = panelHeight();
    talk.line("Well?");
    talk.answer("Yes", {.after = 1});
    talk.answer("For gold", {.after = 1, .price = 500});
    talk.answer("No", {.after = 1});
    start();
    game.seconds(1);
    EXPECT_GT(panelHeight(), height + 50);
    EXPECT_EQ(answer(2)->priceText->text, "500");
    EXPECT_EQ(answer(2)->priceText->colour, answer(2)->tooExpensiveColor);
    // Too expensive changes the colour of the price but leaves the answer open to a touch.
    EXPECT_TRUE(answer(2)->clickable());
    EXPECT_FALSE(answer(1)->priceContainer->isActive());
    EXPECT_TRUE(ui->dialogue.responseMenu().goldPanel->isActive());
}

TEST_F(DialogueUITest, thePanelStandsStillBetweenTwoLinesAndStepsAsideForTheIsland) {
    talk.line("One");
    // An empty line whose sequence has nothing to wait for passes at once. The panel must not
    // leave and come back for it.
    talk.line("", {.sequence = "None()"});
    talk.line("Two, and many words more");
    talk.entry(talk.line("", {.sequence = "Delay(2)"})).dialogueUIMode = parlivo::DialogueUIMode::hiddenFull;
    start();
    auto panel = ui->dialogue.npcSubtitle().leftConversant.blob;
    Vec3 place = panel->localPosition();
    tapBeside();
    // Not tapBeside(), which would let two frames pass unseen: the place is checked in each of the
    // 12 frames after the tap.
    Input::simulate().tap(ui->dialogue.npcSubtitle().continueButton->node());
    for (int i = 0; i < 12; ++i) {
        game.frames(1);
        EXPECT_EQ(panel->localPosition(), place);
        EXPECT_TRUE(panel->isActiveInTree());
    }
    // Typing again shows that the third line has been reached, so the panel stood still across the
    // empty one.
    EXPECT_TRUE(ui->isTyping());
    game.seconds(1);
    tapBeside();
    game.seconds(1);
    // The hidden entry lasts 2 seconds and only 1 has passed, so the panel is away while the
    // conversation still goes on.
    EXPECT_FALSE(panel->isActiveInTree());
    EXPECT_EQ(talk.ends(), 0);
}

TEST_F(DialogueUITest, theTapThatALineMakesItselfEndsWithTheLine) {
    // The line goes on by itself after a second, and its continue button stays hidden.
    talk.entry(talk.line("Soon")).autoCloseDelay = 1;
    talk.line("Later");
    start();
    EXPECT_FALSE(ui->dialogue.npcSubtitle().continueButton->node()->isActive());
    ui->onContinue(false); // by another way
    ui->onContinue(false);
    // Long enough for the tap of "Soon" to fall due. It must have been dropped with its line, or
    // it would hit "Later", the last one.
    game.seconds(1.2);
    EXPECT_EQ(line(), "Later");
    EXPECT_EQ(talk.ends(), 0);
}

TEST_F(DialogueUITest, aMessageFadesAndTakesTheScreenAlong) {
    ui->showAlert("A letter has come", 2);
    game.seconds(1);
    EXPECT_TRUE(ui->uiRoot->isActive());
    EXPECT_EQ(ui->alert.line->text, "A letter has come");
    // Four seconds in all, 2 for the message and the rest for it to fade. Nothing else is open, so
    // the root goes too.
    game.seconds(3);
    EXPECT_FALSE(ui->alert.isVisible());
    EXPECT_FALSE(ui->uiRoot->isActive());
}

// The progress of another device brings the variables along.
TEST_F(DialogueUITest, aMessageIsShownAndNeverRun) {
    DialogueLua::setVariable("doll", "bought");
    // Looks like markup with a call and a variable in it. Were it evaluated, the doll would be
    // lost and the text would differ.
    std::string message = "[lua((function() Variable.doll = nil end)())] [var=doll]";
    DialogueLua::setVariable("Alert", message);
    DialogueManager::instance()->checkAlerts();
    game.frames(1);
    EXPECT_EQ(ui->alert.line->text, message);
    EXPECT_EQ(DialogueLua::getVariable("doll"), "bought");
}

TEST_F(DialogueUITest, aPostcardTakesItsWritingAlong) {
    auto& card = talk.entry(talk.line("Dear island, are you there? Nora, 8"));
    card.customView = true;
    parlivo::Field::setValue(card.fields, "Picture", std::string("nora_1"));
    talk.line("It's for us!");
    start();
    game.seconds(1);
    // The signature has moved to a line of its own.
    EXPECT_EQ(line(), "Dear island, are you there?\nNora, 8");
    EXPECT_FALSE(ui->dialogue.npcSubtitle().leftConversant.blob->isActive());
    // Kept before the tap, since the next line may be written elsewhere and the postcard's text is
    // what has to be watched.
    auto written = ui->dialogue.npcSubtitle().line()->node();
    tapBeside();
    // Right after the tap the sheet is still leaving, and its writing must stay on it until both
    // are gone.
    game.seconds(0.05);
    EXPECT_TRUE(written->isActiveInTree()) << "the sheet is still there";
    game.seconds(0.5);
    EXPECT_FALSE(written->isActiveInTree());
}

TEST_F(DialogueUITest, aPictureIsSeenAloneBeforeItsLine) {
    auto& picture = talk.entry(talk.line("I can smell the soup."));
    picture.showPers = false;
    // The delay counts from the start of the line. start() has used up half a second, so the
    // caption is still hidden below and is there at 2.5 seconds.
    picture.subtitleDelay = 2;
    start();
    EXPECT_TRUE(ui->setBack("last_lap"));
    auto& controls = ui->dialogue.npcSubtitle();
    EXPECT_FALSE(controls.caption.panel->isActive());
    game.seconds(2);
    EXPECT_TRUE(controls.caption.panel->isActive());
    EXPECT_EQ(line(), "I can smell the soup.");
    // showPers is off, so the speaker stays away even once the text is shown.
    EXPECT_FALSE(controls.leftConversant.blob->isActive());
    game.seconds(1.5);
    EXPECT_TRUE(ui->nextButton->isActive());
}

// A name, a comma and an age after the end of a sentence count as a signature, in Cyrillic too. A
// comma without a number or a sentence without a comma leaves the text as it is.
TEST(SignatureOfAPostcard, standsInALineOfItsOwn) {
    for (std::string text : {"KEEP DRY.", "Dear Nora, your doll is fine", "Soup. It was the best one ever"})
        EXPECT_EQ(PostcardView::written(text), text);
    EXPECT_EQ(PostcardView::written("Is there soup? Нора, 38 лет"), "Is there soup?\nНора, 38 лет");
}

TEST(SubtitlePlaces, followTheSpeakerAndTheListener) {
    using enum parlivo::ActorPosition;
    constexpr int player = 1, captain = 2, ilka = 3;
    struct Case {
        parlivo::ActorPosition position;
        int speaker, listener;
        // Left side, a blank, then right side; a missing letter is an empty side. "l R" means that
        // both are seen and the right one speaks.
        std::string seen; // who speaks in capitals
    };
    // The player is not shown, and someone who speaks to himself is shown once. With Auto the main
    // character, here the captain, has the left side whether he speaks or listens.
    for (auto& [position, speaker, listener, seen] :
         {Case{Left, captain, ilka, "L r"}, Case{Right, ilka, captain, "l R"},
          Case{Left, captain, player, "L "}, Case{Right, ilka, player, " R"},
          Case{Left, captain, captain, "L "}, Case{Auto, captain, player, "L "},
          Case{Auto, captain, ilka, "L r"}, Case{Auto, ilka, captain, "l R"}}) {
        auto person = [](int id) {
            auto info = std::make_shared<CharacterInfo>();
            info->id = id;
            info->mainCharacter = id == captain;
            info->characterType = id == player ? parlivo::CharacterType::PC : parlivo::CharacterType::NPC;
            return info;
        };
        Subtitle subtitle;
        subtitle.speakerInfo = person(speaker);
        subtitle.listenerInfo = person(listener);
        subtitle.dialogueEntry = std::make_shared<parlivo::DialogueEntry>();
        subtitle.dialogueEntry->actorPosition = position;
        auto pos = SubtitleControls::subtitleViewParameters(&subtitle);
        // For Right with ilka speaking to the captain, speakerIsLeft is false, which gives "l"
        // here and "R" below.
        std::string left = pos.left ? (pos.speakerIsLeft ? "L" : "l") : "";
        std::string right = pos.right ? (pos.speakerIsLeft ? "r" : "R") : "";
        EXPECT_EQ(left + " " + right, seen) << int(position) << " " << speaker << " " << listener;
    }
}

TEST(QTEControls, countEachIndicatorOnce) {
    TestGame game;
    auto sign = SceneNode::create("Sign");
    sign->setActive(false);
    QTEControls signs({sign, nullptr});
    // Index 1 has no node, and 2 and -1 lie outside the list. None of them may count as shown, or
    // areVisible() would stay true after index 0 is hidden.
    for (int index : {0, 0, 1, 2, -1}) signs.showIndicator(index);
    EXPECT_TRUE(signs.areVisible());
    signs.hideIndicator(0);
    // Hiding what is already hidden must do no harm either.
    signs.hideIndicator(0);
    EXPECT_FALSE(signs.areVisible());
}

}
