/*
 * Opens the popups that ask the player for a text, a number or a yes or no, and checks what they
 * store. The input popup is tied to a dialogue variable: it reads the known value, and closing it
 * writes the new one. The tests enter text directly and then read the variable back through
 * DialogueLua, which gives it as text.
 */
#include "dialogue/DialogueLua.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/ui/screen/DialogueInputFieldPopup.h"
#include "dialogue/ui/screen/YesNoQuestionPopup.h"
#include "tests/support/TestGame.h"

namespace game {

namespace {

struct DialoguePopups : testing::Test {
    TestGame game{TestGame::withContent()};
    Ref<DialogueInputFieldPopup> popup;

    // Each call builds a fresh popup. It is woken and given two frames before objectiveInit hands
    // it the label and the variable.
    void ask(const std::string& variable, const std::string& label = "") {
        auto node = SceneNode::create("Popup");
        node->setActive(false);
        popup = node->add<DialogueInputFieldPopup>();
        popup->inputField = SceneNode::create("Field", node)->add<InputField>();
        popup->header = SceneNode::create("Header", node)->add<Label>();
        node->setActive(true);
        game.frames(2);
        popup->objectiveInit({label, variable, 20, false, false});
    }
    void confirm(const std::string& text) {
        popup->inputField->setText(text);
        popup->onCloseButton();
        game.frames(2);
    }
};

}

TEST_F(DialoguePopups, aNumberMayHaveACommaAndNothingElseIsTaken) {
    auto socks = std::make_shared<parlivo::Variable>();
    socks->name = "socks";
    // The number given here makes the variable a numeric one. It has to be in the database before
    // the popup asks for it.
    socks->setInitialFloatValue(0);
    DialogueDatabaseController::instance()->masterDatabase()->variables.push_back(socks);
    ask("socks");
    DialogueLua::setVariable("socks", 7);
    // The refused texts come first, so that 7 is still there to be kept; then "3,5" is stored as
    // 3.5.
    for (std::string text : {"", "many", "3,5"}) {
        confirm(text);
        EXPECT_EQ(DialogueLua::getVariable("socks"), text == "3,5" ? "3.5" : "7");
    }
}

TEST_F(DialoguePopups, aTextBeginsWithWhatIsKnownAndTellsWhetherItIsNew) {
    DialogueLua::setVariable("island_name", "Nearly");
    DialogueLua::setVariable("Synced", true);
    ask("island_name", "var=island_name");
    // A label of the form var=name shows the value of that variable.
    EXPECT_EQ(popup->header->text, "Nearly");
    EXPECT_EQ(popup->inputField->text(), "Nearly");
    confirm("Nearly");
    // Confirming the same text is no change, so Synced stays true. The new letter further down
    // sets it to false.
    EXPECT_EQ(DialogueLua::getVariable("Synced"), "true");
    ask("letter");
    EXPECT_EQ(popup->header->text, "Dear Nora,");
    popup->onBack();
    EXPECT_EQ(DialogueLua::getVariable("letter"), "") << "the answers come again";
    ask("letter");
    confirm("all is well");
    EXPECT_EQ(DialogueLua::getVariable("letter"), "all is well");
    EXPECT_EQ(DialogueLua::getVariable("Synced"), "false");
}

TEST_F(DialoguePopups, aYesIs0ANoIs1AndWhoeverSaysNeitherTheDefault) {
    for (int pressed : {0, 1, 2}) {
        auto node = SceneNode::create("Question");
        node->setActive(false);
        auto question = node->add<YesNoQuestionPopup>();
        question->acceptButton = SceneNode::create("Yes", node)->add<Button>();
        question->rejectButton = SceneNode::create("No", node)->add<Button>();
        node->setActive(true);
        question->setDefaultAnswerValue(2);
        // With 2 no button is pressed, and the answer is the default set above.
        if (pressed < 2) (pressed ? question->rejectButton : question->acceptButton)->onClick.raise();
        EXPECT_EQ(question->answer().to<int>(), pressed);
    }
}

}
