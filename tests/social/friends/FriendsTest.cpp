/*
 * Checks how friends' results are fetched, matched with the people the network knows and kept, and
 * how rows and buttons present them. The fixture registers a fake network, session and post
 * office, then the progress controller on top of them. The office notes each request in calls and
 * replies with the text stored in its answers under method and path. Replies arrive within the
 * call that asks, so tests compare right away. Calling make() on the controller is left to the
 * tests, since some have friends before it and some after.
 */
#include "core/eventbus/GameEvents.h"
#include "net/BaseServerApiManager.h"
#include "net/social/PictureDataSource.h"
#include "social/Events.h"
#include "social/buttons/InvitePopupButton.h"
#include "social/friends/FriendAgregator.h"
#include "social/friends/VexelSocialPlayerView.h"
#include "social/friends/VexelSocialUserView.h"
#include "social/spare/InviteButtonSocial.h"
#include "social/spare/NetworkSessionStateWidget.h"
#include "social/spare/ShowLoginButton.h"
#include "social/spare/ViralPopupButton.h"
#include "tests/support/FriendlyNetwork.h"
#include "tests/support/OpenSession.h"
#include "tests/support/PostOffice.h"
#include "tests/support/TestGame.h"
#include "tests/support/TestPopups.h"

namespace game {

// Friends and a post office, without the game around them.
class FriendsTest : public testing::Test {
protected:
    FriendsTest() {
        ComponentProvider::registerComponent<ISocialNetworkService>(network);
        auto servers = std::make_shared<BaseServerApiManager>();
        servers->registrateServerApi(session);
        servers->registrateServerApi(std::make_shared<PostOffice::Progress>(office));
        ComponentProvider::registerComponent<IServerApiManager>(servers);
        // Created after the network and the servers are registered, as these are what it works
        // with.
        progress = ComponentProvider::registerInSingleScope<UserProgressController>();
        progress->userResultsLoaded.add([this](bool isLoaded, const UserResults& all) {
            answers.push_back(isLoaded ? int(all.size()) : -1);
        });
    }

    TestGame engine;
    std::shared_ptr<FriendlyNetwork> network = std::make_shared<FriendlyNetwork>();
    std::shared_ptr<PostOffice> office = std::make_shared<PostOffice>();
    std::shared_ptr<OpenSession> session = std::make_shared<OpenSession>();
    Ref<UserProgressController> progress;
    std::vector<int> answers; // how many friends; -1: it has failed
};

TEST_F(FriendsTest, areAskedForOnceTheyAreKnownAndOnlyTheyCount) {
    // Two of the seven entries count. A rank written as text is read as a number ("90" gives 90),
    // and "True" as text is true. Left out are the stranger, jonas without isStuck, the bare 5,
    // the negative rank and the rank too large for an int.
    office->answers["GET /mobile/progress"] =
        R"([{"uid": "greta", "rank": "90", "isStuck": false}, {"uid": "mila", "rank": 4, "isStuck": "True"},
            {"uid": "a stranger", "rank": 7, "isStuck": false}, {"uid": "jonas", "rank": 9}, 5,
            {"uid": "jonas", "rank": -1, "isStuck": false}, {"uid": "jonas", "rank": 1000000000000, "isStuck": false}])";
    progress->make();
    engine.seconds(1);
    EXPECT_EQ(office->calls.size(), 0) << "nobody is known yet";
    // Meeting the friends sets off the request by itself, with the ids in the network's order.
    // Before that, make() had asked nothing.
    network->meet();
    EXPECT_EQ(answers, std::vector{2});
    EXPECT_EQ(office->calls, std::vector<std::string>{"GET /mobile/progress?id=greta&id=mila&id=jonas"});
    auto& results = *progress->cachedUserResults();
    EXPECT_EQ(results[0].user, network->person("greta"));
    EXPECT_EQ(results[0].level, 90);
    EXPECT_TRUE(results[1].isStuck);

    // An empty reply is a failure and not an empty list: listeners hear -1, and the two earlier
    // results are kept.
    office->answers["GET /mobile/progress"] = "";
    progress->loadUsersResults();
    EXPECT_EQ(answers.back(), -1);
    EXPECT_EQ(progress->cachedUserResults()->size(), 2) << "what was known stays";

    // The results belong to one player, so a log-in as another drops them. Only the controller's
    // copy goes; the network still has its three friends.
    session->login(true); // as another player
    EXPECT_FALSE(progress->cachedUserResults());
    EXPECT_EQ(network->getCachedFriends(FriendsType::InAppFriends)->size(), 3)
        << "the network's list is its own";
    network->logoutCompleted().raise(true, "");
    EXPECT_TRUE(progress->friends().empty());
}

