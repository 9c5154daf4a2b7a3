// What live events give, with an end of the program at every single call that changes a file: each reward, order and bought pig
// is paid once.
#include "app/scenes/SceneLoaderManager.h"
#include "core/acts/Act.h"
#include "core/json/JSONNode.h"
#include "core/log/DebugModel.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/base/Files.h"
#include "goods/billing/ToyStore.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "live/events/collect/CollectSinglePlayerEvent.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "live/events/piggybank/PiggyBankController.h"
#include "live/events/piggybank/PiggyBankProgressPopup.h"
#include "tests/goods/billing/Shop.h"
#include "tests/live/events/StallPlay.h"
#include "tests/main/life/PlayedGame.h"
#include "tests/main/life/StoreSteps.h"
#include "tests/support/FaultyDisk.h"
#include "ui/popups/PopupManager.h"

namespace game {

namespace {

// What a start after an end at this moment would find.
struct Books {
    // The whole content of ud.json at one moment. The methods read from this copy and not from the
    // running game, so old states can still be compared after play has gone on.
    JSONNode progress;

    int count(const char* resource) const { return progress["resources"][resource]["count"].asInt(); }
    // Gives the bare text of a pref. If that is JSON itself, as with collectProgress below, the
    // caller has to parse it once more.
    std::string pref(const char* name) const {
        return progress["PersistentPrefsUD"][name]["data"]["v"].value();
    }
};

// A shop in which an event can be made to run. Without an event name the constructor leaves the
// events alone, which is what a start from a copied folder needs: the event must come from what
// was saved there.
struct Island : Shop {
    explicit Island(const std::filesystem::path& folder, const char* event = nullptr) : Shop(folder) {
        DebugModel::disableHints = true;
        // The manager appears only some frames after the start, and nothing below works without
        // it.
        for (int i = 0; i < 500 && !D::i<SinglePlayerEventManager>(); ++i) frames(1);
        if (!event) return;
        Act::of({"won", "24"})->begin();
        wait();
        auto events = D::i<SinglePlayerEventManager>();
        events->debugActivateEvent(events->getEventByName(event),
                                   DateTimeProvider::now() + std::chrono::days(3));
        wait();
    }
    template<class T> static Ref<T> event(const char* name) {
        return D::i<SinglePlayerEventManager>()->getEventByName(name).template as<T>();
    }
    // Runs frames until the save has been reported. The callback writes to a local variable, so
    // the method mustn't return before it was called.
    void save() {
        bool isSaved = false;
        D::i<AbstractGEManager>()->getUserDataManager()->whenSaved([&] { isSaved = true; });
        while (!isSaved) frames(1);
    }
};

}

class EventPaymentsTest : public testing::Test {
protected:
    ~EventPaymentsTest() override { std::filesystem::remove_all(root); }

