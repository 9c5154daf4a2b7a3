/*
 * Checks the faces a player can choose: how views follow the choice, which faces are open, how
 * unlocked ones are kept and joined between devices, and from where pictures are loaded. The
 * container is filled with three faces, and web requests are answered by the fixture, which counts
 * them and can let them fail. Unlocks go into the preferences as JSON text.
 */
#include "lobby/avatars/UserAvatarContainer.h"

#include "core/registry/Subclasses.h"
#include "core/settings/CustomBuildSettings.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "data/sync/ProgressKnowledge.h"
#include "dialogue/DialogueLua.h"
#include "engine/assets/Assets.h"
#include "engine/libs/Web.h"
#include "tests/data/gem/TestGEManager.h"
#include "tests/support/TestPopups.h"

#include <gtest/gtest.h>

namespace game {

using Names = std::vector<std::string>;

class UserAvatarContainerTest : public testing::Test {
protected:
    void SetUp() override {
        DialogueLua::initializeTables();
        ComponentProvider::registerComponent<ModelFactoryProvider>(std::make_shared<ModelFactoryProvider>());
        ComponentProvider::registerComponent<IGEModulesFactory>(std::make_shared<TestModulesFactory>());
        prefs = ComponentProvider::instance()->node()->add<PersistentPrefsManager>();
        // One face for each case: turtle is open, parrot is locked, and Ilka differs from turtle
        // in the second switch, which the filters look at.
        avatars->items = {{"turtle", false, true, "faces/turtle"},
                          {"parrot", true, true, "faces/parrot"},
                          {"Ilka", false, false, "faces/otter"}};
        avatars->viewBlueprint = Assets::load<SceneNode>("Widgets/Avatar");
        CustomBuildSettings::instance()->pictureHosts = {"faces.example"};
        // Requests that fail are counted too. The odd size of 12 by 7 makes the downloaded picture
        // recognisable later.
        Web::answer([this](const WebRequest&) {
            ++downloads;
            Bytes png = Picture(12, 7).toPng();
            return isFound ? WebAnswer{.body = {png.begin(), png.end()}} : WebAnswer{.status = 404};
        });
    }
    void loadPlayer() {
        auto manager = ComponentProvider::instance()->node()->add<TestGEManager>();
        manager->init();
        manager->load();
        game.frames(6);
    }
    Ref<Sprite> first() { return avatars->getSprite("turtle"); }