TEST_F(FriendsTest, theBestInALevelAreKeptForEachLevelAndNumber) {
    network->meet();
    progress->make();
    // Nothing loaded is different from an empty list: here there is no value at all, while the
    // last check finds a list of size 0.
    EXPECT_FALSE(progress->getCachedUserTop("7", 3));
    // One of three entries is kept: the second has no user, and the third belongs to nobody among
    // the friends.
    office->answers["GET /mobile/progress/top"] =
        R"([{"score": 14, "stars": 3, "user": {"uid": "greta"}}, {"score": 9, "stars": 1}, {"score": 5, "stars": 1,
            "user": {"uid": "a stranger"}}])";
    progress->loadUsersTop("7", 3);
    EXPECT_EQ(office->calls.back(), "GET /mobile/progress/top?level=7&limit=3&id=greta&id=mila&id=jonas");
    office->answers["GET /mobile/progress/top"] = "[]";
    // The same level with another number. Its empty reply must not replace the list kept for 3, so
    // both are read again below.
    progress->loadUsersTop("7", 20);
    ASSERT_TRUE(progress->getCachedUserTop("7", 3));
    EXPECT_EQ(progress->getCachedUserTop("7", 3)->size(), 1);
    EXPECT_EQ(progress->getCachedUserTop("7", 3)->front().score, 14);
    EXPECT_EQ(progress->getCachedUserTop("7", 20)->size(), 0);
}

TEST_F(FriendsTest, areListedWhicheverComesFirst) {
    progress->make();
    FriendAgregator friends;
    std::vector<std::string> names;
    std::vector<int> levels;
    friends.aggregationComplete.add([&](const SocialUsersWithProgress& all) {
        // Only names is emptied for each announcement. Since levels isn't, its two entries at the
        // end also show that a filled list was announced just once.
        names.clear();
        for (auto& one : all) {
            names.push_back(one.name());
            levels.push_back(one.level());
        }
    });
    // The friends come first here, without any results, so nothing may be announced yet.
    friends.recieveFriends({network->person("mila"), network->person("greta")});
    EXPECT_TRUE(names.empty());
    office->answers["GET /mobile/progress"] = R"([{"uid": "mila", "rank": 4, "isStuck": false}])";
    friends.loadUserProgress();
    network->meet();
    // The names are in another order than they were handed in. A rank of 4 makes level 5, the one
    // after it, and greta, for whom no result came, stands at level 1.
    EXPECT_EQ(names, (std::vector<std::string>{"greta", "mila"}));
    EXPECT_EQ(levels, (std::vector{1, 5}));
}

