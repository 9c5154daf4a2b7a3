/*
 * Flies reward pictures to counters in a simulated game and checks where they are at given
 * moments, when the counter is released and when the flight reports its end. The fixture registers
 * two presets and offers helpers that put counters and pictures into the scene. A flight started
 * through play adds to one shared count when it completes. The checks depend on the sum of the
 * time steps before them, so changing one step shifts the later ones.
 */
#include "goods/views/FlyingRewardAnimation.h"

#include "engine/ui/UiRect.h"
#include "goods/views/FlyingRewardDestinationsContainer.h"
#include "tests/support/TestGame.h"

namespace game {

namespace {

class Purse : public Scriptlet, public virtual IResourceCounter {
public:
    int freezes = 0, landings = 0;
    bool isFrozen = false;

    // The raised count is converted to bool, so it gives true from the first call on.
    void freeze() override { isFrozen = ++freezes; }
    double unfreeze() override {
        // Adds one only if the counter was frozen. Further coins that unfreeze it again change
        // nothing, which is why six coins still make one landing.
        landings += isFrozen;
        isFrozen = false;
        return 0;
    }
    static void describe(Describe<Purse>&);
};
DESCRIBE(Purse) { d.base<Scriptlet>(); }

class FlyingRewardAnimationTest : public testing::Test {
protected:
    TestGame game;
    int completed = 0;

