// The game as it ships, in front of a person who has yet to agree.
#include "core/log/DebugConsole.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/settings/DeviceIDHelper.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/scene/Scenes.h"
#include "lobby/ports/ILobbyStory.h"
#include "social/consent/GDPRStartPopup.h"
#include "telemetry/PlayerConsent.h"
#include "tests/support/TestGame.h"
#include "tests/support/WaitFor.h"
#include "tests/support/WebServer.h"
#include "ui/popups/IPopupManager.h"

#include <gtest/gtest.h>
#include <unistd.h>

namespace game {

// Runs the shipped game against a local server that writes down each request. All runs of one test
// share the data folder, so another start() is the same person coming back. The server's thread
// fills `received`, therefore tests read it through requests(), which takes the lock.
class ConsentCardTest : public testing::Test {
protected:
    // The flag is static and would outlive the test, so the destructor takes it back.
    ConsentCardTest() { PlayerConsent::isPersonThere = true; }
    ~ConsentCardTest() {
        // The game has to end before the folder it keeps its data in is removed.
        game.reset();
        PlayerConsent::isPersonThere = false;
        std::filesystem::remove_all(folder);
    }
    void start() {
        // The old game must be gone before the new one is made: its destructor clears the registry
        // of components, which would otherwise take away those of the new game.
        game.reset();
        Options options = TestGame::withContent();
        options.network = true;
        options.data = folder;
        game = std::make_unique<TestGame>(options);
        auto build = CustomBuildSettings::instance();
        // Set before the first scene loads, so that its requests already go to the local server.
        build->debugServers = build->releaseServers = ServersDescription::allAt(server.url(""));
        Scenes::load("Preloader");
    }
    // The default argument is evaluated where until() is called, so a failure names the line that
    // waited. The assertion leaves only this method, and the caller goes on.
    template<class Condition> void until(Condition isDone, int line = __builtin_LINE()) {
        ASSERT_TRUE(waitFor(*game, isDone)) << "line " << line;
    }
    Ref<GDPRStartPopup> waitForCard() {
        // Looked up anew at each check, since the manager may not be registered in the first
        // frames.
        auto popups = [] { return D::i<IPopupManager>(); };
        until([&] { return popups() && popups()->isPopupActive("SettingsPopup/consent"); });
        game->frames(60);
        return popups()->activePopup().as<GDPRStartPopup>();
    }
    std::string requests() {
        std::lock_guard lock(mutex);
        return received;
    }

    std::mutex mutex;
    std::string received, words;
    WebServer server{[this](const WebServer::Request& request) {
        std::lock_guard lock(mutex);
        received += request.line + "\n" + request.headers + "\n" + request.body + "\n\n";
        bool asksForWords = request.line.find("/terms_of_use_popup.json") != std::string::npos;
        // For this one request the word for a cut connection is turned into an empty answer, so
        // the game is left waiting instead of being refused.
        return asksForWords && words == WebServer::cut ? ""
                                                       : WebServer::answer(200, asksForWords ? words : "{}");
    }};
    const std::filesystem::path folder =
        std::filesystem::path(testing::TempDir()) / ("consent-" + std::to_string(getpid()));
    std::unique_ptr<TestGame> game;
};

TEST_F(ConsentCardTest, nothingTellsWhoPlaysBeforeTheButtonIsTouched) {
    words = WebServer::cut; // silence
    // The second run shows that a card left without an answer comes back.
    for (int run = 0; run < 2; run++) {
        start();
        auto card = waitForCard();
        card->onCloseButton();
        DebugConsole::log(std::runtime_error("something to report"));
        game->seconds(3);
        // 30 s of the game in steps of 0.1 s, each with a real millisecond in which the server's
        // thread can take requests.
        for (int i = 0; i < 300; i++) game->frames(1, 0.1), usleep(1000);
        ASSERT_TRUE(card) << "it can't be closed otherwise";
        EXPECT_FALSE(DialogueManager::isConversationActive()) << "the story waits";
        EXPECT_FALSE(ILobbyStory::instance()->isAboutToSpeak());
    }
    std::string before = requests();
    // Without this, the checks below would also pass if no request had reached the server at all.
    EXPECT_NE(before.find("/parameters.json"), before.npos) << "the game does ask for something";
    for (const char* call : {"/mobile/", "/network/", "/events", "/api/", "/deeplink", "Authorization"})
        EXPECT_EQ(before.find(call), before.npos) << before;
    for (auto& id : {DeviceIDHelper::get(), DeviceIDHelper::getAnonymous()})
        EXPECT_EQ(before.find(id), before.npos) << before;

    // The card of the second run is still open. Its button lets through the calls that were absent
    // above, and the story begins.
    D::i<IPopupManager>()->activePopup().as<GDPRStartPopup>()->acceptButtonClick();
    until([&] { return requests().find("POST /mobile/auth") != before.npos; });
    until([&] { return requests().find("POST /api/1/item/") != before.npos; });
    until([] { return DialogueManager::isConversationActive(); });

    // A third run on the same folder finds the consent kept and goes to the story without a card.
    start();
    until([] { return DialogueManager::isConversationActive(); });
    EXPECT_FALSE(D::i<IPopupManager>()->isPopupOpenedOrOpening()) << "it is asked once";
}

TEST_F(ConsentCardTest, theServerMayChangeTheWordsAndAskForATick) {
    // The raw string leaves the escapes to the JSON reader, hence the plain quotes and the real
    // line break expected below. The button's words aren't given, so they stay "Play".
    words =
        R"({"titleText": {"en": "Say \"yes\"", "ru": "Да?"}, "mainText": {"en": "One\nTwo"}, "showCheckBox": true})";
    start();
    auto card = waitForCard();
    EXPECT_EQ(card->titleLabel->text, "Say \"yes\"");
    EXPECT_EQ(card->mainLabel->text, "One\nTwo");
    EXPECT_EQ(card->playButtonActiveLabel->text, "Play");
    EXPECT_FALSE(card->acceptButtonActive->isActive());
    // While the box has no tick, a click changes nothing, even when the method is called directly.
    card->acceptButtonClick();
    EXPECT_FALSE(PlayerConsent().isGiven());
    card->checkBox->setOn(true);
    EXPECT_TRUE(card->acceptButtonActive->isActive());
    card->acceptButtonClick();
    // A new object is asked, so the answer comes from what was kept and not from the card.
    EXPECT_TRUE(PlayerConsent().isGiven());
}

TEST_F(ConsentCardTest, wordsThatAreNoneChangeNothing) {
    // In turn: no JSON, JSON that isn't an object, and an object whose fields have the wrong
    // types. Each time the built-in title stays and no tick is asked for.
    for (const char* text : {"<html>", "[1, 2]", R"({"titleText": "x", "showCheckBox": "no"})"}) {
        words = text;
        start();
        auto card = waitForCard();
        EXPECT_EQ(card->titleLabel->text, "Welcome to Nearly") << text;
        EXPECT_TRUE(card->acceptButtonActive->isActive());
    }
}

}
