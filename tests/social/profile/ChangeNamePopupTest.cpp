/*
 * Checks how a player's name and face are changed, first in the popup and then as far as the
 * server. The fixture starts the game and opens the popup by its name, and the tests press its
 * buttons through their onClick signals. The name lives in the dialogue variable Name and the face
 * in UserAvatarContainer, while the variable Synced tells whether the server already knows them.
 * The last test does without the fixture, because it needs a game with a network and a running
 * server program.
 */
#include "social/profile/ChangeNamePopup.h"

#include "core/settings/CustomBuildSettings.h"
#include "dialogue/DialogueLua.h"
#include "engine/device/Device.h"
#include "engine/scene/Scenes.h"
#include "lobby/avatars/UserAvatarContainer.h"
#include "tests/support/QuietStory.h"
#include "tests/support/ServerProgram.h"
#include "tests/support/TestFolder.h"
#include "tests/support/TestGame.h"
#include "tests/support/WaitFor.h"
#include "ui/popups/PopupManager.h"

#include <gtest/gtest.h>

namespace game {

class ChangeNamePopupTest : public testing::Test {
protected:
    void enter() {
        Scenes::load("Preloader");
        game.seconds(1.5);
        breakOffTalk();
    }
    Ref<ChangeNamePopup> open() {
        PopupManager::instance()->openPopup("changeName");
        game.seconds(1);
        return PopupManager::instance()->activePopup().as<ChangeNamePopup>();
    }
    // Clicks the face whose node has the given name. If it isn't offered the test is marked as
    // failed but runs on, as ADD_FAILURE doesn't stop it.
    static void choose(const Ref<ChangeNamePopup>& popup, const std::string& face) {
        for (auto& view : popup->containerParent->allInChildren<AvatarView>())
            if (view->node()->name == face) return view->node()->get<Button>()->onClick.raise();
        ADD_FAILURE() << face << " isn't offered";
    }
    static std::string variable(const char* name) { return DialogueLua::getVariable(name); }

    TestGame game{TestGame::withContent()};
};

TEST_F(ChangeNamePopupTest, whatIsChosenCountsWithTheButtonAlone) {
    enter();
    DialogueLua::setVariable("Name", std::string("Ada"));
    auto avatars = D::i<UserAvatarContainer>();
    // A second view of the player's face outside the popup, to see later that a change reaches
    // views which already exist.
    auto elsewhere = avatars->createCurrentAvatarView(SceneNode::create("Board"));
    auto popup = open();
    EXPECT_EQ(popup->userNameInput->text(), "Ada");
    popup->userNameInput->setText("Grace");
    choose(popup, "ilka");
    // Closing drops both the typed name and the chosen face. The half second lets the popup go
    // before the next one is opened.
    popup->onCloseButton();
    game.seconds(0.5);
    EXPECT_EQ(variable("Name"), "Ada");
    EXPECT_EQ(avatars->currentAvatarName(), "turtle");

    DialogueLua::setVariable("Synced", true);
    popup = open();
    // The spaces are cut off before comparing, so this equals the present name and must not cause
    // a new sending.
    popup->userNameInput->setText(" Ada ");
    popup->okButton->onClick.raise();
    game.seconds(0.5);
    EXPECT_TRUE(DialogueLua::findVariable("Synced").asBool()) << "nothing has changed";

    popup = open();
    popup->userNameInput->setText("Grace");
    choose(popup, "ilka");
    popup->okButton->onClick.raise();
    // No frame passes between the click and these checks: name, face and Synced have to change
    // within the click itself.
    EXPECT_EQ(variable("Name"), "Grace");
    EXPECT_EQ(elsewhere->image->sprite, avatars->getSprite("ilka")) << "at once";
    EXPECT_FALSE(DialogueLua::findVariable("Synced").asBool()) << "the server has to learn it";
}

// Only the angle brackets go, not the letters between them, so <b>Ada becomes bAda. The length is
// cut at 16 characters, not bytes: the Cyrillic result has 16 characters but takes 29 bytes in
// UTF-8. Blanks alone give an empty name.
TEST_F(ChangeNamePopupTest, namesAreOneShortLineWithoutTags) {
    for (auto [typed, name] : {std::pair(" Ada ", "Ada"),
                               {"<b>Ada\n", "bAda"},
                               {"Капитан Ахав и его кит", "Капитан Ахав и е"},
                               {" \t", ""}})
        EXPECT_EQ(ChangeNamePopup::cleanName(typed), name);
}

// Also when one change is made while the one before is on its way.
TEST(ProfileOnTheServer, knowsTheLastFaceWithinSeconds) {
    // Declared first and so destroyed last: the folder outlives the server that works in it, and
    // the server outlives the game.
    TestFolder folder("profile");
    ServerProgram server(folder.path);
    Options options = TestGame::withContent();
    options.network = true;
    TestGame game(options);
    // The address and the online state are set before the first scene loads, so the game finds
    // them when it starts.
    CustomBuildSettings::instance()->releaseServers = ServersDescription::allAt(server.url());
    Device::facts().online = true;
    Scenes::load("Preloader");
    auto until = [&](const std::string& text) {
        return waitFor(game, [&] { return server.players().find(text) != std::string::npos; });
    };
    game.seconds(1.5);
    breakOffTalk();
    DialogueLua::setVariable("Name", std::string("Ada"));
    // Nothing after this would mean much if the profile never reached the server, hence ASSERT.
    ASSERT_TRUE(until("Ada"));
    D::i<UserAvatarContainer>()->setCurrentAvatarName("seal");
    // One frame lets the first change get under way. The second must then neither be lost nor be
    // overwritten by the first.
    game.frames(1);
    D::i<UserAvatarContainer>()->setCurrentAvatarName("ilka");
    EXPECT_TRUE(until("ilka"));
}

}
