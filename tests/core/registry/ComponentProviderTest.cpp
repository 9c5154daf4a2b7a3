/*
 * Checks how services are registered with ComponentProvider and found again through D::i, by their
 * own type or by an interface. Plain objects held by shared_ptr give way to the next registration,
 * while a scene component keeps its place until it is destroyed. Then come the ways to get a
 * component nobody registered: registerInSingleScope makes one, getOrFindComponent searches the
 * scenes, and a Singleton does both.
 */
#include "core/registry/Immortal.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

struct IMusic {
    virtual ~IMusic() = default;
    virtual int volume() const = 0;
};
struct ILoud {
    virtual ~ILoud() = default;
};
struct Music : virtual IMusic, virtual ILoud {
    explicit Music(int volume) : volume_(volume) {}
    int volume() const override { return volume_; }
    int volume_;
};
struct Radio : Scriptlet, virtual IMusic {
    int volume() const override { return 7; }
};

struct ComponentProviderTest : testing::Test {
    TestGame engine;

    // Makes a radio in the scene without registering it, so each test decides how the provider
    // learns of it.
    static Ref<Radio> makeRadio() { return SceneNode::create("radio")->add<Radio>(); }
};

TEST_F(ComponentProviderTest, aPlainServiceIsReplacedByTheNextAndByNull) {
    EXPECT_FALSE(D::i<IMusic>());
    // An absent service can be held and tested like a null pointer; only using it throws.
    EXPECT_THROW(D::i<IMusic>()->volume(), AbsentObject);
    ComponentProvider::registerComponent<IMusic>(std::make_shared<Music>(1));
    ComponentProvider::registerComponent<IMusic>(std::make_shared<Music>(2));
    EXPECT_EQ(D::i<IMusic>()->volume(), 2);
    ComponentProvider::registerComponent<IMusic>(nullptr);
    EXPECT_FALSE(D::i<IMusic>());
}

TEST_F(ComponentProviderTest, aPlainServiceIsFoundByWhatItsRegisteredTypeImplements) {
    EXPECT_FALSE(D::i<IMusic>());
    ComponentProvider::registerComponent<ILoud>(std::make_shared<Music>(1)); // as an ILoud it is no IMusic
    EXPECT_FALSE(D::i<IMusic>());
    // Registered as Music, the object also answers for IMusic, since Music derives from it. What
    // counts is the type given at registration, not the type of the object, which is a Music in
    // the case above too.
    ComponentProvider::registerComponent<Music>(std::make_shared<Music>(2));
    EXPECT_EQ(D::i<IMusic>()->volume(), 2);
    ComponentProvider::registerComponent<Music>(std::make_shared<Music>(3));
    EXPECT_EQ(D::i<IMusic>()->volume(), 3);
    ComponentProvider::registerComponent<IMusic>(nullptr); // hides it
    EXPECT_FALSE(D::i<IMusic>());
}

TEST_F(ComponentProviderTest, theFirstComponentStaysAsLongAsItLives) {
    auto first = makeRadio(), second = makeRadio();
    EXPECT_EQ(ComponentProvider::registerComponent<Radio>(first), first);
    // The second radio is turned down and the caller gets the one in place, so callers should go
    // on with the returned reference, not with the one they passed.
    EXPECT_EQ(ComponentProvider::registerComponent<Radio>(second), first);
    EXPECT_EQ(D::i<Radio>(), first);
    destroyNow(first);
    // The second radio still lives in the scene, but D::i doesn't search there; it has to be
    // registered.
    EXPECT_FALSE(D::i<Radio>());
    EXPECT_EQ(ComponentProvider::registerComponent<Radio>(second), second);
}

TEST_F(ComponentProviderTest, aComponentServesUnderItsInterfaceUntilItIsDestroyed) {
    auto radio = makeRadio();
    ComponentProvider::registerComponent<IMusic>(radio);
    auto music = D::i<IMusic>();
    EXPECT_EQ(music->volume(), 7);
    destroyNow(radio);
    // The reference taken earlier goes empty along with the component, so holders must test it
    // again before use.
    EXPECT_FALSE(music);
    EXPECT_FALSE(D::i<IMusic>());
}

TEST_F(ComponentProviderTest, theProvidersOwnNodeCarriesSingleComponents) {
    EXPECT_FALSE(D::i<Radio>());
    auto radio = ComponentProvider::registerInSingleScope<Radio>();
    EXPECT_EQ(ComponentProvider::registerInSingleScope<Radio>(), radio);
    EXPECT_EQ(D::i<Radio>(), radio);
    EXPECT_EQ(radio->node()->name, "(singleton) Olvex.Core.Singleton.ComponentProvider");
}

TEST_F(ComponentProviderTest, findsTheOnlyComponentOfTheScenes) {
    // None gives an empty reference, two throw, and exactly one is returned. The last also becomes
    // known to D::i, as the end of this test shows.
    EXPECT_FALSE(ComponentProvider::getOrFindComponent<Radio>());
    auto first = makeRadio(), second = makeRadio();
    try {
        ComponentProvider::getOrFindComponent<Radio>();
        FAIL();
    } catch (const Error& error) {
        EXPECT_STREQ(error.what(), "ComponentProvider unable to provide Radio: we have 2 objects");
    }
    destroyNow(first);
    EXPECT_EQ(ComponentProvider::getOrFindComponent<Radio>(), second);
    EXPECT_EQ(D::i<Radio>(), second);
}

struct Counter : Singleton<Counter> {};

TEST_F(ComponentProviderTest, aSingletonIsFoundOrMadeOnce) {
    // An existing Counter is adopted though it was never registered; once it is destroyed, the
    // next call makes a new one on a node of its own.
    auto counter = SceneNode::create("counter")->add<Counter>();
    EXPECT_EQ(Counter::instance(), counter);
    destroyNow(counter);
    auto made = Counter::instance();
    EXPECT_EQ(Counter::instance(), made);
    EXPECT_EQ(made->node()->name, "(singleton) Counter");
}

// Leaving the inner block ends the engine and destroys what is left in it. Last asks for the
// Counter at that moment and must get nothing, since a singleton made so late would outlive the
// cleanup.
TEST(SingletonTest, nothingNewIsMadeWhileTheProgramQuits) {
    struct Last : Scriptlet {
        void onDestroy() override { found() = bool(Counter::instance()); }
        static bool& found() {
            // Starts as true so that the test also fails if onDestroy never runs. It sits in a
            // function because a local struct can't have static data members.
            static bool found = true;
            return found;
        }
    };
    {
        TestEngine engine;
        Counter::instance()->node()->add<Immortal>();
        auto last = SceneNode::create("last");
        last->add<Last>();
        engine.frames(1);
        last->keepAcrossScenes();
    }
    EXPECT_FALSE(Last::found());
}

}
