/*
 * Checks the order in which the event bus processes and delivers events, and how it copes with
 * changes and failures meanwhile. Observers and processors write into one log, so comparing that
 * log checks who was told and when. Events without a waiting processor arrive within notify;
 * otherwise the tests have to run frames. Typed events, senders that can be waited for and
 * handlers kept by event name are tried on the same bus.
 */
#include "core/eventbus/GameEventManager.h"

#include "core/eventbus/OptionalField.h"
#include "core/spare/GameEventSender.h"
#include "core/spare/ObserverEventHandler.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace game {

struct Score {
    static constexpr const char* eventName = "score";
    int points = 0;
    std::optional<std::string> player = {};
    std::vector<std::string> reasons = {};
    static void describe(Describe<Score>&);
};
DESCRIBE(Score) {
    d.field("points", &Score::points);
    // An empty player adds no argument to the event, and an event without "Player" can still be
    // read as a Score.
    optionalField(d, "Player", &Score::player);
    // A list is spread over numbered arguments: {"cake", "tea"} becomes reason=cake and
    // reason1=tea.
    d.field("reason", &Score::reasons);
}

using Args = std::shared_ptr<GameEventsArgs>;
using Names = std::vector<std::string>;

// Writes down what it is told, and may do something then.
struct Observer : IGameEventObserver {
    Observer(std::string name, Names& log) : name(std::move(name)), log(log) {}
    void onNext(const std::string& eventId, const Args&) override {
        log.push_back(name + " " + eventId);
        // Runs after the entry is logged, so whatever it raises or throws can't hide that this
        // observer was told.
        if (then) then(eventId);
    }
    std::string name;
    Names& log;
    std::function<void(const std::string&)> then;
};

struct Processor : IGameEventProcessor {
    Steplet processEvent(const std::string& eventId, Args args) override {
        log.push_back("process " + eventId);
        if (args) args->setArg("user", "Ann");
        // Holds the event back for `frames` frames. With 0 it is let through at once; a negative
        // number skips the loop too and ends in the error below.
        for (int i = 0; i < frames; i++) co_yield nullptr;
        if (frames < 0) throw Error("a faulty processor");
    }
    Processor(Names& log, int frames) : log(log), frames(frames) {}
    Names& log;
    int frames;
};

struct GameEventManagerTest : testing::Test {
    TestEngine engine;
    Names log;
    Ref<GameEventManager> bus = SceneNode::create("bus")->add<GameEventManager>();
    // The observers keep references to the log, so it must be declared before them.
    Observer all{"all", log}, first{"first", log}, second{"second", log};

    void SetUp() override {
        bus->subscribe(&first, "win");
        bus->subscribe(&second, "win");
        // Subscribed last, yet told first: the expected logs have "all" ahead of the observers of
        // the single event.
        bus->subscribe(&all, "*");
    }
};

TEST_F(GameEventManagerTest, deliversOneEventAfterTheOther) {
    first.then = [&](auto& event) {
        // Raised in the middle of a delivery, "lose" has to wait until second has heard of "win"
        // as well.
        if (event == "win") bus->notify("lose");
    };
    bus->subscribe(&first, "win"); // once is enough
    bus->notify("win");
    EXPECT_EQ(log, (Names{"all win", "first win", "second win", "all lose"}));
}

TEST_F(GameEventManagerTest, observersMayChangeTheSubscriptionsWhileTheyAreTold) {
    Observer late("late", log);
    first.then = [&](auto&) {
        // Changes count at once for those not yet told: second, though next in turn, hears
        // nothing. A newcomer has to wait for the next event, so late is told of the second "win"
        // but not of the first.
        bus->unsubscribe(&first, "win");
        bus->unsubscribe(&second, "win");
        bus->subscribe(&late, "win");
    };
    bus->notify("win");
    bus->notify("win");
    EXPECT_EQ(log, (Names{"all win", "first win", "all win", "late win"}));
}

TEST_F(GameEventManagerTest, waitsForProcessorsAndSkipsTheSender) {
    bus->registerEventProcessor(std::make_shared<Processor>(log, 1));
    // The arguments name first as the sender, which is why it is missing from the log although it
    // is subscribed to "win".
    auto args = std::make_shared<GameEventsArgs>(&first);
    bus->notify("win", args, true);
    bus->notify("lose");
    EXPECT_EQ(log, (Names{"process win"}));
    // One frame ends the wait of the processor: "win" is delivered, and "lose", queued behind it,
    // starts being processed in the same frame. It needs another frame to be delivered.
    engine.frames(1);
    EXPECT_EQ(log, (Names{"process win", "all win", "second win", "process lose"}));
    EXPECT_TRUE(args->sended());
    // The processor wrote into the very arguments that the caller still holds.
    EXPECT_EQ(args->getArg("user").as<std::string>(), "Ann");
    engine.frames(1);
    EXPECT_EQ(log.back(), "all lose");
}

