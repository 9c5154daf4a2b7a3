/*
 * Builds a small dialogue screen by hand and leads a conversation of two lines through it by
 * raising the continue button's click. On the way the language changes, which must rename the
 * speaker on screen.
 */
#include "dialogue/spare/SimpleDialogueUI.h"

#include "core/i18n/Localization.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "tests/support/PackedContent.h"
#include "tests/support/Talk.h"

namespace game {

TEST(SimpleDialogueUI, goesOnWithATapAndFollowsTheLanguage) {
    PackedContent content{{"resources/Localization.csv", "KEY,English,Russian\nyes,Yes,Да\n"}};
    TestGame game(content.pack());
    Talk talk(game);
    auto node = SceneNode::create("Simple");
    // The node sleeps until its parts are assigned, so the screen wakes with all of them in place.
    node->setActive(false);
    auto ui = node->add<SimpleDialogueUI>();
    ui->uiRoot = SceneNode::create("Root", node);
    auto& line = ui->dialogue.npcSubtitle();
    line.line = SceneNode::create("Line", ui->uiRoot)->add<Label>();
    line.portraitNameMain = SceneNode::create("Name", ui->uiRoot)->add<Label>();
    line.continueButton = SceneNode::create("Continue", ui->uiRoot)->add<Button>();
    node->setActive(true);
    game.frames(2);

    auto actor = DialogueDatabaseController::instance()->masterDatabase()->getActor("captain");
    parlivo::Field::setValue(actor->fields, "Display Name", std::string("Captain"));
    parlivo::Field::setValue(actor->fields, "Display Name ru", std::string("Капитан"));
    talk.line("One");
    talk.line("Two");
    talk.start();
    game.seconds(1);
    EXPECT_EQ(line.line->text, "One");
    EXPECT_EQ(line.portraitNameMain->text, "Captain");
    Localization::setLanguage("Russian");
    // No frame passes in between: the change of language itself renews the name, from the field
    // ending in "ru".
    EXPECT_EQ(line.portraitNameMain->text, "Капитан");
    // The language is shared, so it is set back.
    Localization::setLanguage("English");

    auto tap = [&] {
        // A failed ASSERT leaves this lambda only, not the test.
        ASSERT_TRUE(line.continueButton->node()->isActiveInTree());
        line.continueButton->onClick.raise();
        game.seconds(1);
    };
    tap();
    EXPECT_EQ(line.line->text, "Two");
    tap();
    EXPECT_EQ(talk.ends(), 1);
    EXPECT_FALSE(line.continueButton->node()->isActive());
}

}
