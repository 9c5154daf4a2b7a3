// Somebody else logs in on this device while the game runs: nothing goes on with the progress of who was there before.
#include "app/scenes/SceneLoaderManager.h"
#include "core/acts/Act.h"
#include "core/ports/IDarkMode.h"
#include "core/ports/ISocialNetworkService.h"
#include "core/ports/Reminders.h"
#include "core/settings/DeviceIDHelper.h"
#include "core/steplets/PersistentNotScriptletTimer.h"
#include "data/prefs/ServerSidePrefs.h"
#include "data/profile/UserProfileController.h"
#include "dialogue/DialogueLua.h"
#include "engine/device/Prefs.h"
#include "goods/billing/PurchaseJournal.h"
#include "goods/billing/ToyStore.h"
#include "live/experience/ExperienceController.h"
#include "shop/special/SpecialOfferManager.h"
#include "shop/special/SpecialOfferUserData.h"
#include "social/consent/DeleteDataConfirmPopup.h"
#include "social/consent/DeleteProgressConfirmPopup.h"
#include "tests/support/FaultyDisk.h"
#include "tests/support/PlannedReminder.h"
#include "tests/tools/life/OnlineDevices.h"

namespace game {

// Drives a whole game against the server of OnlineDevices and switches accounts in it. The helpers
// wait for what they have set going, so a test can go on with the next step at once.
class AnotherAccountTest : public OnlineDevices {
protected:
    static constexpr const char *timer = "test", *note = "theory";