TEST_F(GameEventManagerTest, typedEventsAreTheSameOnesAsThoseByText) {
    struct Texts : IGameEventObserver {
        void onNext(const std::string&, const Args& args) override {
            for (auto& [name, value] : args->args()) heard += name + "=" + value.to<std::string>() + " ";
        }
        std::string heard;
    } texts;
    std::vector<Score> scores;
    Action<Score> handler = [&](const Score& score) { scores.push_back(score); };
    bus->subscribe(&texts, "score");
    bus->subscribe<Score>(handler);
    bus->notify(Score{3, {}, {"cake", "tea"}});
    EXPECT_EQ(texts.heard, "points=3 reason=cake reason1=tea ");
    bus->unsubscribe(&texts, "score");
    // The other way round: texts are turned into the fields of a Score, "7" into the number 7.
    bus->notify("score",
                std::make_shared<GameEventsArgs>(
                    nullptr, GameEventsArgs::Args{{"points", "7"}, {"Player", "Ann"}, {"reason", "luck"}}));
    bus->notify("score"); // is refused: there are no points
    bus->unsubscribe<Score>(handler);
    bus->notify(Score{9});
    ASSERT_EQ(scores.size(), 2u);
    EXPECT_EQ(scores[0].reasons, (Names{"cake", "tea"}));
    EXPECT_FALSE(scores[0].player);
    EXPECT_EQ(scores[1].points, 7);
    EXPECT_EQ(scores[1].player, "Ann");
}

TEST_F(GameEventManagerTest, goesOnAfterFailures) {
    // With -1 the processor logs and then throws; the event is delivered all the same, and an
    // observer that throws doesn't keep the next one from being told.
    bus->registerEventProcessor(std::make_shared<Processor>(log, -1));
    first.then = [](auto&) { throw Error("a faulty observer"); };
    bus->notify("win");
    bus->notify("lose");
    EXPECT_EQ(log, (Names{"process win", "all win", "first win", "second win", "process lose", "all lose"}));
}

TEST_F(GameEventManagerTest, knowsNamesThatSomeoneSubscribedTo) {
    // Only the observer of "*" hears this, which doesn't make the name known. "win" stays known
    // even after its last observers have left.
    bus->notify("lose");
    EXPECT_FALSE(bus->getEventByName("lose"));
    bus->unsubscribe(&first, "win");
    bus->unsubscribe(&second, "win");
    EXPECT_TRUE(bus->getEventByName("win"));
}

// The bus is taken by value because the routine lives on between frames; the log is a reference
// and has to outlive it.
static Steplet raiseAndWait(Ref<GameEventManager> bus, Names& log) {
    GameEventSender sender(bus);
    auto args = std::make_shared<GameEventsArgs>();
    for (auto* event : {"lose", "win"}) {
        co_yield sender.send(event, args);
        log.push_back(std::string("sent ") + event);
        // The sender is used for both events and is made ready again before the next send.
        sender.reset();
    }
}

TEST_F(GameEventManagerTest, aRoutineWaitsUntilItsEventWasDelivered) {
    bus->registerEventProcessor(std::make_shared<Processor>(log, 1));
    bus->startSteplet(raiseAndWait(bus, log));
    engine.frames(4);
    EXPECT_EQ(log, (Names{"process lose", "all lose", "sent lose", "process win", "all win", "first win",
                          "second win", "sent win"}));
}

TEST_F(GameEventManagerTest, handlersCanBeKeptByTheNameOfTheirEvent) {
    auto handlers = std::make_shared<ObserverEventHandler>();
    for (auto* event : {"lose", "win"})
        handlers->addEventHandler(event, *bus,
                                  [this, event] { log.push_back(std::string("handle ") + event); });
    bus->notify("lose");
    handlers->deleteAllEventHandlers("lose");
    bus->notify("lose");
    EXPECT_EQ(log, (Names{"all lose", "handle lose", "all lose"}));
    // Letting go of the last owner also ends the handler of "win", so no "handle win" follows
    // "second win".
    handlers.reset();
    bus->notify("win");
    EXPECT_EQ(log.back(), "second win");
}

}
