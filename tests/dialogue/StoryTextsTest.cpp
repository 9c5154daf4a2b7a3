/*
 * Checks that localized texts and a name label take the player's name from the Lua variables. The
 * label follows changes made through DialogueLua, while the greeting is filled in when its
 * component starts or is enabled again.
 */
#include "core/i18n/Localization.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/lines/FormattedText.h"
#include "dialogue/spare/SubstitutionUILocalize.h"
#include "dialogue/spare/UserNameView.h"
#include "engine/libs/Script.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

TEST(StoryTexts, callThePlayerByTheNameThatIsChosen) {
    TestGame game;
    Localization::set("morning", "Good morning, [var= Name ]!|Did [var=Nobody]you sleep [well?");
    auto greeting = SceneNode::create("Greeting")->add<Label>();
    auto name = SceneNode::create("Name")->add<Label>();
    name->node()->add<UserNameView>()->view = name;
    greeting->text = "morning";
    auto words = greeting->node()->add<SubstitutionUILocalize>();

    // The script replaces the table directly and not through DialogueLua, so the label is not
    // told.
    Script::run("Variable = {Name = 'Robin'}");
    game.frames(1);
    EXPECT_EQ(greeting->text, "Good morning, Robin!\nDid you sleep [well?");
    EXPECT_EQ(name->text, "") << "it follows changes only";

    DialogueLua::setVariable("Name", "Kim");
    DialogueLua::setVariable("Gold", 7);
    EXPECT_EQ(name->text, "Kim");
    words->setEnabled(false);
    words->setEnabled(true);
    EXPECT_EQ(greeting->text, "Good morning, Kim!\nDid you sleep [well?");
    // The label is gone before the next change, which must still go through.
    destroyNow(name->node());
    DialogueLua::setVariable("Name", "Sam");
    EXPECT_EQ(Script::toText(Script::run("return Variable.Name .. Variable.Gold")), "Sam7");
}

}
