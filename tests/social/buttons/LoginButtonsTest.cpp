/*
 * Tries out the buttons, signs and windows through which a player connects to a network or leaves
 * it, in a loaded lobby with a network that answers at once. The fixture loads the game, registers
 * that network as the service and creates a node for the parts under test. Tests hang a component
 * on the node with add(), click, and read which parts are active; the network's tag and isClosed
 * decide what the components meet.
 */
#include "app/login/ModulesController.h"
#include "core/eventbus/GameEvents.h"
#include "core/i18n/Localization.h"
#include "core/log/DebugConsole.h"
#include "core/settings/CustomBuildSettings.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "lobby/avatars/UserAvatarContainer.h"
#include "social/Events.h"
#include "social/settings/ConnectButton.h"
#include "social/spare/IOSLoginPopup.h"
#include "social/spare/SocialButtonChoose.h"
#include "social/spare/ToggleBySocialWidget.h"
#include "tests/support/KnownPlayer.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"
#include "ui/popups/IPopupManager.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// Answers within the call itself, with no server to wait for. While isClosed is set, logIn()
// reports a failure and nobody enters; otherwise ann does.
class Network : public KnownPlayer {
public:
    Network() { tag = "fb"; }
    bool isClosed = false;
    void logIn() override {
        if (isClosed) return loginCompleted().raise(false, LoginFailReason::Unknown, "");
        enter("ann");
    }
    void logOut() override {
        // User and flag are cleared before the success is told, so that whoever listens already
        // finds the player logged out.
        setUser(nullptr);
        setLogIn(false);
        onLogoutSuccess();
    }
};

}

// The lobby, with a network that lets everybody in and out.
class LoginButtonsTest : public testing::Test {
protected:
    LoginButtonsTest() {
        Scenes::load("Preloader");
        game.seconds(4);
        breakOffTalk();
        ComponentProvider::registerComponent<ISocialNetworkService>(network);
        node = SceneNode::create("Buttons");
    }
    Ref<SceneNode> part(const char* name) { return SceneNode::create(name, node); }
    template<class T> Ref<T> add(const std::function<void(T&)>& setUp) {
        // The node is off while the component is added, so its fields are filled before it becomes
        // active. Two frames then let it start. A further add() switches the node off and on
        // again, together with the components it already has.
        node->setActive(false);
        Ref<T> one = node->add<T>();
        setUp(*one);
        node->setActive(true);
        game.frames(2);
        return one;
    }

    TestGame game{TestGame::withContent()};
    std::shared_ptr<Network> network = std::make_shared<Network>();
    Ref<SceneNode> node;
};

TEST_F(LoginButtonsTest, whoConnectsCanLogOutThereAndKeepsAChosenFace) {
    auto all = part("All"), connect = part("Connect"), leave = part("Log out");
    auto button = add<ConnectButton>([&](ConnectButton& one) {
        one.allButtons = all;
        one.connected = {.onObjects = {leave}, .offObjects = {connect}};
        one.trackLogoutEvent = true;
    });
    std::vector<std::string> told;
    subscribe<NetworkLoginTried>({button, [&](const NetworkLoginTried& event) {
                                      told.push_back(event.subCategory + " " + event.result);
                                  }});
    auto avatars = D::i<UserAvatarContainer>();
    // A face known by name stays after the log-out, while one that is the address of a picture
    // gives way to "turtle".
    for (auto [face, kept] : {std::pair("seal", "seal"), {"https://faces.example/ann.png", "turtle"}}) {
        button->onFacebookButtonClick();
        game.seconds(1);
        EXPECT_TRUE(leave->isActive() && !connect->isActive());
        avatars->setCurrentAvatarName(face);
        // "Stay" comes first and must change nothing, which the check at the start of the next
        // round confirms. "Leave" then ends the connection.
        for (const char* answer : {"Stay", "Leave"}) {
            EXPECT_TRUE(leave->isActive()) << "the player is asked first";
            button->onFacebookButtonClick();
            game.seconds(1);
            D::i<IPopupManager>()
                ->activePopup()
                ->node()
                ->at("Panel")
                ->at(answer)
                ->get<Button>()
                ->onClick.raise();
            game.seconds(1);
        }
        EXPECT_TRUE(connect->isActive() && !leave->isActive());
        EXPECT_EQ(avatars->currentAvatarName(), kept);
    }
    // Two faces with one "Leave" each make two reports; the answer "Stay" is not reported.
    EXPECT_EQ(told, (std::vector<std::string>{"FB Logout", "FB Logout"}));
    // With no network allowed, the whole group of buttons has to disappear. checkButtons() is
    // called by hand, as changing the settings tells nobody.
    CustomBuildSettings::instance()->allowedSocials.clear();
    button->checkButtons();
    EXPECT_FALSE(all->isActive());
}

