// Deleted is deleted: the game as it ships on devices of one player, with scripts/server.py.
#include "core/i18n/Localization.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IServerApiManager.h"
#include "core/settings/DeviceIDHelper.h"
#include "core/settings/GameSettings.h"
#include "dialogue/DialogueLua.h"
#include "engine/base/Files.h"
#include "engine/device/Prefs.h"
#include "engine/scene/Time.h"
#include "goods/billing/PurchaseJournal.h"
#include "live/events/battlepass/BattlePassEvent.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "lobby/panels/BigPlayButton.h"
#include "net/UserInteractionServerApi.h"
#include "net/reports/EMailHelper.h"
#include "social/consent/DeleteDataConfirmPopup.h"
#include "social/consent/DeleteProgressConfirmPopup.h"
#include "social/consent/DeleteProgressDone.h"
#include "telemetry/PlayerConsent.h"
#include "tests/support/FaultyDisk.h"
#include "tests/tools/life/OnlineDevices.h"
#include "ui/popups/QuestionPopup.h"

namespace game {

// Plays whole sessions against a local server, presses the windows that delete a player's data or
// progress, and then looks at what is left on disk, on the server and in the next start. The
// helpers only press and answer; each test waits with until() for the window that tells the
// outcome, since the server's reply comes later. Devices are folders below root, chosen by the
// name given to start(), so a test can go from one device to another and back. Server faults and
// copies of a folder taken in the midst of a deletion cover the ways it can be interrupted.
class DeletionTest : public OnlineDevices {
protected:
    // These paths are how isOpen() tells the outcomes apart: two windows for success, one for a
    // call that brought no answer.
    static constexpr const char *dataDone = "SettingsPopup/deleteDataDone",
                                *progressDone = "SettingsPopup/deleteProgressDone",
                                *noInternet = "SyncPopups/NoInternetPopup/fm_NoInternetPopup";

    // Returns before anything is decided. The caller waits for dataDone or, when a fault is set,
    // for noInternet.
    void deleteData() { open<DeleteDataConfirmPopup>("SettingsPopup/deleteDataConfim")->yesButtonClick(); }
    // The word has to be in the language of the game, "delete" or "Удалить", as the button becomes
    // active only by it. That is checked before the click, so a wrong word shows up here and not
    // as a wait for a window that doesn't come.
    void beginAnew(const char* word) {
        auto window = open<DeleteProgressConfirmPopup>("SettingsPopup/deleteProgressConfirm");
        window->input->setText(word);
        EXPECT_TRUE(window->btnActivated->isActive());
        window->okButtonClick();
    }
    void answer(const std::string& word) { // to the question about another device
        // The question comes at its own time, perhaps behind a talk or another window, so each
        // round clears the way. Nothing is closed while a window is still opening, because that
        // could be the question itself.
        until([] {
            breakOffTalk();
            if (!isOpen("QuestionPopup") && !D::i<IPopupManager>()->isPopupOpening())
                PopupManager::instance()->closeActivePopup(); // that came by itself
            return isOpen("QuestionPopup");
        });
        game->seconds(0.5);
        auto buttons = D::i<IPopupManager>()->activePopup()->node()->allInChildren<Button>();
        // The button is found by its exact label, so the word must be in the game's language. If
        // there is none, the assertion leaves only this helper, and the test goes on.
        auto button = std::ranges::find_if(
            buttons, [&](auto& one) { return one->node()->at("Text")->template get<Label>()->text == word; });
        ASSERT_NE(button, buttons.end());
        (*button)->onClick.raise();
        game->seconds(1);
    }

    // The two fare differently: deleting the data removes the snapshot but not the strokes, while
    // beginning anew leaves both. Both paths lie in the folder "phone", so they say nothing about
    // other devices.
    static constexpr const char *snapshot = "phone/saves/first/ud.json", *strokes = "phone/strokes/60.level";
    void leaveFilesOfTools() const {
        for (auto* file : {snapshot, strokes}) Files::replace(root / file, "{}");
    }
    bool isThere(const char* file) const { return std::filesystem::exists(root / file); }