    // What the modules of the game know of the player, but for the ranks.
    static std::string memory() {
        // The words are added in a fixed order, so two memories can be compared as plain strings,
        // and an empty one means that no trace was found.
        auto profile = UserProfileController::instance()->userProfile();
        std::ostringstream all;
        if (IDarkMode::instance()->isReadyToActivate()) all << "sky ";
        if (PersistentNotScriptletTimer::getTimerByName(timer)->isActive()) all << "timer ";
        for (auto& offer : D::i<SpecialOfferManager>()->getAllSpecialOffers()) {
            if (offer->isActive()) all << offer->name << " ";
            for (auto& product : offer->productNames())
                if (product.left == "barrel") all << "barrel ";
        }
        if (profile->amountProductsBuy()) all << "purchase ";
        if (DialogueLua::getVariable(note) == "circles") all << "circles ";
        if (D::i<ExperienceController>()->nextAvailableLevel()) all << "ranks ";
        return all.str();
    }
    // Leaves a purchase that is begun but not delivered. The store is late just around this one
    // purchase: the mode is static and would otherwise hold for later ones too.
    void buyFromLateStore() { // 300 gold
        Buyer buyer;
        until([] { return Buyer::find("gold_pack_1") != nullptr; });
        ToyStore::mode = ToyStore::Mode::late;
        buyer.buy("gold_pack_1");
        until(Buyer::isAsked);
        game->seconds(0.5);
        Buyer::tap("BuyNow");
        game->seconds(1);
        ToyStore::mode = ToyStore::Mode::sells;
    }
    void logOut() {
        auto network = D::i<ISocialNetworkService>();
        network->logOut();
        // First the network has to say that nobody is logged in; the second after that is for what
        // the game does in answer.
        until([&] { return !network->isLogIn(); });
        game->seconds(1);
    }
    void deleteAll() {
        open<DeleteDataConfirmPopup>("SettingsPopup/deleteDataConfim")->yesButtonClick();
        until([] { return isOpen("SettingsPopup/deleteDataDone"); });
    }
    void beginAnew() {
        auto window = open<DeleteProgressConfirmPopup>("SettingsPopup/deleteProgressConfirm");
        // The word goes into the input before the OK is clicked; deleteAll needs just a yes.
        window->input->setText("delete");
        window->okButtonClick();
        until([] { return isOpen("SettingsPopup/deleteProgressDone"); });
    }
    void waitForIsland(const std::string& button) {
        // The scene alone doesn't tell whose progress is loaded, so the button is compared too:
        // "Play 1" for a newcomer, "Play 61" for somebody who has won 60 levels. Talks are broken
        // off on each try, as one may begin while this waits.
        until([&] {
            breakOffTalk();
            auto scenes = SceneLoaderManager::instance();
            return !scenes->isLoading() && scenes->currentSceneName() == "Lobby" &&
                   LobbyScreen::nextLevel() == button;
        });
        game->seconds(1);
    }
};

TEST_F(AnotherAccountTest, findsNothingOfTheOneBefore) {
    start();
    constexpr int levels = 60;
    Act::of({"won", std::to_string(levels)})->begin();
    // The controller may not be there yet, so it is tested for null before it is asked, and
    // experience is added only after that.
    until([] { return D::i<ExperienceController>() && D::i<ExperienceController>()->isInitialized(); });
    connect("Ann");
    buy("gold_pack_1");
    D::i<ExperienceController>()->addExperience(500);
    // Has to be still running when Ann is back, since her memory is compared as a whole.
    PersistentNotScriptletTimer::getTimerByName(timer)->beginCount(36'000);
    DialogueLua::setVariable(note, "circles");
    Reminders::plan("box", 8 * 3600);
    until([] { return minutesUntilReminder("box"); });
    auto offer = D::i<SpecialOfferManager>()->getSpecialOffer("captains_choice");
    ASSERT_TRUE(offer);
    // memory looks for the name of an active offer and for a barrel among its products, so both
    // are arranged here.
    offer->setProductNames({{"barrel", "gold_pack_3"}});
    offer->userData->markTimerAsStarted();
    IDarkMode::instance()->openDarkMode();
    until([] { return SceneLoaderManager::instance()->currentSceneName() == "fm_darkMode"; });
    game->seconds(3);
    // The full list makes sure that each trace was really laid. Without that, an empty memory for
    // Bob would prove little.
    const std::string ann = memory();
    EXPECT_EQ(ann, "sky timer captains_choice barrel purchase circles ranks ");
    // Ann's things have to be on the server before she leaves, as they are expected back when she
    // logs in again.
    until([] { return PlayedGame::userData()->isAllSent(); });

    logOut();
    connect("Bob");
    waitForIsland("Play 1");
    EXPECT_EQ(memory(), "");
    expectLiveIsland();
    // memory doesn't cover reminders, so this one is asked for by itself.
    EXPECT_FALSE(minutesUntilReminder("box"));
    until([] { return PlayedGame::userData()->isAllSent(); });

    logOut();
    connect("Ann");
    waitForIsland("Play " + std::to_string(levels + 1));
    EXPECT_EQ(memory(), ann);
    expectLiveIsland();
}

// Ann pays, Bob is logged in when the goods arrive, and they have to wait for Ann.
TEST_F(AnotherAccountTest, whatAStoreDeliversLateWaitsForWhoHasPaid) {
    start();
    connect("Ann");
    buyFromLateStore();
    logOut();
    connect("Bob");
    start(); // when the store delivers
    waitForSession();
    game->seconds(3);
    EXPECT_EQ(PlayedGame::goldOfPacks(), 0);
    logOut();
    connect("Ann");
    // The wait ends with the first gold that arrives; the exact 300 then shows that it is one pack
    // and not a part or a double.
    until([] { return PlayedGame::goldOfPacks() > 0; });
    EXPECT_EQ(PlayedGame::goldOfPacks(), 300);
}

// Also when the game is killed before the device has forgotten him.
TEST_F(AnotherAccountTest, whoDeletesLeavesWhatWaitsForSomebodyElse) {
    // Lets one call at a time through the hook below, so that two threads can't both find the copy
    // missing and make it.
    std::mutex turn;
    enum { DeletesAll, IsKilled, BeginsAnew, HadOlderGame };
    for (int how : {DeletesAll, IsKilled, BeginsAnew, HadOlderGame}) {
        SCOPED_TRACE(how);
        // The same server serves all four rounds, so each has players and medals of its own: round
        // 1 has "Ann1", "Bob1" and "1 medals".
        std::string number = std::to_string(how), ann = "Ann" + number, medals = number + " medals";
        start();
        Act::of({"won", "5"})->begin();
        connect(ann);
        buyFromLateStore();
        // While this fault lasts the medals can't reach the server, so Ann leaves with two things
        // waiting on the device: the medals and the purchase.
        server.setFault("error /mobile/user-persistent-prefs");
        D::i<ServerSidePrefs>()->setValueToString("won", medals);
        logOut();
        connect("Bob" + number);
        waitForIsland("Play 1");
        server.setFault("");
        if (how == HadOlderGame) { // which kept no list of what is begun
            Prefs::remove(PurchaseJournal::begunKey);
            start();
            waitForSession();
            game->seconds(3);
        }
        std::string device = DeviceIDHelper::get();
        if (how == IsKilled) {
            FaultyDisk::watch(root / "phone");
            // Runs before each call that changes a file. As soon as the list of what is to be
            // forgotten exists, the folder is copied once, with the forgetting begun but not
            // finished. A start from the copy is like one after a kill at that moment.
            FaultyDisk::beforeCall = [&] {
                std::lock_guard lock(turn);
                if (std::filesystem::exists(root / "phone/forgetting.json") &&
                    !std::filesystem::exists(root / "killed"))
                    PlayedGame::copy(root / "phone", root / "killed");
            };
        }
        how == BeginsAnew ? beginAnew() : deleteAll();
        // The hook refers to turn, which ends with this test.
        FaultyDisk::beforeCall = {};
        end();

        start(how == IsKilled ? "killed" : "phone"); // when the store delivers
        waitForSession();
        game->seconds(3);
        EXPECT_EQ(LobbyScreen::nextLevel(), "Play 1");
        EXPECT_EQ(PlayedGame::goldOfPacks(), 0) << "hers isn't for whoever plays next";
        EXPECT_EQ(server.players().find(medals), std::string::npos);
        // Who begins anew keeps the account and has to log out before Ann can come. After the
        // other ways the device has a new id and the gold of a first start.
        if (how == BeginsAnew) {
            logOut();
        } else {
            EXPECT_EQ(PlayedGame::count("gold"), PlayedGame::firstGold);
            EXPECT_NE(DeviceIDHelper::get(), device);
        }
        connect(ann);
        until([] { return PlayedGame::goldOfPacks() > 0; });
        EXPECT_EQ(PlayedGame::goldOfPacks(), 300);
        // The medals arrive late, but under Ann's name.
        until([&] { return server.players().find(medals) != std::string::npos; });
        end();
        // The next round begins on an empty phone.
        std::filesystem::remove_all(root / "phone");
    }
}

}
