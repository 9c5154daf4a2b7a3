/*
 * Runs the reward popup against real game content and checks where its views land, when it goes
 * away and how often the waiting callback is told. Each test hands a product to setUpProductView,
 * then calls show with onHide, and lets game time pass. The order matters, since show works on the
 * product set before it. The counter hidden is the shared witness: one show should raise it by
 * one, except when the whole game quits.
 */
#include "lobby/panels/PopupRewardObject.h"

#include "data/resources/ResourceModel.h"
#include "data/resources/ResourceUserData.h"
#include "engine/assets/Assets.h"
#include "engine/device/Device.h"
#include "goods/views/FlyingRewardDestinationsContainer.h"
#include "tests/support/TestGame.h"

namespace game {

class PopupRewardObjectTest : public testing::Test {
protected:
    TestGame game{TestGame::withContent()};
    Ref<SceneNode> popup = SceneNode::create("Popup");
    Ref<PopupRewardObject> reward =
        instantiate(Assets::load<SceneNode>("Widgets/PopupReward"), popup)->get<PopupRewardObject>();
    int hidden = 0;
    Action<> onHide = [this] { ++hidden; };

    // Gives one modification per thing, with a growing amount: three things become gold 1, rum 2
    // and rum 3. Rum repeats on purpose of the count, so equal resources still need separate
    // places. Zero things give a product without modifications.
    static std::shared_ptr<ProductModel> product(int things) {
        UDModifications parts;
        for (int i = 0; i < things; ++i)
            parts.push_back(UDModification::createUDModification<ResourceModel>(
                i ? "rum" : "gold", ResourceUserData::valueFieldName, {.delta = i + 1}));
        auto product = std::make_shared<ProductModel>();
        product->setModifications(parts);
        return product;
    }
    std::vector<Ref<VexelUIResourceView>> shown() {
        return reward->node()->allInChildren<VexelUIResourceView>();
    }
};

TEST_F(PopupRewardObjectTest, hasAPlaceForEachThingAndMakesRoomForMany) {
    // The same popup is reused for all sizes, and the last 2 follows 12 to show that a large
    // layout shrinks back.
    for (int things : {1, 2, 3, 4, 5, 6, 7, 12, 2}) {
        reward->setUpProductView(product(things));
        reward->show(onHide);
        game.seconds(0.8);
        std::set<std::pair<float, float>> places;
        for (auto& view : shown()) {
            Vec3 place = view->node()->position() - reward->node()->position();
            // Rounding merges views that share a spot, so the set is smaller than the number of
            // things if two overlap.
            places.insert({std::round(place.x), std::round(place.y)});
            EXPECT_LT(std::abs(place.x), 640);
            EXPECT_LT(std::abs(place.y), 360);
        }
        EXPECT_EQ(places.size(), size_t(things));
        reward->hide(true);
        EXPECT_TRUE(shown().empty());
    }
}

TEST_F(PopupRewardObjectTest, isGoneOnceAllHasLanded) {
    reward->setUpProductView(product(2));
    reward->show(onHide);
    game.seconds(0.5);
    EXPECT_EQ(shown().size(), 2U);
    EXPECT_EQ(hidden, 0);
    game.seconds(4);
    EXPECT_EQ(hidden, 1);
    EXPECT_FALSE(reward);
}

TEST_F(PopupRewardObjectTest, tellsWhoWaitsThoughItIsGoneBeforeAllHasLanded) {
    for (double seconds : {0.3, 0.7, 1.}) {
        // The rounds share onHide, so the count must start afresh.
        hidden = 0;
        auto flying =
            PopupRewardObject::create(Assets::load<SceneNode>("Widgets/PopupReward"), popup, product(2));
        flying->show(onHide);
        game.seconds(seconds);
        EXPECT_EQ(hidden, 0);
        destroy(flying->node());
        game.seconds(4);
        EXPECT_EQ(hidden, 1) << seconds;
    }
}

TEST_F(PopupRewardObjectTest, nobodyHasToGoOnWhenTheGameEnds) {
    reward->setUpProductView(product(2));
    reward->show(onHide);
    game.seconds(0.5);
    Device::quit();
    game.frames(1);
    EXPECT_FALSE(reward);
    EXPECT_EQ(hidden, 0);
}

TEST_F(PopupRewardObjectTest, goesOnWhenThereIsNothingToShow) {
    reward->setUpProductView(product(0));
    reward->show(onHide);
    EXPECT_EQ(hidden, 1);
    reward->setUpProductView(product(2));
    // Without containers even two things have no place, so show calls back at once, as it did for
    // the empty product.
    reward->containers = {};
    reward->setUpProductView(product(2));
    reward->show(onHide);
    EXPECT_EQ(hidden, 2);
}

}
