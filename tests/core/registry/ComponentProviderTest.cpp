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

    static Ref<Radio> makeRadio() { return SceneNode::create("radio")->add<Radio>(); }
};

TEST_F(ComponentProviderTest, aPlainServiceIsReplacedByTheNextAndByNull) {
    EXPECT_FALSE(D::I<IMusic>());
    EXPECT_THROW(D::I<IMusic>()->volume(), AbsentObject);
    ComponentProvider::RegisterComponent<IMusic>(std::make_shared<Music>(1));
    ComponentProvider::RegisterComponent<IMusic>(std::make_shared<Music>(2));
    EXPECT_EQ(D::I<IMusic>()->volume(), 2);
    ComponentProvider::RegisterComponent<IMusic>(nullptr);
    EXPECT_FALSE(D::I<IMusic>());
}

TEST_F(ComponentProviderTest, aPlainServiceIsFoundByWhatItsRegisteredTypeImplements) {
    EXPECT_FALSE(D::I<IMusic>());
    ComponentProvider::RegisterComponent<ILoud>(std::make_shared<Music>(1)); // as an ILoud it is no IMusic
    EXPECT_FALSE(D::I<IMusic>());
    ComponentProvider::RegisterComponent<Music>(std::make_shared<Music>(2));
    EXPECT_EQ(D::I<IMusic>()->volume(), 2);
    ComponentProvider::RegisterComponent<Music>(std::make_shared<Music>(3));
    EXPECT_EQ(D::I<IMusic>()->volume(), 3);
    ComponentProvider::RegisterComponent<IMusic>(nullptr); // hides it
    EXPECT_FALSE(D::I<IMusic>());
}

TEST_F(ComponentProviderTest, theFirstComponentStaysAsLongAsItLives) {
    auto first = makeRadio(), second = makeRadio();
    EXPECT_EQ(ComponentProvider::RegisterComponent<Radio>(first), first);
    EXPECT_EQ(ComponentProvider::RegisterComponent<Radio>(second), first);
    EXPECT_EQ(D::I<Radio>(), first);
    destroyNow(first);
    EXPECT_FALSE(D::I<Radio>());
    EXPECT_EQ(ComponentProvider::RegisterComponent<Radio>(second), second);
}

TEST_F(ComponentProviderTest, aComponentServesUnderItsInterfaceUntilItIsDestroyed) {
    auto radio = makeRadio();
    ComponentProvider::RegisterComponent<IMusic>(radio);
    auto music = D::I<IMusic>();
    EXPECT_EQ(music->volume(), 7);
    destroyNow(radio);
    EXPECT_FALSE(music);
    EXPECT_FALSE(D::I<IMusic>());
}

TEST_F(ComponentProviderTest, theProvidersOwnNodeCarriesSingleComponents) {
    EXPECT_FALSE(D::I<Radio>());
    auto radio = ComponentProvider::RegisterInSingleScope<Radio>();
    EXPECT_EQ(ComponentProvider::RegisterInSingleScope<Radio>(), radio);
    EXPECT_EQ(D::I<Radio>(), radio);
    EXPECT_EQ(radio->node()->name, "(singleton) Olvex.Core.Singleton.ComponentProvider");
}

TEST_F(ComponentProviderTest, findsTheOnlyComponentOfTheScenes) {
    EXPECT_FALSE(ComponentProvider::GetOrFindComponent<Radio>());
    auto first = makeRadio(), second = makeRadio();
    try {
        ComponentProvider::GetOrFindComponent<Radio>();
        FAIL();
    } catch (const Error& error) {
        EXPECT_STREQ(error.what(), "ComponentProvider unable to provide Radio: we have 2 objects");
    }
    destroyNow(first);
    EXPECT_EQ(ComponentProvider::GetOrFindComponent<Radio>(), second);
    EXPECT_EQ(D::I<Radio>(), second);
}

struct Counter : Singleton<Counter> {};

TEST_F(ComponentProviderTest, aSingletonIsFoundOrMadeOnce) {
    auto counter = SceneNode::create("counter")->add<Counter>();
    EXPECT_EQ(Counter::Instance(), counter);
    destroyNow(counter);
    auto made = Counter::Instance();
    EXPECT_EQ(Counter::Instance(), made);
    EXPECT_EQ(made->node()->name, "(singleton) Counter");
}

TEST(SingletonTest, nothingNewIsMadeWhileTheProgramQuits) {
    struct Last : Scriptlet {
        void onDestroy() override { found() = bool(Counter::Instance()); }
        static bool& found() {
            static bool found = true;
            return found;
        }
    };
    {
        TestEngine engine;
        Counter::Instance()->node()->add<Immortal>();
        auto last = SceneNode::create("last");
        last->add<Last>();
        engine.frames(1);
        last->keepAcrossScenes();
    }
    EXPECT_FALSE(Last::found());
}

}