TEST_F(FriendsTest, haveNamesThatFitWhateverTheNetworkSays) {
    auto shown = [this](const std::string& name) {
        // The name is set on the person and read back through the wrapper, so what is tested is
        // the name for display. The network's own text stays as it was.
        network->person("x")->setName(name);
        return SocialUserWithProgress(network->person("x")).name();
    };
    EXPECT_EQ(shown("Ada"), "Ada");
    EXPECT_EQ(shown("Ada\nLovelace"), "Ada Lovelace");
    EXPECT_EQ(shown("<color=#ff0000>Ada</color>"), "Ada");
    // Names are cut after 16 characters, however long they come.
    EXPECT_EQ(shown(std::string(10'000, 'a')), std::string(16, 'a'));
    EXPECT_EQ(shown(""), "friend_without_name");
}

TEST_F(FriendsTest, showThePersonAndWhetherThatIsThePlayer) {
    auto node = SceneNode::create("Row");
    auto user = node->add<VexelSocialUserView>();
    user->pictureHolder = SceneNode::create("Face", node)->add<Image>();
    user->userName = SceneNode::create("Name", node)->add<Label>();
    auto player = node->add<VexelSocialPlayerView>();
    // The player view passes the person on to the user view on this node; greta's name therefore
    // reaches a label that the player view itself doesn't hold.
    player->iSocialUserViewSceneNodeDelegate = node;
    player->rateLabel = SceneNode::create("Rate", node)->add<Label>();
    player->scoreLabel = SceneNode::create("Score", node)->add<Label>();
    player->myBg = SceneNode::create("Mine", node);
    network->person("greta")->setAppInstalled(true);
    player->setUser(network->person("greta"));
    player->setRate(3);
    EXPECT_EQ(user->userName->text, "greta");
    EXPECT_EQ(player->rateLabel->text, "3");
    EXPECT_TRUE(player->scoreLabel->node()->isActive());
    EXPECT_FALSE(player->myBg->isActive());
    // Null is ignored, and the row keeps showing greta.
    player->setUser(nullptr);
    EXPECT_EQ(player->user(), network->person("greta"));
    // For the player's own row it is the other way round than for greta: the background is on and
    // the score is hidden.
    player->setUser(network->user());
    EXPECT_TRUE(player->myBg->isActive());
    EXPECT_FALSE(player->scoreLabel->node()->isActive());
}

TEST_F(FriendsTest, aPictureMayComeWhenItsRowIsGoneWhichWasNeverSeen) {
    struct Picture : PictureDataSource {
        using PictureDataSource::PictureDataSource;
        // The test decides when the picture counts as loaded, so that it can arrive after the row
        // has gone.
        bool isPictureLoaded() const override { return isHere; }
        bool isHere = false;
    };
    struct Friend : FakeSocialUser {
        using FakeSocialUser::FakeSocialUser;
        std::shared_ptr<IPictureDataSource> profilePicture() const override { return picture; }
        std::shared_ptr<Picture> picture = std::make_shared<Picture>("greta.png");
    };
    auto greta = std::make_shared<Friend>("greta");
    auto node = SceneNode::create("Row");
    // The view never becomes active, so whatever it only sets up or takes down on activation
    // doesn't happen.
    node->setActive(false);
    auto view = node->add<VexelSocialUserView>();
    view->pictureHolder = SceneNode::create("Face", node)->add<Image>();
    view->setUser(greta);
    destroy(node);
    // Gives the destruction time to be carried out before the picture arrives.
    engine.frames(3);
    greta->picture->isHere = true;
    // Nothing is compared afterwards. The test passes if the view that is gone isn't touched by
    // the news.
    greta->profilePictureLoadingComplete().raise(greta.get());
}

TEST_F(FriendsTest, theirButtonsLeadWhereThePlayerStands) {
    auto popups = TestPopups::create();
    auto invite = SceneNode::create("Invite")->add<InvitePopupButton>();
    auto viral = SceneNode::create("Viral")->add<ViralPopupButton>();
    viral->onlinePopup = "friends";
    viral->offlinePopup = "offline";
    viral->noFriendsPopup = "alone";
    auto opened = [&](const Ref<ButtonControl>& button) {
        button->click();
        // The name is read before closing. The window is then closed, so that the next click
        // starts with none open.
        std::string name = popups->names().back();
        popups->close();
        return name;
    };
    EXPECT_EQ(opened(invite), "InvitePopup/bv_InvitePopup");
    // The list isn't known yet, and that must not be taken for having no friends.
    EXPECT_EQ(opened(viral), "friends") << "they are still on their way";
    // Now the list is known and empty, which leads to the window for players without friends.
    network->playing.clear();
    network->meet();
    EXPECT_EQ(opened(viral), "alone");
    // With an empty name nobody is logged in: the invitation leads to the log-in, and the other
    // button to its offline window.
    network->enter("");
    EXPECT_EQ(opened(invite), "LoginPopup/fm_LoginPopup");
    EXPECT_EQ(opened(viral), "offline");
}

TEST_F(FriendsTest, theWayToConnectIsSeenUntilThePlayerIsLoggedIn) {
    auto node = SceneNode::create("Settings");
    auto button = SceneNode::create("Button", node);
    node->add<ShowLoginButton>()->loginButton = button;
    engine.frames(2);
    auto settings = ComponentProvider::registerInSingleScope<GameSettings>();
    // The component started before these settings existed and so hasn't noticed the change.
    // Switching its node off and on lets it find them; from then on it follows a change at once,
    // without a frame in between.
    settings->setFbFakeLogin(true);
    EXPECT_TRUE(button->isActive()) << "there were no settings yet";
    node->setActive(false);
    node->setActive(true);
    EXPECT_FALSE(button->isActive());
    settings->setFbFakeLogin(false);
    EXPECT_TRUE(button->isActive());
}

// A log-in that the player has broken off is nobody's business.
TEST_F(FriendsTest, howALogInHasEndedIsReported) {
    // The reports travel as events, so their manager has to be there before anything subscribes.
    ComponentProvider::registerInSingleScope<GameEventManager>();
    std::vector<std::string> reports;
    subscribe<NetworkLoginTried>(
        [&](const NetworkLoginTried& event) { reports.push_back(event.subCategory + " " + event.result); });
    auto settings = ComponentProvider::registerInSingleScope<GameSettings>();
    auto node = SceneNode::create("Switch");
    // Off until the toggle is assigned, because the widget needs it when it becomes active.
    node->setActive(false);
    auto widget = node->add<NetworkSessionStateWidget>();
    widget->sessionStateToggle = node->add<Toggle>();
    node->setActive(true);
    EXPECT_FALSE(widget->sessionStateToggle->isOn());
    settings->setFbFakeLogin(true);
    EXPECT_TRUE(widget->sessionStateToggle->isOn());
    auto end = [&](bool isSuccess, LoginFailReason reason) {
        // Two taps and two endings must make one report at most: the second tap doesn't count
        // again, and the second ending has no tap of this widget before it.
        for (int taps = 0; taps < 2; ++taps) widget->onLoginButtonClicked();
        network->loginCompleted().raise(isSuccess, reason, "");
        network->loginCompleted().raise(isSuccess, reason, ""); // of somebody else
    };
    end(true, LoginFailReason::Success);
    end(false, LoginFailReason::UserCancelled);
    end(false, LoginFailReason::Unknown);
    // Three endings give two reports, since the one cancelled by the player is left out.
    EXPECT_EQ(reports, (std::vector<std::string>{"VK Success", "VK Fail"}));
}

TEST_F(FriendsTest, anInvitationGoesByTheWindowOfItsNetwork) {
    auto popups = TestPopups::create();
    // The setting alone makes the player count as connected; no log-in takes place. It is there
    // before the button is made, and the click must open just this one window.
    ComponentProvider::registerInSingleScope<GameSettings>()->setFbFakeLogin(true);
    SceneNode::create("Invite")->add<InviteButtonSocial>()->click();
    EXPECT_EQ(popups->names(), std::vector<std::string>{"InviteFriends/RuxaInviteVK"});
}

}