TEST_F(LoginButtonsTest, whoCantConnectReadsItInWordsThatAreThere) {
    DebugConsole::init(true, true, true);
    std::string log;
    // Kept as a named object, because the same one is needed to remove it again.
    Action<std::string, std::string, Log::Level> listener(
        [&](const std::string& text, const std::string&, Log::Level) { log += text + "\n"; });
    Log::received.add(listener);
    network->isClosed = true;
    D::i<ModulesController>()->login(false);
    auto popups = D::i<IPopupManager>();
    // Ends as soon as the window is there, after 1000 frames at the latest; the assertion below
    // tells the two apart.
    for (int i = 0; i < 1000 && !popups->isPopupActive("MessagePopup/MessagePopup"); i++) game.frames(1);
    game.seconds(1);
    // Removed before the assertion, which may leave the test early. The listener writes into a
    // local text and must not outlive it.
    Log::received.remove(listener);
    ASSERT_TRUE(popups->isPopupActive("MessagePopup/MessagePopup"));
    auto panel = popups->activePopup()->node()->at("Panel");
    EXPECT_EQ(panel->at("Message")->get<Label>()->text, Localization::get("network_error"));
    EXPECT_EQ(panel->at("Answers/First/Text")->get<Label>()->text, Localization::get("ok"));
    // A missing translation shows up in the log, so the log is searched as well as the labels.
    EXPECT_EQ(log.find("there is no text"), log.npos) << log;
}

TEST_F(LoginButtonsTest, signsFollowTheNetworkInUse) {
    auto fb = part("Fb"), other = part("Other"), signs = part("Signs");
    // The signs carry the tags of the networks as their names, and the one named like the current
    // tag is to be shown.
    auto vkSign = SceneNode::create("vk", signs), fbSign = SceneNode::create("fb", signs);
    network->logIn();
    game.seconds(1);
    add<ToggleBySocialWidget>([&](ToggleBySocialWidget& one) {
        one.socialTag = "fb";
        one.whenMatched = fb;
        one.whenNotMatched = other;
    });
    add<SocialButtonChoose>([&](SocialButtonChoose& one) { one.socialButton = signs; });
    EXPECT_TRUE(fb->isActive() && !other->isActive() && fbSign->isActive() && !vkSign->isActive());
    network->tag = "vk";
    // A new tag alone informs nobody; the end of a session operation is the moment at which both
    // components look again.
    D::i<ModulesController>()->sessionOperationCompleted.raise(true);
    game.frames(2);
    EXPECT_TRUE(other->isActive() && !fb->isActive() && vkSign->isActive() && !fbSign->isActive());
}

TEST_F(LoginButtonsTest, theChoiceOfNetworksLeadsToTheLogIn) {
    auto popup = node->add<IOSLoginPopup>();
    // Opened with no arguments, the window has no controller to pass the log-in to, so the click
    // must have no effect and do no harm.
    popup->objectiveInit({});
    popup->onFacebookButtonClicked();
    game.seconds(1);
    EXPECT_FALSE(network->isLogIn()) << "it wasn't told whom to ask";
    popup->objectiveInit({Value(D::i<ModulesController>())});
    popup->onAppleIdButtonClicked();
    game.seconds(1);
    EXPECT_FALSE(network->isLogIn()) << "no device here has that one";
    // The same click as at first, now with a controller. That it succeeds shows that the earlier
    // ones didn't fail because of the network.
    popup->onFacebookButtonClicked();
    game.seconds(1);
    EXPECT_TRUE(network->isLogIn());
}

}