    // Members are built in the order of their declaration and destroyed in reverse, so the game is
    // there before the nodes below are created and outlives them.
    TestGame game{TestGame::withContent()};
    std::shared_ptr<TestPopups> popups = TestPopups::create();
    Ref<PersistentPrefsManager> prefs;
    Ref<UserAvatarContainer> avatars = SceneNode::create("Avatars")->add<UserAvatarContainer>();
    Ref<SceneNode> place = SceneNode::create("Place");
    int downloads = 0;
    bool isFound = true;
};

TEST_F(UserAvatarContainerTest, thePlayersFaceIsSeenWhereverItIsShown) {
    auto view = avatars->createCurrentAvatarView(place);
    ASSERT_TRUE(view && first());
    EXPECT_EQ(view->image->sprite, first()) << "who chose none has the first one";
    // Set to true beforehand, so that the change made by the choice can be seen.
    DialogueLua::setVariable("Synced", true);
    avatars->setCurrentAvatarName("Ilka");
    EXPECT_EQ(view->image->sprite, avatars->getSprite("Ilka"));
    EXPECT_EQ(DialogueLua::getVariable("User_avatar"), "Ilka");
    EXPECT_FALSE(DialogueLua::findVariable("Synced").asBool()) << "the server has to learn it";
    view->node()->get<Button>()->onClick.raise();
    EXPECT_TRUE(popups->isPopupOpened("changeName"));
    destroy(view->node());
    game.frames(2);
    // The view has been destroyed, and the container must not try to change it any more. There is
    // nothing to compare; the call just has to come through.
    avatars->setCurrentAvatarName("turtle");
}

TEST_F(UserAvatarContainerTest, aFaceThatOpensNothingLeavesTapsToWhatItLiesOn) {
    auto button = place->add<Button>();
    auto view = avatars->createCurrentAvatarView(place);
    view->removeAllListeners();
    // The search goes from the image upwards. A view without listeners must not offer a button of
    // its own, so the one of the place below is found.
    EXPECT_EQ(view->image->node()->inParents<Button>(), button);
    view->addOnClickAction([](const Ref<AvatarView>&) {});
    EXPECT_NE(view->image->node()->inParents<Button>(), button);
}

TEST_F(UserAvatarContainerTest, whatWasWonEarlyOrLongAgoStaysOpen) {
    // The first switch leaves out what is locked, here the parrot; the second leaves out Ilka,
    // whose entry has false in its second place.
    EXPECT_EQ(avatars->getFilteredAvatarNames(true, false), (Names{"turtle", "Ilka"}));
    EXPECT_EQ(avatars->getFilteredAvatarNames(false, true), (Names{"turtle", "parrot"}));
    // No player is loaded yet. The unlock must count at once and still be there after loading,
    // while a name that belongs to no face leaves no trace in the preferences.
    avatars->unlock("parrot");
    avatars->unlock("nobody");
    EXPECT_FALSE(avatars->isLocked("parrot"));
    loadPlayer();
    EXPECT_EQ(prefs->get("unlockedAvatars"), R"({"parrot":"True"})");
    EXPECT_EQ(avatars->getFilteredAvatarNames(true, true), (Names{"turtle", "parrot"}));

    prefs->set("unlockedAvatars", R"({"perch":"True"})"); // as another version left it
    // The perch is unknown here, but it must stay in the text when the parrot is added.
    avatars->unlock("parrot");
    EXPECT_EQ(prefs->get("unlockedAvatars"), R"({"perch":"True", "parrot":"True"})");
}

TEST(UnlockedFaces, areThoseOfAllDevices) {
    TestGame game;
    const char *key = UserAvatarContainer::unlockedAvatarsKey, *seal = R"({"seal": "True"})",
               *crab = R"({"crab": "True"})";
    int joined = 0;
    // Asks each kind of expert to join the two texts in both orders. Those that don't know the key
    // return nothing and are skipped, so one expert that answers both times gives the 2 expected
    // at the end.
    for (auto& expert : Subclasses<ProgressKnowledge>::make())
        for (auto& [one, other] : {std::pair(seal, crab), {crab, seal}})
            if (auto all = expert->joinTexts(key, one, other)) {
                ++joined;
                EXPECT_EQ(JSONNode::parse(*all).count(), 2) << *all;
                // Joining the result with a part of itself must change nothing, so a text that
                // arrives twice does no harm.
                EXPECT_EQ(expert->joinTexts(key, *all, one), all);
                EXPECT_EQ(expert->join(key, one, other, true), all);
            }
    EXPECT_EQ(joined, 2);
}

TEST_F(UserAvatarContainerTest, picturesComeOnceAndOnlyFromWhereTheyMay) {
    const std::string ours = "https://faces.example/7.png?large";
    auto one = avatars->createView(ours, place), other = avatars->createView(ours, place);
    EXPECT_EQ(one->image->sprite, first()) << "until it is there";
    // Both views wait for the same picture. The one destroyed meanwhile must neither be written to
    // nor keep the other from getting it, and the two share one download.
    destroy(other->node());
    game.frames(20);
    EXPECT_EQ(downloads, 1);
    EXPECT_EQ(one->image->sprite->rect.size(), Vec2(12, 7));

    // None of these may be fetched: no encryption, an allowed host that is only the user part
    // before the @, an allowed host that is only in the path, a name that is no address, and
    // nothing at all. Each shows the first face, and the count of downloads stays at 1.
    for (auto* url : {"http://faces.example/1", "https://faces.example@evil.example/1",
                      "https://evil.example/faces.example", "ghost", ""}) {
        EXPECT_EQ(avatars->createView(url, place)->image->sprite, first()) << url;
        game.frames(20);
    }
    EXPECT_EQ(downloads, 1);

    // A failed download must not be remembered as the answer for its address: once the picture can
    // be found, asking again has to bring it.
    isFound = false;
    auto late = avatars->createView("https://faces.example/8", place);
    game.frames(20);
    EXPECT_EQ(late->image->sprite, first());
    isFound = true;
    avatars->download("https://faces.example/8", {late.get(), &AvatarView::setSprite});
    game.frames(20);
    EXPECT_NE(late->image->sprite, first()) << "it is asked for again";
}

}
