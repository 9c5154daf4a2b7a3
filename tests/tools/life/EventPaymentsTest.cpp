// What live events give, with an end of the program at every single call that changes a file: each reward, order and bought pig
// is paid once.
#include "app/scenes/SceneLoaderManager.h"
#include "core/acts/Act.h"
#include "core/json/JSONNode.h"
#include "core/log/DebugModel.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/Player.h"
#include "engine/base/Files.h"
#include "goods/billing/ToyStore.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "live/events/collect/CollectSinglePlayerEvent.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "live/events/piggybank/PiggyBankController.h"
#include "live/events/piggybank/PiggyBankProgressPopup.h"
#include "tests/goods/billing/Shop.h"
#include "tests/support/EventPlay.h"
#include "tests/support/FaultyDisk.h"
#include "tests/tools/life/PlayedGame.h"
#include "tests/tools/life/StoreSteps.h"
#include "ui/popups/PopupManager.h"

namespace game {

namespace {

// What a start after an end at this moment would find.
struct EventBooks {
    // The whole content of ud.json at one moment, parsed once.
    JSONNode progress;

    int count(const std::string& resource) const { return progress["resources"][resource]["count"].asInt(); }
    // Values are stored as text, also numbers and nested JSON, so the caller parses what it gets.
    std::string pref(const std::string& name) const {
        return progress["PersistentPrefsUD"][name]["data"]["v"].value();
    }
};

// A session with a shop, used in two ways: with an event it prepares and activates it, without one
// it takes the folder as it is. Starts from copies need the second way, as activating anew would
// hide what the save remembers.
struct Island : Shop {
    explicit Island(const std::filesystem::path& folder, const char* event = nullptr) : Shop(folder) {
        DebugModel::disableHints = true;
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
    // Runs frames until the save is reported. The flag is local, so the loop may not be left
    // before the callback has come.
    void save() {
        bool isSaved = false;
        Player::data()->whenSaved([&] { isSaved = true; });
        while (!isSaved) frames(1);
    }
};

}

// Plays an event to its end in a process of its own and keeps each different ud.json that was on
// disk before a file call. Then it goes through these saves in order and compares what the event
// remembers as given with what the player has. A reward noted but not paid, or paid but not noted,
// shows as a difference in the very save where it happens. The pig is tested by real starts from
// copied folders instead, because there the store takes part.
class EventPaymentsTest : public testing::Test {
protected:
    // Due as soon as the last rewarded level reaches the mark. Several gifts may share a mark, and
    // those of one resource add up.
    struct Gift {
        int mark;
        const char* resource;
        int amount = 1;
    };
    struct Run {
        const char *event, *time;
        int wonLevels;
        const char* button; // of the window that serves the guests; null: there are none
        std::vector<Gift> gifts;
    };

    ~EventPaymentsTest() override { std::filesystem::remove_all(root); }
    void playToTheEnd(const Run& run);

