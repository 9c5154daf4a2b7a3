// The player connects to Bottle Post by its window; scripts/server.py plays the network.
#include "social/bottle/BottlePost.h"

#include "core/i18n/Localization.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/settings/GameSettings.h"
#include "engine/assets/Assets.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/device/Prefs.h"
#include "engine/device/sdk/Sdk.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Time.h"
#include "net/social/FacebookProxy.h"
#include "net/social/SocialClientSwitcher.h"
#include "net/social/SocialClients.h"
#include "social/bottle/LogOutPopup.h"
#include "social/bottle/LoginPopup.h"
#include "tests/support/ServerProgram.h"
#include "tests/support/TestFolder.h"
#include "tests/support/TestGame.h"
#include "tests/support/WaitFor.h"
#include "ui/popups/IPopupManager.h"

#include <gtest/gtest.h>
#include <unistd.h>

namespace game {

// Runs the game against a server program of its own and follows log-in, log-out and change of
// account from the tap to the server's files. The constructor points the settings at the server,
// sets up a camera and the UI root and calls start(), which a test may call again to play a
// restart. Tests then tap the window's controls and let until() run the game until an answer has
// come. How log-ins have ended gathers in heard, and what was logged in log.
class BottlePostTest : public testing::Test {
protected:
    BottlePostTest() {
        Device::facts().online = true;
        auto settings = CustomBuildSettings::instance();
        // Both sets of servers get the same address, so it doesn't matter which of them is read.
        // This has to be done before start() makes the clients.
        settings->releaseServers.serverUrl = settings->debugServers.serverUrl = server.url();
        Log::received.add(onLog);
        SceneNode::create("Camera")->add<Camera>()->node()->tag = "MainCamera";
        instantiate(Assets::load<SceneNode>("UiRoot"))->setActive(true);
        start();
    }
    ~BottlePostTest() override {
        // The listener writes into a member of this object, so it has to be gone before the object
        // is.
        Log::received.remove(onLog);
        // Asked in the destructor, so that it holds for each test of this class without a line of
        // its own there.
        EXPECT_EQ(server.complaints(), "");
        // The Sdk is set statically and outlives the test, so a plain one is left for the next.
        Sdk::set(std::make_unique<SocialSdk>());
    }
    void start() { // of the game, on the same device
        BottlePost().make();
        // At the first start the proxy is registered; at a restart it is already there and is only
        // initialised again.
        ComponentProvider::instance()->node()->get<FacebookProxy>()
            ? ComponentProvider::instance()->node()->get<FacebookProxy>()->init()
            : ComponentProvider::registerInSingleScope<FacebookProxy>()->init();
        SocialClients().make();
        social = D::i<SocialClientSwitcher>();
        // The listener is added before the session is made, so that a log-in which a restart
        // brings back without a tap is heard too. Each ending adds a word and a space: one success
        // gives "in ", a window closed by the player "cancelled ".
        social->loginCompleted().add([this](bool isSuccess, LoginFailReason reason, const std::string&) {
            heard += isSuccess ? "in " : reason == LoginFailReason::UserCancelled ? "cancelled " : "not in ";
        });
        SocialSession().make();
    }
    // If the wait fails, the assertion leaves only until(); the test is marked as failed but runs
    // on.
    template<class Condition> void until(Condition isDone) { ASSERT_TRUE(waitFor(game, isDone)); }
    Ref<LoginPopup> window() {
        auto popups = D::i<IPopupManager>();
        auto popup = popups->activePopup();
        // Null until the window has fully appeared, and again once it starts to close, so a test
        // that waits for window() never taps a window on the move.
        return popup && popup->currentPopupState() == PopupState::Resumed ? popup.as<LoginPopup>() : nullptr;
    }
    Ref<LoginPopup> openWindow() {
        social->logIn();
        // The name comes from the server, so this waits for its offer too. Tests in which no offer
        // arrives call logIn() themselves, since this wait would fail.
        until([&] { return window() && !window()->name->text().empty(); });
        game.seconds(0.5);
        return window();
    }
    void tap(const Ref<Button>& button) {
        // The press goes through the input at the button's place on the screen, not straight to
        // its click event. Press and release are two frames apart, so that the game sees them as
        // two states.
        Input::simulate().press(InputScript::locate(*button->node()));
        game.frames(2);
        Input::simulate().release();
        game.frames(2);
    }
    static Options options() {
        Options options = TestGame::withContent();
        options.network = true;
        return options;
    }
    std::string friends() {
        std::string names;
        for (auto& one : social->getCachedFriends(FriendsType::InAppFriends).value_or(SocialUsers()))
            names += one->name() + " ";
        return names;
    }