    void SetUp() override {
        FlyingRewardParametersPreset reward, coins;
        reward.presetName = "reward";
        coins.presetName = "coins";
        // An upper limit rather than a fixed number: an amount of 3 flies as 3 coins, and 500
        // flies as 6.
        coins.copies = 6;
        FlyingRewardParametersPresetsContainer::instance()->presets = {reward, coins};
    }
    static Ref<Purse> purse(Vec3 place, const char* name = "gold") {
        auto node = SceneNode::create("Purse");
        // The node stays inactive until its place and destination name are set, so that the
        // destination is complete when it becomes active.
        node->setActive(false);
        node->setPosition(place);
        auto purse = node->add<Purse>();
        node->add<FlyingRewardDestination>()->destinationNames = {name};
        node->setActive(true);
        return purse;
    }
    static Ref<FlyingRewardDescriptionComponent> picture(int amount = 1, const char* preset = "coins") {
        auto node = SceneNode::create("Picture");
        node->add<UiRect>()->setSizeDelta({40, 40});
        auto picture = node->add<FlyingRewardDescriptionComponent>();
        picture->destinationName = "gold";
        picture->presetName = preset;
        picture->amount = amount;
        return picture;
    }
    // The caller may drop the result, as many tests do, and the flight still runs to its end. The
    // callback adds instead of setting a flag, so a second completion shows as 2.
    std::shared_ptr<FlyingRewardAnimation> play(FlyingRewardAnimation::Targets pictures,
                                                FlightPath path = {}) {
        auto flight = FlyingRewardAnimation::create(std::move(pictures));
        flight->animationCompleted.add([this] { ++completed; });
        flight->play(std::move(path));
        return flight;
    }
    static std::vector<Ref<FlyingReward>> inTheAir() { return Scenes::findAll<FlyingReward>(); }
};

TEST_F(FlyingRewardAnimationTest, coinsLeaveOneAfterAnotherAndTheFirstOneThatLandsIsCounted) {
    for (auto [amount, coins] : {std::pair(1, 1), {3, 3}, {500, 6}}) {
        auto purse = this->purse({5, 3, 0});
        completed = 0;
        play({picture(amount)});
        EXPECT_EQ(inTheAir().size(), size_t(coins));
        EXPECT_TRUE(purse->isFrozen);
        game.seconds(0.3);
        std::set<float> places;
        for (auto& coin : inTheAir()) places.insert(coin->node()->position().x);
        // Six coins need just five different places, so two of them may share an x.
        EXPECT_GE(places.size(), size_t(std::min(coins, 5))) << "each has its own place on the way";
        // At 0.85 s in total the first coin is down. The others follow 0.07 s apart, so six coins
        // need 0.35 s more, and completion waits for the last of them.
        game.seconds(0.55);
        EXPECT_EQ(purse->landings, 1);
        EXPECT_EQ(completed, coins == 1);
        game.seconds(0.07 * (coins - 1));
        EXPECT_EQ(completed, 1);
        game.frames(2);
        EXPECT_TRUE(inTheAir().empty());
        // Otherwise this counter would still be in the scene when the next round adds its own
        // under the same name.
        destroyNow(purse->node());
    }
}

TEST_F(FlyingRewardAnimationTest, followsACounterThatMoves) {
    auto purse = this->purse({5, 8, 0});
    auto reward = picture(1, "reward");
    play({reward});
    Vec3 last = reward->node()->position();
    for (; !completed; game.frames(1)) {
        EXPECT_LT((reward->node()->position() - last).length(), 0.5f) << "it doesn't jump";
        last = reward->node()->position();
        // The counter sinks from 8 to 3 in steps of 0.2, about 25 frames, and then rests. The
        // picture has to follow in steps shorter than 0.5 and end at the resting place.
        purse->node()->setPosition({5, std::max(purse->node()->position().y - 0.2f, 3.f), 0});
    }
    EXPECT_LT((last - Vec3(5, 3, 0)).length(), 0.1f);
}

TEST_F(FlyingRewardAnimationTest, goesToTheNewestCounterAndOnToTheNextWhenThatCloses) {
    // Both answer to "gold", and the order of creation decides: the second one is the newest and
    // is the target at first.
    auto old = purse({-5, 3, 0}), newest = purse({5, 3, 0});
    auto reward = picture(1, "reward");
    play({reward});
    game.seconds(0.4);
    EXPECT_GT(reward->node()->position().x, 1);
    // At 0.4 s the picture is well on its way to x = 5. Closing that counter turns it round to -5,
    // and it still lands within 0.95 s of the start.
    newest->node()->setActive(false);
    game.seconds(0.35);
    EXPECT_LT(reward->node()->position().x, -3);
    game.seconds(0.2);
    EXPECT_EQ(old->landings, 1);
    EXPECT_EQ(completed, 1);
}

TEST_F(FlyingRewardAnimationTest, endsAlsoWhenNothingCountsThere) {
    // The first round has no counter from the start, the second loses it in mid-flight. The null
    // among the targets must not keep the flight from completing.
    for (bool isLost : {false, true}) {
        completed = 0;
        auto purse = isLost ? this->purse({5, 3, 0}) : nullptr;
        auto reward = picture(500);
        play({reward, nullptr});
        game.seconds(0.3);
        if (purse) destroyNow(purse->node());
        game.seconds(0.1);
        Vec3 place = reward->node()->position();
        game.seconds(0.3);
        EXPECT_EQ(reward->node()->position(), place) << "it fades where it is";
        game.seconds(1.5);
        EXPECT_EQ(completed, 1);
        // The reference turns false once the picture is destroyed, so this shows that the flight
        // has cleaned up after itself.
        EXPECT_FALSE(reward);
    }
}

TEST_F(FlyingRewardAnimationTest, takesTheWayAndTheTimeThatItIsTold) {
    auto purse = this->purse({5, 0, 0});
    auto other = SceneNode::create("Other");
    other->setPosition({-4, 0, 0});
    const std::vector<Vec3> way{{}, {0, 6, 0}, {2, 6, 0}, {2, 2, 0}};
    struct Case {
        FlightPath path;
        Vec3 end;
        bool isHigh;
    };
    // Four points bend the way, so the picture is above y = 2 at half time, while three points are
    // flown like no points at all. The last of the four points is the end only with
    // useOriginalDestination; without it the counter at x = 5 is.
    for (auto& [path, end, isHigh] :
         std::vector<Case>{{{.flyTime = 1.5}, {5, 0, 0}, false},
                           {{.destination = other, .flyTime = 1.5}, {-4, 0, 0}, false},
                           {{.points = way, .flyTime = 1.5}, {5, 0, 0}, true},
                           {{.points = way, .flyTime = 1.5, .useOriginalDestination = true}, {2, 2, 0}, true},
                           {{.points = {{}, {0, 6, 0}, {2, 6, 0}}, .flyTime = 1.5}, {5, 0, 0}, false}}) {
        auto reward = picture(1, "reward");
        int before = completed;
        play({reward}, path);
        game.seconds(0.75);
        EXPECT_EQ(reward->node()->position().y > 2, isHigh);
        // 0.75 and 0.72 make 1.47 s, just short of the 1.5 s of flight, so the picture still
        // exists and is almost at its end. The next 0.1 s carries it past.
        game.seconds(0.72);
        EXPECT_LT((reward->node()->position() - end).length(), 0.1f);
        game.seconds(0.1);
        EXPECT_EQ(completed, before + 1);
    }
}

TEST_F(FlyingRewardAnimationTest, playsOnceAtATime) {
    purse({5, 3, 0});
    auto flight = play({picture(1, "reward"), picture(1, "there is no such preset")});
    // A call during the flight is ignored: after two seconds there is one completion, not two. The
    // picture with the unknown preset doesn't hold it up either.
    flight->play();
    game.seconds(2);
    EXPECT_EQ(completed, 1);
    flight->play(); // nothing is left to fly
    game.seconds(1);
    EXPECT_EQ(completed, 2);
}

TEST_F(FlyingRewardAnimationTest, whoPaysEarlierLetsTheCountersWait) {
    auto purse = this->purse({5, 3, 0});
    UDModifications goods;
    for (auto name : {"gold", "nobody counts it"}) {
        goods.push_back(std::make_shared<UDModification>());
        goods.back()->model_name_id = name;
    }
    Lock payment = FlyingRewardDestination::container()->freeze(goods);
    // The flight has to start before the payment is released. It then keeps the counter frozen
    // until it lands, whereas the second payment, with nothing in the air, unfreezes it at once.
    play({picture(1, "reward")});
    payment.release();
    EXPECT_TRUE(purse->isFrozen) << "something is on its way";
    game.seconds(1);
    EXPECT_FALSE(purse->isFrozen);
    payment = FlyingRewardDestination::container()->freeze(goods);
    EXPECT_TRUE(purse->isFrozen);
    payment.release();
    EXPECT_FALSE(purse->isFrozen) << "nothing came";
}

}

}
