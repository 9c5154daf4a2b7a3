/*
 * Drives log-ins and log-outs at a social network through the modules controller, with a game
 * server started for each test, and checks what is announced, how long the player is locked out
 * and what is remembered. The fixture collects the controller's two events as words in one string.
 * A test calls login or logout, runs frames until the locks are gone and compares that string,
 * emptying it before the next round.
 */
#include "app/login/ModulesController.h"

#include "app/login/SocialLoginCheck.h"
#include "core/ports/Toast.h"
#include "core/settings/GameSettings.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "engine/scene/Time.h"
#include "tests/data/userdata/OnlineRun.h"
#include "tests/support/KnownPlayer.h"
#include "tests/support/ServerProgram.h"
#include "ui/popups/IPopupManager.h"

namespace game {

namespace {

// Answers from inside logIn, without a frame in between: Success enters as ann, another reason
// raises the completed event with false, and an empty optional gives no answer at all.
class ScriptedNetwork : public KnownPlayer {
public:
    std::optional<LoginFailReason> answer = LoginFailReason::Success;
    // False makes logOut return before it changes anything, so the network goes on knowing the
    // player and does not report an end.
    bool answersLogout = true;

    ScriptedNetwork() { tag = "friends"; }
    void logIn() override {
        if (answer == LoginFailReason::Success) {
            token = "token of ann";
            enter("ann");
        } else if (answer) {
            loginCompleted().raise(false, *answer, "");
        }
    }
    void logOut() override {
        if (!answersLogout) return;
        // User, flag and token are cleared first, so that whatever runs from onLogoutSuccess
        // already finds the network logged out.
        setUser(nullptr);
        setLogIn(false);
        token = "";
        onLogoutSuccess();
    }
};

// Ignores the flag and hands out locks on holders, where a test can see whether somebody still
// keeps the player from the screen.
class Screen : public IUILocker {
public:
    Lockable holders;
    Lock lockGui(bool) override { return holders.lock(); }
};

}

class ModulesControllerTest : public testing::Test {
protected:
    ModulesControllerTest() {
        // The folder's name differs by process alone, so the tests of one process share it. What
        // an earlier one left must go before the server starts in it.
        std::filesystem::remove_all(folder);
        server = std::make_unique<ServerProgram>(folder / "server");
        run = std::make_unique<OnlineRun>(folder / "phone", server->url());
        network = std::make_shared<ScriptedNetwork>();
        screen = std::make_shared<Screen>();
        // Network and screen are registered before the controller is added and made, so that it
        // can find them.
        ComponentProvider::registerComponent<ISocialNetworkService>(network);
        ComponentProvider::registerComponent<IUILocker>(screen);
        ComponentProvider::registerInSingleScope<GameSettings>();
        auto node = ComponentProvider::instance()->node();
        node->add<PersistentPrefsManager>();
        modules = node->add<ModulesController>();
        modules->make();
        // Each word ends in a blank, and the order counts: "no failed " means that
        // stateChangeFailed came first and sessionOperationCompleted with false after it.
        modules->sessionOperationCompleted.add(
            {this, [this](bool isDone) { heard += isDone ? "done " : "failed "; }});
        modules->stateChangeFailed.add({this, [this] { heard += "no "; }});
        run->logIn();
    }
    ~ModulesControllerTest() override {
        // The run goes before the server it talks to, and the folder last, when neither uses it
        // any longer.
        run.reset();
        server.reset();
        std::filesystem::remove_all(folder);
    }
    // Seconds until the player can go on.
    double waitForScreen() {
        double start = Time::real();
        // If a lock is never released, the loop gives up after 3000 frames of 0.01, that is 30
        // seconds, which is well over the ten that the tests allow.
        for (int i = 0; i < 3000 && (screen->holders.isLocked() || modules->isLocked()); i++)
            run->frame(0.01);
        return Time::real() - start;
    }