    const std::filesystem::path root = testing::TempDir() + "events-" + std::to_string(getpid()),
                                folder = root / "player";
};

// From a won level to the last gift: each save has what it remembers, and nothing else.
void EventPaymentsTest::playToTheEnd(const Run& run) {
    EventPlay play(folder, run.time, run.wonLevels);
    auto& game = play.engine;
    auto event = EventPlay::event<SinglePlayerEventWithSubTargets>(run.event);
    // The date may have begun the event already; activating it is only for when it hasn't.
    if (!event->isActive())
        D::i<SinglePlayerEventManager>()->debugActivateEvent(event,
                                                             DateTimeProvider::now() + std::chrono::days(3));
    auto bar = event.as<CollectSinglePlayerEvent>(); // null for one without orders
    play.windows(12);
    ASSERT_TRUE(event->isReallyActivated());
    auto save = [&] {
        bool isSaved = false;
        Player::data()->whenSaved([&] { isSaved = true; });
        while (!isSaved) game.frames(1);
    };
    save();

    // Each ordered thing gets 2000 in the level, and 40 of it go into one portion. That is enough
    // for many orders, and it makes the won level easy to recognize in a save.
    constexpr int brought = 2000, amount = 40;
    std::vector<CollectedElementInfo> stock;
    if (bar) stock = bar->collectedData();
    std::vector<EventBooks> saves;
    std::string last;
    // Calls for other files leave ud.json as it was, so only a changed text becomes an entry.
    auto keep = [&] {
        std::string now = Files::read(folder / "ud.json").value_or("{}");
        if (std::exchange(last, now) != now) saves.push_back({JSONNode::parse(now)});
    };
    // The state before the level has to come first, as all later amounts are counted from it.
    keep();
    FaultyDisk::watch(folder);
    FaultyDisk::beforeCall = keep;

    int firstMark = event->subRewards[0].levelProgress;
    // One below the first mark, so that the won level itself brings the first gift.
    if (!bar) event->setLevelsProgress(firstMark - 1);
    D::i<IGameSceneLoader>()->loadLevel(D::i<IGameSceneLoader>()->nextLevel());
    game.seconds(5);
    // Must come between loading and winning: the things are put in as if collected in this level,
    // and the win takes them over.
    for (auto& element : stock) bar->temporaryCollectedData[element.view] = brought;
    S::di<FMInGameCycleController>()->winToWin();
    game.seconds(3);
    SceneLoaderManager::instance()->loadScene("Lobby");
    auto popups = PopupManager::instance();
    for (int i = 0; i < 400 && event->isActive(); ++i) { // the player does what the windows offer
        Visit::instance()->allow(1);                     // however many there were
        play.listen(0.5);
        // Waits until the first gift is noted as paid, then jumps to the end. The remaining gifts
        // thus fall due together, which a level at a time wouldn't try.
        if (!bar && event->lastRewardedLevel() == firstMark && event->levelsProgress() == firstMark) {
            event->setLevelsProgress(event->maxProgress()); // two gifts at once
            play.visit();
        }
        auto popup = popups->activePopup();
        auto make = popup && run.button ? popup->node()->at(run.button) : nullptr;
        // Orders are made as long as the event isn't finished. After that the window must be
        // closed instead, or the summary would never get its turn.
        if (make && !event->isFinished())
            make->get<Button>()->onClick.raise();
        else if (popup)
            popups->closeActivePopup();
    }
    EXPECT_FALSE(event->isActive()) << "all is done, and the summary was read";
    save();
    keep();
    // The hook refers to locals of this method and could still add to the list. It must be gone
    // before references into the list are taken.
    FaultyDisk::beforeCall = {};

    const EventBooks &first = saves.front(), &end = saves.back();
    // What the event should have given by a save is in paid, worked out anew each time. What came
    // from elsewhere, such as the won level, is in ofLevel and is carried from save to save.
    std::map<std::string, int> paid, ofLevel; // by resource
    int orders = 0;
    for (auto& books : saves) {
        SCOPED_TRACE(&books - &saves[0]);
        JSONNode stored = JSONNode::parse(books.pref(std::string(run.event) + "Progress"));
        int mark = Text::parse<int>(books.pref(std::string(run.event) + "LastRewardedLevel")).value_or(-1);
        paid.clear();
        // At mark 6 of the stall this gives 30 gold, one boostSwapElements and one amuletBomb.
        // Gifts not yet due add 0, so their resources are checked too.
        for (auto& gift : run.gifts) paid[gift.resource] += mark >= gift.mark ? gift.amount : 0;
        int delivered = 0; // things that guests have taken
        for (auto& element : stock) {
            JSONNode one = JSONNode::parse(stored["targets"][element.view].value());
            // Portions already converted still belong to the player and count as 40 each. Having 5
            // before and 1925 + 1 * 40 = 1965 now gives (2000 + 5 - 1965) / 40 = 1 portion taken.
            int rest = one["collected"].asInt() + one["converted"].asInt() * amount;
            if (rest < brought / 2) continue; // the level isn't won yet
            int taken = (brought + element.collected - rest) / amount;
            delivered += taken;
            paid["gold"] += taken * element.price;
        }
        for (auto& [resource, count] : paid) {
            // With 100 gold at first, 20 from the level and a gift of 30, a save with 150 leaves
            // 20. If the gift is noted but not paid, it leaves -10, which is less than before;
            // paid twice, it leaves 50. More is allowed only until the first order or gift, while
            // the level's own gain may still come in.
            int others = books.count(resource) - first.count(resource) - count;
            EXPECT_GE(others, ofLevel[resource]) << resource << " wasn't paid";
            if (delivered || mark > 0) {
                EXPECT_EQ(others, ofLevel[resource]) << resource << " was paid twice";
            }
            ofLevel[resource] = others;
        }
        orders = std::max(orders, delivered);
    }
    // Here paid is that of the last save, so each gift must have become due by the end.
    for (auto& gift : run.gifts) EXPECT_GE(paid[gift.resource], gift.amount);
    EXPECT_EQ(end.pref(std::string(run.event) + "LastRewardedLevel"), Text::toText(event->maxProgress()));
    if (!bar) return;
    EXPECT_GE(orders, 10);
    EXPECT_GE(saves.size(), 15u) << "ten orders and three gifts are a change each";
}

TEST_F(EventPaymentsTest, eachOrderAndGiftOfTheStallIsPaidOnce) {
    End end = runInProcess([&] {
        playToTheEnd(
            {"collect",
             "2027-02-05 12:00", // a Friday
             30,
             "Panel/Make",
             {{3, "gold", 30}, {3, "boostSwapElements"}, {6, "amuletBomb"}, {10, "gold", 60}, {10, "horn"}}});
    });
    EXPECT_EQ(end, End::Normal);
}

TEST_F(EventPaymentsTest, eachOrderAndGiftOfTheJuiceBarIsPaidOnce) {
    End end = runInProcess([&] {
        playToTheEnd(
            {"juiceBar",
             "2027-02-01 12:00",
             45,
             "Panel/Press",
             {{3, "boostHammer"}, {6, "gold", 30}, {6, "horn"}, {10, "gold", 60}, {10, "amuletBomb"}}});
    });
    EXPECT_EQ(end, End::Normal);
}

TEST_F(EventPaymentsTest, eachTasteOfTheCocktailIsPaidOnce) {
    End end = runInProcess([&] {
        // Without guests there is no button to press and no stock to count; only the gifts are
        // compared.
        playToTheEnd({"cocktail",
                      "2027-01-28 12:00",
                      45,
                      nullptr,
                      {{3, "gold", 30}, {6, "horn"}, {10, "gold", 60}, {10, "amuletBomb"}}});
    });
    EXPECT_EQ(end, End::Normal);
}

TEST_F(EventPaymentsTest, whoHasPaidForThePigHasItsGoldOnceAndItIsEmpty) {
    constexpr int inPig = 640;
    // Both are written in the child process and read after it has ended, so they need shared
    // memory.
    auto& before = shared<int>();
    auto& count = shared<int>(); // of the folders as they were before the calls: 0, 1, …
    End end = runInProcess([&] {
        Island game(folder, "piggyBank");
        auto pig = Island::event<PiggyBankController>("piggyBank");
        pig->addProgress(inPig);
        game.save();
        before = PlayerWallet::of("gold")->value();
        pig->openMainPopup();
        game.seconds(2);
        StoreSteps steps(root, folder);
        // Begins only when the full pig is saved, so each copy has either the full pig or the
        // outcome of the purchase.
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
    // Each copy is started as if the program had ended there, and hasPaid tells whether the money
    // was already taken at that moment.
    int paid = StoreSteps::startFromEach(root, count, [&](auto& copy, bool hasPaid) {
        Island game(copy);
        for (int frame = 0; frame < 10; ++frame) game.wait(); // the store delivers
        // Gold and pig must change together: 640 more and an empty pig with payment, nothing more
        // and a full pig without.
        EXPECT_EQ(PlayerWallet::of("gold")->value(), before + hasPaid * inPig);
        EXPECT_EQ(Island::event<PiggyBankController>("piggyBank")->currentProgress(), hasPaid ? 0 : inPig);
    });
    // Together these make sure that both cases occurred: at least two copies with payment and at
    // least one without.
    EXPECT_GE(paid, 2);
    EXPECT_GT(count, paid);
}

}