    // The order of these members counts: the server is given the folder, so the folder comes
    // first. They are destroyed the other way round, the game before its server and the folder
    // last.
    TestFolder bottles{"bottles"};
    const std::filesystem::path& folder = bottles.path;
    ServerProgram server{folder};
    TestGame game{options()};
    std::string log, heard;
    const Action<std::string, std::string, Log::Level> onLog =
        [this](const std::string& text, const std::string&, Log::Level) { log += text + "\n"; };
    Service<SocialClientSwitcher> social;
};

TEST_F(BottlePostTest, oneTapBringsTheFriendsAndARestartKeepsThem) {
    auto popup = openWindow();
    std::string name = popup->name->text(), word = popup->word->text();
    EXPECT_FALSE(name.empty() || word.empty()) << "both are filled in";
    // Held during the tap, because the window must take taps even while the rest of the interface
    // is locked.
    Lock waiting = D::i<IUILocker>()->lockGui(false); // of who has asked for the log-in
    game.seconds(0.5);
    tap(popup->connect);
    until([&] { return social->isLogIn() && social->getCachedFriends(FriendsType::AllFriends); });
    EXPECT_EQ(heard, "in ");
    EXPECT_EQ(friends(), "Mila Jonas Vera Tomas Aylin Pavel Rosa Greta ");
    EXPECT_EQ(social->user()->name(), name);
    std::string token = social->accessToken();
    waiting.release();
    game.seconds(1);
    // With the lock gone, no window may be left over or come up late.
    EXPECT_FALSE(D::i<IPopupManager>()->activePopup());

    heard.clear();
    // Nothing is tapped this time. The same token as before shows that the old session was taken
    // up again and no new one opened.
    start();
    until([&] { return social->isLogIn(); });
    EXPECT_EQ(heard, "in ");
    EXPECT_EQ(social->accessToken(), token);

    social->logOut();
    until([&] { return !social->isLogIn(); });
    // The log is never emptied on the way, so this covers the log-in, the restart and the log-out
    // together.
    for (auto& secret : {word, token}) EXPECT_EQ(log.find(secret), log.npos) << "never logged";
}

TEST_F(BottlePostTest, nameAndWordAreOfferedInThePlayersLanguage) {
    auto isAscii = [](const std::string& text) {
        return std::ranges::all_of(text, [](char c) { return c > 0; });
    };
    for (const char* language : {"Russian", "English"}) {
        Localization::setLanguage(language);
        // A new, empty offer for each language; otherwise the wait below would end at once with
        // the answer for the language before.
        JSONNode offer;
        BottlePost::current()->offer([&](const JSONNode& answer) { offer = answer; });
        until([&] { return !offer["name"].value().empty(); });
        for (const char* text : {"name", "word"})
            EXPECT_EQ(isAscii(offer[text].value()), language[0] == 'E') << offer[text].value();
    }
}

TEST_F(BottlePostTest, aLogOutWithoutANetworkEndsTheSessionAtTheNextContact) {
    // Counts the open sessions in the server's files. The stretch searched begins at the quote
    // before tokens, so the key itself gives two quotes: with two tokens there are 6, and 6 / 2 -
    // 1 = 2. Only the first list is read, so the test keeps to a single account.
    auto account = [&] {
        std::string text;
        for (auto& file : std::filesystem::directory_iterator(folder / "network"))
            text += Files::read(file.path()).value_or("");
        auto begin = text.find("\"tokens\": ["), end = text.find(']', begin);
        return int(std::count(text.begin() + ptrdiff_t(begin), text.begin() + ptrdiff_t(end), '"') / 2 - 1);
    };
    // A question mark stands for no answer yet, an empty text for consent, anything else for the
    // reason of a refusal.
    std::string refusal = "?";
    auto connect = [&] {
        refusal = "?";
        BottlePost::current()->connect("Ann", "coral-42", [&](const std::string& is) { refusal = is; });
        until([&] { return refusal.empty(); });
        until([&] { return social->isLogIn(); });
    };
    connect();
    // Once the server doesn't answer the log-out, once it answers with an error. Either way the
    // player is out on the device while the server still keeps the old token.
    for (const char* fault : {"silence /network/logout", "error /network/logout"}) {
        SCOPED_TRACE(fault);
        server.setFault(fault);
        social->logOut();
        until([&] { return !social->isLogIn(); });
        connect(); // and goes on with a session of its own
        game.seconds(2);
        // The old token, which the server was never rid of, and the one from the new log-in.
        EXPECT_EQ(account(), 2) << "the server knows of nothing";
        server.setFault("");
        // Two ways to the next contact: after the silence the game is restarted, so the pending
        // log-out has to outlive that; after the error it runs on until the pause before a retry
        // is over.
        fault[0] == 's' ? start() : game.seconds(BottlePost::retryPause);
        until([&] { return account() == 1; });
        // One token is left on the server, and the player must still have a session: the older one
        // was to end. The second round starts from this state.
        EXPECT_TRUE(BottlePost::current()->session()) << "not the one that is in use";
    }
}

TEST_F(BottlePostTest, whoDoesntWantToIsntLoggedIn) {
    auto popup = openWindow();
    popup->onCloseButton();
    // Called directly, after the closing has begun. It must neither start a connection, which
    // would change the button's text, nor add a second ending to heard.
    popup->onConnect(); // another finger, while the window disappears
    EXPECT_EQ(popup->connectText->text, "Connect");
    until([&] { return !heard.empty(); });
    EXPECT_EQ(heard, "cancelled ");
    EXPECT_FALSE(social->isLogIn());
}

TEST_F(BottlePostTest, theSameNameAndWordLeadToTheSameAccountOthersDont) {
    auto post = BottlePost::current();
    std::string refusal = "?";
    auto connect = [&](const std::string& name, const std::string& word) {
        refusal = "?";
        post->connect(name, word, [&](const std::string& is) { refusal = is; });
        // Waits for any answer, a refusal included, since the caller compares the text.
        until([&] { return refusal != "?"; });
        return refusal;
    };
    EXPECT_EQ(connect("Ann", "coral-42"), "");
    std::string id = post->session()->userId;
    // The last connect() has left refusal empty, so an empty answer couldn't be told from none.
    // The added mark makes success "!" and a refusal something longer.
    post->changeWord("amber-17", [&](const std::string& is) { refusal = is + "!"; });
    until([&] { return refusal == "!"; });
    until([&] { return social->isLogIn(); });
    social->logOut();
    game.frames(5);

    auto popup = openWindow();
    EXPECT_EQ(popup->name->text(), "Ann") << "who was there before most likely comes back";
    // The word from before the change must be refused now, although the name is right. The new one
    // leads back to the id noted at the start, so changing the word keeps the account.
    popup->word->setText("coral-42");
    tap(popup->connect);
    until([&] { return !popup->message->text.empty(); });
    EXPECT_EQ(popup->message->text, "This name has another secret word.");
    EXPECT_FALSE(social->isLogIn());
    popup->word->setText("amber-17");
    tap(popup->connect);
    until([&] { return social->isLogIn(); });
    EXPECT_EQ(social->user()->id(), id);
}

TEST_F(BottlePostTest, aWordThatIsOnlyOfferedIsntToBeWrittenDown) {
    tap(openWindow()->connect);
    // Also waits until the first window is gone; otherwise the wait after the next opening could
    // be content with the old one.
    until([&] { return social->isLogIn() && !window(); });
    D::i<IPopupManager>()->openPopup(BottlePost::window);
    until([&] { return window() && !window()->word->text().empty(); });
    auto popup = window();
    // The rule follows what is in the field: it asks for another word, changes after a tap with
    // the offered one has brought a message, and returns to the request as soon as the word is
    // edited.
    EXPECT_TRUE(popup->rule->text.starts_with("Change the word and write it down"));
    tap(popup->connect);
    until([&] { return !popup->message->text.empty(); });
    EXPECT_TRUE(popup->rule->text.starts_with("With this name and word"));
    popup->word->setText("coral-42");
    EXPECT_TRUE(popup->rule->text.starts_with("Change the word and write it down"));
}

TEST_F(BottlePostTest, whoLogsOutKnowsTheWayBack) {
    tap(openWindow()->connect); // with a word that the game has made up
    until([&] { return social->isLogIn(); });
    std::string id = social->user()->id(), name = social->user()->name();
    // The first round leaves with a word made up by the game, so the window asks for one of the
    // player's own. In the second he came in with that word and isn't asked again.
    for (bool isNew : {true, false}) {
        SCOPED_TRACE(isNew);
        game.seconds(1);
        D::i<IPopupManager>()->openPopup("LoginPopup/logOut");
        game.seconds(1);
        auto question = D::i<IPopupManager>()->activePopup().as<LogOutPopup>();
        ASSERT_TRUE(question);
        EXPECT_NE(question->message->text.find(name), std::string::npos);
        EXPECT_EQ(question->word->node()->isActive(), isNew) << "the second time he knows his word";
        if (isNew) {
            EXPECT_FALSE(question->leave->isActive()) << "not without a word";
            // Three letters are one too few. After the refusal the button has to be active again,
            // or the player couldn't try a second word.
            question->word->setText("abc");
            tap(question->leave->get<Button>());
            until([&] { return question->leave->isActive(); });
            EXPECT_EQ(question->refusalText->text, "A secret word has at least 4 letters.");
            question->word->setText("my own word");
        }
        tap(question->leave->get<Button>());
        // The log-out waits until the window has agreed, because the new word must be in force by
        // then: the way back below depends on it.
        until([&] { return question->isLeaving(); });
        social->logOut();
        until([&] { return !social->isLogIn(); });
        game.seconds(1);

        auto popup = openWindow();
        popup->word->setText("my own word");
        tap(popup->connect);
        until([&] { return social->isLogIn(); });
        EXPECT_EQ(social->user()->id(), id);
    }
    // What is stored on the device for the session may not contain the word itself.
    EXPECT_EQ(Prefs::getText(BottlePost::sessionPref).find("my own word"), std::string::npos);
}

TEST_F(BottlePostTest, aQuestionSaysWhoseIslandStaysBeforeAnotherNameTakesOver) {
    auto accounts = [&] {
        // The network folder holds one file for each account, so the files are counted; the empty
        // braces stand for the end of the iteration.
        return std::distance(std::filesystem::directory_iterator(folder / "network"), {});
    };
    auto connect = [&](const char* name) {
        auto popup = openWindow();
        popup->name->setText(name);
        popup->word->setText("coral-42");
        tap(popup->connect);
        // The second tap comes while the first is being dealt with. If a question has come up
        // meanwhile, this tap must not answer it.
        tap(popup->connect);
        return popup;
    };
    auto button = [](const Ref<LoginPopup>& popup, const char* name) {
        return popup->question->at(name)->get<Button>();
    };
    // Capitals make no difference: after both log-ins there is still one account, as the count
    // further down shows. The spelling used last, "ann", is the one the question quotes.
    for (const char* name : {"Ann", "ann"}) { // the same
        connect(name);
        until([&] { return social->isLogIn(); });
        D::i<GameSettings>()->setLastFbUserId(social->user()->id()); // as the game server's log-in does
        social->logOut();
        until([&] { return !social->isLogIn(); });
        game.seconds(1);
    }
    // The settings still name ann's account as the last one here, so Bob isn't let in without a
    // question.
    auto popup = connect("Bob");
    EXPECT_TRUE(popup->question->isActive() && !popup->form->isActive()) << "two quick taps answer nothing";
    for (const char* part : {"stays with \"ann\"", "\"Bob\" has another island"})
        EXPECT_NE(popup->questionText->text.find(part), std::string::npos) << popup->questionText->text;
    game.seconds(1);
    tap(button(popup, "Stay"));
    EXPECT_TRUE(popup->form->isActive());
    // After "Stay" the form is back and the same tap asks again. The count stays at 1, so asking
    // creates no account; only the answer "Other island" brings it to 2.
    tap(popup->connect);
    game.seconds(1);
    EXPECT_EQ(accounts(), 1);
    tap(button(popup, "Other island"));
    until([&] { return social->isLogIn(); });
    EXPECT_EQ(social->user()->name(), "Bob");
    EXPECT_EQ(accounts(), 2);
    EXPECT_EQ(BottlePost::current()->islandName(), "ann") << "until the game server has taken the log-in";
    D::i<GameSettings>()->setLastFbUserId(social->user()->id());
    EXPECT_EQ(BottlePost::current()->islandName(), "Bob");
}

TEST_F(BottlePostTest, aSlowServerIsWaitedForLongEnough) {
    auto popup = openWindow();
    server.setStopped(true);
    tap(popup->connect);
    game.seconds(8);
    // Eight seconds without an answer aren't a failure yet. When the server goes on, the first tap
    // must still lead to the log-in without a second one.
    EXPECT_EQ(popup->message->text, "");
    server.setStopped(false);
    until([&] { return social->isLogIn(); });
}

TEST_F(BottlePostTest, tabLeadsFromTheNameToTheWordAndBack) {
    auto popup = openWindow();
    // The offer has filled both fields, so they are emptied for the comparison at the end.
    popup->name->setText("");
    popup->word->setText("");
    popup->name->focus();
    // The first text goes to the name, the second after a Tab to the word, the third after another
    // Tab to the name again. There it is added at the end: "Ann" and "a" make "Anna".
    for (const char* text : {"Ann", "coral", "a"}) {
        Input::add({.kind = InputEvent::Kind::Text, .text = text});
        game.frames(2);
        Input::simulate().key(Key::Tab);
        game.frames(2);
    }
    EXPECT_EQ(popup->name->text(), "Anna");
    EXPECT_EQ(popup->word->text(), "coral");
}

TEST_F(BottlePostTest, whereNoNameIsOfferedThePlayerMakesOneUp) {
    server.setFault("error /");
    // The window is opened without openWindow(), which would wait for a name that never comes.
    // Here the sign to go on is the message.
    social->logIn();
    until([&] { return window() && !window()->message->text.empty(); });
    server.setFault("");
    auto popup = window();
    popup->name->setText("Ann");
    tap(popup->connect);
    EXPECT_EQ(popup->connectText->text, "Connect") << "not without a word";
    popup->word->setText("coral-42");
    tap(popup->connect);
    until([&] { return social->isLogIn(); });
}

TEST_F(BottlePostTest, aSlowServerIsWaitedForInWords) {
    server.setFault("silence /");
    social->logIn();
    until([&] { return window() && !window()->message->text.empty(); });
    EXPECT_EQ(window()->message->text, "Looking for a free name...");
    window()->name->setText("Ann");
    // Typing a name takes the message away at once, though the server is still silent.
    EXPECT_EQ(window()->message->text, "") << "the player has made one up";
}

TEST_F(BottlePostTest, aBrokenServerLeavesThePlayerFreeSoonWithAKindWord) {
    auto popup = openWindow();
    // The window was opened while the server was well, so the faults meet only the connecting. One
    // window goes through them all and must be usable after each.
    for (auto* fault :
         {"silence /", "cut /", "error /", "types /", "brackets /", "empty /", "unauthorised /"}) {
        server.setFault(fault);
        double since = Time::real();
        tap(popup->connect);
        // Only the silent server makes the player wait out the full patience. The game is run to a
        // second before its end, so that until() has just the rest to wait for.
        if (fault[0] == 's') game.seconds(BottlePost::patience - 1);
        until([&] { return !popup->message->text.empty(); });
        EXPECT_LT(Time::real() - since, 11) << fault;
        EXPECT_EQ(popup->message->text, "No bottle came back. Please try again.") << fault;
        // Emptied by hand, or the next round would take this message for its own.
        popup->message->text = "";
    }
    server.setFault("");
    tap(popup->connect);
    until([&] { return social->isLogIn(); });
}

TEST(SocialClients, areThereOnlyWhereThePlayerCanConnect) {
    TestGame game;
    // Without an address there must be no network service at all, with one there must be: the
    // comparison expects false for the empty text and true for the other.
    for (const char* address : {"", "https://game.example"}) {
        auto settings = CustomBuildSettings::instance();
        settings->releaseServers.serverUrl = settings->debugServers.serverUrl = address;
        BottlePost().make();
        SocialClients().make();
        EXPECT_EQ(D::i<ISocialNetworkService>() != nullptr, *address != 0) << address;
    }
    Sdk::set(std::make_unique<SocialSdk>());
}

}