    const std::filesystem::path folder = testing::TempDir() + "modules-" + std::to_string(getpid());
    std::unique_ptr<ServerProgram> server;
    std::unique_ptr<OnlineRun> run;
    std::shared_ptr<ScriptedNetwork> network;
    std::shared_ptr<Screen> screen;
    Ref<ModulesController> modules;
    std::string heard;
};

TEST_F(ModulesControllerTest, aLogInTellsTheGameServerAndALogOutKeepsTheProgress) {
    auto check = ComponentProvider::instance()->node()->add<SocialLoginCheck>();
    check->showLabel = SceneNode::create("Promise");
    run->manager->applyUDModifications({run->more("gold", 7)});
    // Kept for the last check: a fresh log-in of the session must still lead to the same account
    // after the network was joined and left twice.
    std::string player = run->session()->userId();
    run->frame();
    // Gold has to be 7 + prize after both rounds, so the second log-in must add nothing.
    for (int time = 0; time < 2; time++) {
        EXPECT_TRUE(modules->login(false));
        // The first log-in is still under way until waitForScreen runs the frames, so a second one
        // and a log-out are both refused.
        EXPECT_FALSE(modules->login(false)) << "one at a time";
        EXPECT_FALSE(modules->logout());
        EXPECT_LT(waitForScreen(), 10);
        EXPECT_TRUE(D::i<GameSettings>()->fbFakeLogin());
        EXPECT_NE(server->players().find("friends ann"), std::string::npos);
        EXPECT_TRUE(modules->logout());
        EXPECT_LT(waitForScreen(), 10);
        EXPECT_FALSE(D::i<GameSettings>()->fbFakeLogin());
        // One "done " is for the log-in and one for the log-out; the refused calls leave no word.
        EXPECT_EQ(std::exchange(heard, ""), "done done ");
        EXPECT_EQ(run->count("gold"), 7 + check->prize) << "for the first log-in alone";
        EXPECT_FALSE(check->showLabel->isActive()) << "nothing more is promised";
    }
    run->logIn();
    EXPECT_EQ(run->session()->userId(), player) << "it stays the account's";
}

TEST_F(ModulesControllerTest, theScreenIsFreeAfterTenSecondsWhateverHappens) {
    struct {
        const char *fault, *heard;
        bool isLoggedIn;
    } cases[] = {
        {"silence /", "no failed ", true}, // the session opens later
        {"error /", "no failed ", true},
        {"cut /", "no failed ", true},
        {"silence /mobile/modifications", "done ", true},
        {"error /mobile/modifications", "done ", true},
    };
    for (auto& [fault, expected, isLoggedIn] : cases) {
        SCOPED_TRACE(fault);
        server->setFault(fault);
        // Drops older messages, so that the count below covers this log-in alone.
        Toast::takeNews();
        modules->login(false);
        EXPECT_LE(waitForScreen(), 10.1);
        EXPECT_EQ(std::exchange(heard, ""), expected);
        EXPECT_EQ(network->isLogIn(), isLoggedIn);
        // The comparison is true for "no failed " and false for "done ", so one logged sentence is
        // expected after a failure and none after a success.
        EXPECT_EQ(Toast::takeNews().newLogs.size(), size_t(expected[0] == 'n')) << "one sentence";
        modules->logout();
        EXPECT_LE(waitForScreen(), 10.1);
        EXPECT_FALSE(network->isLogIn());
        // The next case needs a working server and an open session again. Whatever the log-out and
        // this log-in added to heard is thrown away.
        server->setFault("");
        run->logIn();
        heard.clear();
    }
    // Now the network is silent when asked to log out. The screen must still be free after ten
    // seconds, but fbFakeLogin stays true because no log-out was confirmed.
    network->answersLogout = false;
    modules->login(false);
    waitForScreen();
    modules->logout();
    EXPECT_LE(waitForScreen(), 10.1);
    EXPECT_TRUE(D::i<GameSettings>()->fbFakeLogin()) << "the network still knows the player";
}

TEST_F(ModulesControllerTest, aLogInThatSomebodyElseHasBegunCountsAsWell) {
    // Goes to the network directly, past the controller, which must lock itself and tell the
    // server as if it had begun the log-in.
    network->logIn();
    EXPECT_TRUE(modules->isLocked());
    waitForScreen();
    EXPECT_EQ(heard, "done ");
    EXPECT_NE(server->players().find("friends ann"), std::string::npos);
}

TEST_F(ModulesControllerTest, whoConnectsWhileTheGameStillLogsInIsKnownOnceTheServerAnswers) {
    // The session's own log-in gets no answer from the stopped server, so the network's success
    // cannot be passed on and the wait ends in "no failed ". Once the server runs again, "done "
    // must follow without another call to login.
    server->setStopped(true);
    run->session()->login(false);
    modules->login(false);
    waitForScreen();
    EXPECT_EQ(std::exchange(heard, ""), "no failed ");
    server->setStopped(false);
    run->until([&] { return !heard.empty(); });
    EXPECT_EQ(heard, "done ");
    EXPECT_NE(server->players().find("friends ann"), std::string::npos);
}

TEST_F(ModulesControllerTest, whoIsntLoggedInHearsOfItOnce) {
    // The refusal is raised inside logIn, so both words are there before a single frame has run.
    network->answer = LoginFailReason::UserCancelled;
    modules->login(false);
    EXPECT_EQ(std::exchange(heard, ""), "no failed ");
    // Stands for a player who was logged in at an earlier start. The quiet log-in is refused as
    // well; it says nothing but has to clear the flag.
    D::i<GameSettings>()->setFbFakeLogin(true);
    modules->login(true);
    waitForScreen();
    EXPECT_EQ(heard, "") << "he didn't ask for it";
    EXPECT_FALSE(D::i<GameSettings>()->fbFakeLogin());
    // The network does not answer at all now. The screen must stay free meanwhile, and the failure
    // must have been told after 11 seconds, just past the ten that a log-in may take.
    network->answer.reset();
    modules->login(true);
    EXPECT_FALSE(screen->holders.isLocked());
    run->game.seconds(11);
    EXPECT_EQ(heard, "no failed ");
}

}