    // The process id keeps runs at the same time apart. The player's folder lies inside the root,
    // which leaves room for copies beside it and lets one removal clear all.
    const std::filesystem::path root = testing::TempDir() + "events-" + std::to_string(getpid()),
                                folder = root / "player";
};

// Plays one level and the windows of the stall in a single run, and notes the books whenever the
// saved progress has changed. Only afterwards is each of these states checked, as if the program
// had ended there.
TEST_F(EventPaymentsTest, eachOrderAndGiftOfTheStallIsPaidOnce) {
    End end = runInProcess([&] {
        StallPlay play(folder, "2027-02-05 12:00"); // a Friday
        auto& game = play.engine;
        auto stall = play.stall();
        ASSERT_TRUE(stall->isReallyActivated());
        play.windows(12);
        auto save = [&] {
            bool isSaved = false;
            D::i<AbstractGEManager>()->getUserDataManager()->whenSaved([&] { isSaved = true; });
            while (!isSaved) game.frames(1);
        };
        save();

        // Of each element 2000 pieces are brought; 40 of them make one souvenir, and that pays 3
        // gold.
        constexpr int brought = 2000, amount = 40, price = 3;
        std::vector<Books> saves;
        std::string last;
        // Compares with the state seen last and keeps only changes, in the order in which they
        // came. A missing file counts as an empty object.
        auto keep = [&] {
            std::string now = Files::read(folder / "ud.json").value_or("{}");
            if (std::exchange(last, now) != now) saves.push_back({JSONNode::parse(now)});
        };
        // The state before the level becomes the first entry, against which all later ones are
        // measured.
        keep();
        FaultyDisk::watch(folder);
        FaultyDisk::beforeCall = keep;

        D::i<IGameSceneLoader>()->loadLevel(D::i<IGameSceneLoader>()->nextLevel());
        game.seconds(5);
        // Puts the pieces straight into the level's own count, so that winning it brings a known
        // number.
        for (auto& element : stall->collectedData()) stall->temporaryCollectedData[element.view] = brought;
        S::di<FMInGameCycleController>()->winToWin();
        game.seconds(3);
        SceneLoaderManager::instance()->loadScene("Lobby");
        auto popups = PopupManager::instance();
        for (int i = 0; i < 400 && stall->isActive(); ++i) { // the player does what the windows offer
            // Presses Make as long as the window has it and the stall isn't finished, and closes
            // other windows. The limit of 400 rounds ends a stall that never closes.
            play.listen(0.5);
            auto popup = popups->activePopup();
            auto make = popup ? popup->node()->at("Panel/Make") : nullptr;
            if (make && !stall->isFinished())
                make->get<Button>()->onClick.raise();
            else if (popup)
                popups->closeActivePopup();
        }
        EXPECT_FALSE(stall->isActive()) << "all ten are done, and the summary was read";
        save();
        keep();
        FaultyDisk::beforeCall = {};

        const Books &first = saves.front(), &end = saves.back();
        // The gold of the gifts at marks 3 and 10.
        constexpr int giftsOfGold = 20 + 60;
        // Gold that came from neither orders nor gifts, carried from one state to the next. It may
        // grow while the level is being paid, but must stand still once something was delivered.
        int ofLevel = 0, orders = 0;
        for (auto& books : saves) {
            SCOPED_TRACE(&books - &saves[0]);
            JSONNode stored = JSONNode::parse(books.pref("collectProgress"));
            int delivered = 0; // souvenirs
            for (auto& element : stall->collectedData()) {
                JSONNode one = JSONNode::parse(stored["targets"][element.view].value());
                // What is left of an element, with converted souvenirs turned back into pieces.
                // For 1200 collected and 10 converted that is 1600, so (2000 - 1600) / 40 = 10
                // were delivered.
                int rest = one["collected"].asInt() + one["converted"].asInt() * amount;
                // No rest means that the pieces haven't arrived in the books yet. Without this
                // condition such a state would count as 50 deliveries.
                if (rest) delivered += (brought - rest) / amount;
            }
            int marks = Text::parse<int>(books.pref("collectLastRewardedLevel")).value_or(-1);
            // The comparisons count as 0 or 1: four deliveries at mark 3 make 12 + 20 = 32 gold.
            int paid = delivered * price + (marks >= 3) * 20 + (marks >= 10) * 60;
            int others = books.count("gold") - first.count("gold") - paid;
            // Less than before means that a delivery or mark is in the books without its gold;
            // more, after a delivery, that gold came without one.
            EXPECT_GE(others, ofLevel) << "something wasn't paid";
            if (delivered) {
                EXPECT_EQ(others, ofLevel) << "something was paid twice";
            }
            ofLevel = others;
            orders = std::max(orders, delivered);
            // The comparison gives 0 or 1, so exactly one piece is expected from the mark on, and
            // none before it.
            EXPECT_EQ(books.count("boostSwapElements") - first.count("boostSwapElements"), marks >= 3);
            EXPECT_EQ(books.count("amuletBomb") - first.count("amuletBomb"), marks >= 6);
            EXPECT_EQ(books.count("horn") - first.count("horn"), marks >= 10);
        }
        EXPECT_GE(orders, 10);
        EXPECT_EQ(end.count("gold"), first.count("gold") + ofLevel + orders * price + giftsOfGold);
        EXPECT_GE(saves.size(), 15u) << "ten orders and three gifts are a change each";
    });
    EXPECT_EQ(end, End::Normal);
}

TEST_F(EventPaymentsTest, whoHasPaidForThePigHasItsGoldOnceAndItIsEmpty) {
    constexpr int inPig = 640;
    // Shared with the child process: it writes both numbers, and they are still needed here after
    // it has ended.
    auto& before = shared<int>();
    auto& count = shared<int>(); // of the folders as they were before the calls: 0, 1, …
    End end = runInProcess([&] {
        Island game(folder, "piggyBank");
        auto pig = Island::event<PiggyBankController>("piggyBank");
        pig->addProgress(inPig);
        // Saved before the steps are watched, so that even the earliest copy has the full pig in
        // it.
        game.save();
        before = PlayerWallet::of("gold")->value();
        pig->openMainPopup();
        game.seconds(2);
        StoreSteps steps(root, folder);
        steps.watch();
        Scenes::find<PiggyBankProgressPopup>()->productController->tryPurchaseProduct();
        game.wait();
        Buyer::tap("BuyNow");
        game.wait();
        game.seconds(10);
        EXPECT_EQ(PlayerWallet::of("gold")->value(), before + inPig);
        game.save();
        count = steps.end();
    });
    ASSERT_EQ(end, End::Normal);
    // Starts the game from each kept folder. Gold and pig have to agree: either the gold is there
    // and the pig is empty, or the gold is missing and all 640 are still in it.
    int paid = StoreSteps::startFromEach(root, count, [&](auto& copy, bool hasPaid) {
        Island game(copy);
        // A purchase that was paid but not yet handed over arrives only after the start, so the
        // books are read later.
        for (int frame = 0; frame < 10; ++frame) game.wait(); // the store delivers
        EXPECT_EQ(PlayerWallet::of("gold")->value(), before + hasPaid * inPig);
        EXPECT_EQ(Island::event<PiggyBankController>("piggyBank")->currentProgress(), hasPaid ? 0 : inPig);
    });
    // At least two folders must come from after the payment and one from before it, or the test
    // would have missed the moment it is about.
    EXPECT_GE(paid, 2);
    EXPECT_GT(count, paid);
}

}