    // The files that name one of these, below the folders of player and server.
    std::string filesWith(const std::string& mark) const {
        // A mark counts in the path as well as in the content, and a file that can't be read
        // counts as empty. The result is a list of relative paths, so a failed comparison with ""
        // names the places at once.
        std::string found;
        for (auto& entry : std::filesystem::recursive_directory_iterator(root))
            if (entry.is_regular_file() &&
                (entry.path().string().find(mark) != std::string::npos ||
                 Files::read(entry.path()).value_or("").find(mark) != std::string::npos))
                found += entry.path().lexically_relative(root).string() + " ";
        return found;
    }
};

// First every mark is brought into the game by a different way, then the same search is made three
// times: at the last window, after the end and after the next start.
TEST_F(DeletionTest, nothingOfThePlayerIsLeftInAnyFile) {
    start();
    PlayerConsent().give();
    // Each text must be rare, as filesWith() takes any occurrence for a find. More marks are added
    // below, once the session and the device have their ids.
    std::map<std::string, std::string> marks{{"name", "Zwirbelmoos"},
                                             {"word", "kelp-whistle-93"},
                                             {"story name", "Quackenbusch"},
                                             {"mail", "my aunt Rotraud"}};
    // Without a value there is no answer yet, an empty text means that the name was accepted, and
    // anything else is the reason why not.
    std::optional<std::string> refusal;
    until([] { return BottlePost::current() != nullptr; });
    BottlePost::current()->connect(marks["name"], marks["word"],
                                   [&](const std::string& text) { refusal = text; });
    until([&] { return refusal.has_value(); });
    EXPECT_EQ(*refusal, "");
    waitForSession();
    DialogueLua::setVariable("Name", marks["story name"]);
    DialogueLua::setVariable("Synced", false);
    EMailHelper::sendEMail("help@game.example", "Question", marks["mail"]);
    DebugConsole::log(std::runtime_error("it broke for " + marks["story name"]));
    buy("gold_pack_1");
    std::string copy;
    serverApi<UserInteractionServerApi>()->getUserGDPRInfoFromServer(
        {[&](const JSONNode& document) { copy = document["url"].value(); }, {}});
    until([&] { return !copy.empty(); });
    auto network = BottlePost::current()->session();
    ASSERT_TRUE(network);
    marks["account"] = network->userId;
    marks["token"] = network->token;
    marks["device"] = DeviceIDHelper::get();
    marks["reported device"] = DeviceIDHelper::getAnonymous();
    marks["purchase"] = PurchaseJournal::entryPrefix + marks["reported device"].substr(0, 8);
    // The purchase must have reached the server before the deletion, or its absence there
    // afterwards would prove nothing.
    until([&] { return server.players().find(marks["purchase"]) != std::string::npos; });
    // The counter-check: before the deletion each mark must be found, or the later searches would
    // succeed for nothing. For "name" both sides are false; for "word" both are true, because the
    // password may not be in any file even now.
    for (auto& [what, mark] : marks) EXPECT_EQ(filesWith(mark).empty(), what == "word") << what;
    leaveFilesOfTools();

    deleteData();
    until([] { return isOpen(dataDone); });
    EXPECT_FALSE(BottlePost::current()->session()) << "its kit has a memory of its own";
    game->seconds(1);
    // The program may be ended at this window without a press of its button, so everything must be
    // gone already.
    for (auto& [what, mark] : marks)
        EXPECT_EQ(filesWith(mark), "") << what << " while the last window is open";
    // Closing must not lead back into the game, whose player no longer exists. Only the button
    // goes on, and it ends the program.
    D::i<IPopupManager>()->activePopup()->onCloseButton();
    game->seconds(1);
    EXPECT_TRUE(isOpen(dataDone)) << "there is only one way";
    D::i<IPopupManager>()->activePopup().as<DeleteProgressDone>()->okButtonClick();
    game->frames(1);
    EXPECT_TRUE(Engine::isQuitting());
    end();
    for (auto& [what, mark] : marks) EXPECT_EQ(filesWith(mark), "") << what << " after the end";

    // The same folder now has to give a new player: first level, first gold and another device id.
    // This start also talks to the server, so anything that came back from there would be found by
    // the last search.
    start();
    waitForSession();
    game->seconds(2);
    EXPECT_EQ(LobbyScreen::nextLevel(), "Play 1");
    EXPECT_EQ(PlayedGame::count("gold"), PlayedGame::firstGold);
    EXPECT_NE(DeviceIDHelper::get(), marks["device"]);
    for (auto& [what, mark] : marks) EXPECT_EQ(filesWith(mark), "") << what << " after the next start";
    EXPECT_FALSE(isThere(snapshot));
    EXPECT_TRUE(isThere(strokes)) << "no player has made them";
}

TEST_F(DeletionTest, whoBeginsAnewKeepsWhatWasBoughtAndTheSettings) {
    start();
    waitForSession();
    std::string device = DeviceIDHelper::get();
    Localization::setLanguage("Russian");
    D::i<GameSettings>()->setMusic(false);
    buy("gold_pack_1");
    int bought = PlayedGame::goldOfPacks();
    until([] { return D::i<SinglePlayerEventManager>(); });
    auto events = D::i<SinglePlayerEventManager>();
    auto voyage = events->getEventByName("battlePass").as<BattlePassEvent>();
    ASSERT_TRUE(events->debugActivateEvent(voyage, DateTimeProvider::now() + std::chrono::days(5)));
    until([&] { return voyage->isReallyActivated(); });
    buy(voyage->goldenTicketProductName.c_str());
    until([&] { return voyage->isGoldStatus(); });
    // The ticket is used up by this voyage, hence 0. Beginning anew takes the voyage away but not
    // what was paid for, so after it the count must be 1.
    EXPECT_EQ(PlayedGame::count(BattlePassEvent::ticketResource), 0);
    // Gold that was won, not bought. It must be missing from the sum after the new beginning,
    // which is firstGold + bought.
    PlayedGame::winLevel(1000);
    until([] { return PlayedGame::userData()->isAllSent(); });
    end();
    start("tablet"); // the same account would do; here it is another player
    start();
    waitForSession();
    leaveFilesOfTools();
    beginAnew("Удалить "); // as a phone writes it
    until([] { return isOpen(progressDone); });
    end();

    // The second start shows that purchases are given back once and not at each start: gold given
    // twice would make firstGold + 2 * bought.
    for (int i = 0; i < 2; i++) {
        start();
        waitForSession();
        until([] { return PlayedGame::userData()->isAllSent(); });
        game->seconds(1);
        EXPECT_EQ(LobbyScreen::nextLevel(), "Играть 1");
        EXPECT_EQ(PlayedGame::count("gold"), PlayedGame::firstGold + bought);
        EXPECT_EQ(PlayedGame::goldOfPacks(), bought) << "the journal stays";
        EXPECT_EQ(PlayedGame::count(BattlePassEvent::ticketResource), 1) << "for the next voyage";
        EXPECT_FALSE(D::i<GameSettings>()->music());
        EXPECT_EQ(DeviceIDHelper::get(), device);
        EXPECT_TRUE(PlayedGame::missingSales().empty());
        EXPECT_TRUE(isThere(snapshot) && isThere(strokes));
    }
}

TEST_F(DeletionTest, withoutAnAnswerEverythingIsAsBeforeUnlessTheServerHasDoneIt) {
    start();
    waitForSession();
    PlayedGame::winLevel(777);
    until([] { return PlayedGame::userData()->isAllSent(); });
    // Both ways of deleting, each with an error at its own call. Afterwards the game must go on as
    // before.
    for (auto [remove, call] : {std::pair(true, "/mobile/gdpr/delete"), {false, "/mobile/me"}}) {
        server.setFault(std::string("error ") + call);
        remove ? deleteData() : beginAnew("delete");
        until([] { return isOpen(noInternet); });
        while (D::i<IPopupManager>()->isPopupOpenedOrOpening()) {
            PopupManager::instance()->closeActivePopup();
            game->seconds(1);
        }
        // A level won now must still reach the server, so the failed deletion hasn't stopped the
        // sending.
        PlayedGame::winLevel(1);
        until([] { return PlayedGame::userData()->isAllSent() && !PlayedGame::userData()->isSending(); });
    }
    // Only the word is compared, as the number depends on the levels won so far.
    EXPECT_EQ(LobbyScreen::nextLevel().substr(0, 4), "Play");
    // The device sees the same noInternet window as with an error. The difference comes later:
    // dataDone appears without a second press, and the server has no players left.
    server.setFault("lost /mobile/gdpr/delete");
    deleteData();
    until([] { return isOpen(noInternet); });
    server.setFault("");
    // Closes just these two windows. Going on until none is open, as above, could close dataDone
    // before it is seen.
    while (isOpen(noInternet) || isOpen("SettingsPopup/deleteDataConfim")) {
        PopupManager::instance()->closeActivePopup();
        game->seconds(1);
    }
    until([] { return isOpen(dataDone); });
    EXPECT_EQ(server.players(), "");
}

TEST_F(DeletionTest, aSilentServerHoldsTheScreenForTenSeconds) {
    start();
    waitForSession();
    server.setFault("silence");
    PlayedGame::winLevel(777);
    game->seconds(1); // it is on its way
    deleteData();
    // Measured from the press, while the sending of the won level is still unanswered. That
    // earlier wait must not add to the ten seconds; 9 to 11 are accepted.
    double begun = Time::real();
    until([] { return isOpen(noInternet); });
    EXPECT_NEAR(Time::real() - begun, 10, 1);
}

TEST_F(DeletionTest, otherDevicesAskAndSendNothingUntilThen) {
    start("phone");
    PlayedGame::winLevel(777);
    connect("Ilka");
    start("tablet");
    connect("Ilka");
    // At least this much, not exactly, because connecting brings a gift of its own.
    until([] { return PlayedGame::count("gold") >= PlayedGame::firstGold + 777; });

    start("phone");
    waitForSession();
    beginAnew("delete");
    until([] { return isOpen(progressDone); });
    start("phone");
    waitForSession();
    until([] { return PlayedGame::userData()->isAllSent(); });
    int bought = 0;
    // Held across the answer to see whether the old events are gone once the tablet has taken over
    // the new beginning.
    Ref<SinglePlayerEventManager> oldEvents;
    // The tablet is started anew for each answer: "Not now" puts the question off until the next
    // start, and "Yes" takes over what the phone did.
    for (bool agrees : {false, true}) {
        start("tablet");
        oldEvents = D::i<SinglePlayerEventManager>();
        answer(agrees ? "Yes" : "Not now");
        game->seconds(2);
        if (agrees) break;
        // An amount used nowhere else, so that it can be searched for in what the server has. It
        // may not arrive there while the question is open.
        PlayedGame::winLevel(555);
        buy("gold_pack_1");
        bought = PlayedGame::goldOfPacks();
        game->seconds(5);
        EXPECT_EQ(server.players().find(R"("field_delta": "555")"), std::string::npos);
    }
    waitForSession();
    constexpr int giftForConnecting = 50; // which comes anew, too
    EXPECT_GT(bought, 0);
    // Neither the 777 nor the 555 won gold is in the sum. What was bought on the tablet between
    // the two answers is, although its progress was given up.
    until([&] { return PlayedGame::count("gold") == PlayedGame::firstGold + giftForConnecting + bought; });
    EXPECT_EQ(PlayedGame::goldOfPacks(), bought);
    EXPECT_TRUE(PlayedGame::missingSales().empty());
    until([] { return LobbyScreen::nextLevel() == "Play 1"; });
    expectLiveIsland();
    EXPECT_FALSE(oldEvents) << "they belong to what was left behind";

    // The same from the phone once more, now with all data. The tablet's "Yes" then ends at
    // dataDone as well, and nobody is left on the server.
    start("phone");
    waitForSession();
    deleteData();
    until([] { return isOpen(dataDone); });
    start("tablet");
    answer("Yes");
    until([] { return isOpen(dataDone); });
    end();
    EXPECT_EQ(filesWith("coral"), "");
    EXPECT_EQ(server.players(), "");
}

// Each folder as it was before a call that changed a file of it.
TEST_F(DeletionTest, whateverCallIsTheLastTheNextStartFinishesIt) {
    start();
    waitForSession();
    PlayedGame::winLevel(777);
    until([] { return PlayedGame::userData()->isAllSent(); });
    std::vector<std::filesystem::path> kept;
    // File calls can come from several threads, and both the list and the number in the folder's
    // name depend on its size.
    std::mutex turn;
    FaultyDisk::watch(root / "phone");
    FaultyDisk::beforeCall = [&] {
        std::lock_guard lock(turn);
        // Before this file exists the deletion hasn't begun, and such a folder would rightly start
        // with the old progress.
        if (!std::filesystem::exists(root / "phone/deletion")) return;
        // The copies phone0, phone1 and so on lie beside the watched folder, not in it, so making
        // them doesn't call this again.
        kept.push_back(root / ("phone" + std::to_string(kept.size())));
        PlayedGame::copy(root / "phone", kept.back());
    };
    deleteData();
    until([] { return isOpen(dataDone); });
    // Taken away before the end, so that the calls of the closing session add no more copies.
    FaultyDisk::beforeCall = {};
    end();
    ASSERT_GT(kept.size(), 3u);
    // Tries about six folders spread over the whole deletion. With 20 copies the step is 3, which
    // gives 0, 3, … 18; with 4 copies 4 / 6 is 0, so the step becomes 1 and all are tried.
    for (size_t i = 0; i < kept.size(); i += std::max<size_t>(1, kept.size() / 6)) {
        SCOPED_TRACE(kept[i]);
        start(kept[i].filename().c_str());
        // Either the window tells that it is done, or a new player is there already. The old one
        // had 777 gold more and fits neither.
        until([] { return isOpen(dataDone) || PlayedGame::count("gold") == PlayedGame::firstGold; });
    }
}

}
