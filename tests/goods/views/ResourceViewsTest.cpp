/*
 * Builds views for the parts of a product and checks which factory, map or picture each part gets
 * and what its label says. One test uses the widget that ships with the content; the others
 * assemble small maps from factories whose view is a bare label. Selectors choose one map for a
 * whole set of parts, and a composite map puts the single views into named places of one picture.
 * The fixture gathers log messages meanwhile, so a test can check what was reported when no map
 * was found.
 */
#include "data/resources/ResourceModel.h"
#include "data/resources/ResourceUserData.h"
#include "engine/assets/Assets.h"
#include "engine/ui/Image.h"
#include "goods/spare/CompositeResourceView.h"
#include "goods/spare/ResourceViewFactoryMapSelector.h"
#include "goods/views/FlyingRewardDescriptionComponent.h"
#include "tests/support/TestGame.h"

namespace game {

namespace {

constexpr auto value = ResourceUserData::valueFieldName, endless = ResourceUserData::infiniteUntilFieldName;

// With the default field the delta is an amount; with endless it is a time in seconds.
std::shared_ptr<UDModification> part(const char* resource, int64_t amount, const char* field = value) {
    return UDModification::createUDModification<ResourceModel>(resource, field, {.delta = amount});
}
std::shared_ptr<ProductModel> product(UDModifications parts) {
    auto product = std::make_shared<ProductModel>(1, "pack");
    product->setModifications(std::move(parts));
    return product;
}

}

class ResourceViewsTest : public testing::Test {
protected:
    TestGame game{TestGame::withContent()};
    std::vector<std::string> errors;
    // Kept as a member because TearDown has to remove the same action that SetUp added. It
    // captures the fixture and must not outlive it. Messages of every level are gathered, not
    // errors alone.
    Action<std::string, std::string, Log::Level> listener =
        [this](const std::string& text, const std::string&, Log::Level) { errors.push_back(text); };
    Ref<SceneNode> parent = SceneNode::create("Parent");

    void SetUp() override { Log::received.add(listener); }
    void TearDown() override { Log::received.remove(listener); }

    template<class T> static Ref<T> make() { return SceneNode::create("Map")->add<T>(); }
    // View, label and factory share one node, and the view itself serves as the blueprint.
    static Ref<ResourceViewFactory> factory(const char* resource) {
        auto view = SceneNode::create("View")->add<VexelUIResourceView>();
        view->countText = view->node()->add<Label>();
        auto factory = view->node()->add<VexelUIResourceViewFactory>();
        factory->resourceName = resource;
        factory->resourceViewBlueprint = view;
        return factory;
    }
    static Ref<ResourceViewFactoryMap> mapOf(const char* resource) {
        auto map = make<ResourceViewFactoryMap>();
        map->resourceViewFactories = {factory(resource)};
        return map;
    }
    // Gives "none" when the map builds no view, so that a missing factory can be compared like a
    // label.
    std::string shown(const Ref<ResourceViewFactoryMap>& map, const std::shared_ptr<UDModification>& part) {
        auto view = map->buildModificationView(*part, parent);
        return view ? view.as<VexelUIResourceView>()->countText->text : "none";
    }
};

TEST_F(ResourceViewsTest, showEachKindOfRewardWithItsPictureAndAmount) {
    auto gifts = instantiate(Assets::load<SceneNode>("Widgets/Gifts"))->get<ResourceViewFactoryMap>();
    struct Case {
        std::shared_ptr<UDModification> part;
        const char *label, *picture;
    };
    // Thousands are parted by a no-break space, so a plain space in the expected text would not
    // match. Times show their units: 5400 seconds are 1 h 30 min, and 3 * 86400 are 3 d.
    for (auto& [part, label, picture] :
         std::vector<Case>{{part("gold", 1234567), "1\u00a0234\u00a0567", "coin"},
                           {part("gold", 300), "300", "coin"},
                           {part("rum", 3), "3", "star"},
                           {part("life", 3), "3", "heart"},
                           {part("boostCross", 10), "10", "rake"},
                           {part("life", 1800, endless), "30 min", "heart"},
                           {part("horn", 7200, endless), "2 h", "ball_rainbow"},
                           {part("life", 5400, endless), "1 h 30 min", "heart"},
                           {part("boostHammer", 3 * 86400, endless), "3 d", "hammer"},
                           {part("pearls", 5), "5", "gift"}}) {
        auto views = gifts->buildProductRewardView(product({part}));
        ASSERT_EQ(views.size(), 1U) << label;
        auto view = views[0].as<VexelUIResourceView>();
        EXPECT_EQ(view->countText->text, label);
        EXPECT_TRUE(view->node()->isActiveInTree());
        // The horn's picture lies among the blocks, those of the other cases in the ui folder.
        EXPECT_EQ(
            view->icon->get<Image>()->sprite,
            Assets::load<Sprite>(std::string(part->model_name_id == "horn" ? "blocks/" : "ui/") + picture));
        EXPECT_EQ(view->icon->get<FlyingRewardDescriptionComponent>()->destinationName, part->model_name_id);
    }
}

TEST_F(ResourceViewsTest, ofWhatIsUnlimitedCountTheLargestUnitWhereNoFactoryKnowsTimes) {
    auto map = mapOf("life");
    // A unit is used only once the time exceeds one of it: 3600 seconds still count as 60 minutes
    // and 86400 as 24 hours, while 86401 already make 1 day.
    for (auto [seconds, label] :
         {std::pair(60, "60"), {3600, "60"}, {86400, "24"}, {86401, "1"}, {5 * 86400, "5"}})
        EXPECT_EQ(shown(map, part("life", seconds, endless)), label);
    map->infiniteResourceViewFactories = {factory("life")};
    auto until = part("life", 0, endless);
    // An absolute end instead of a delta: 7200 less the applyTime of 3600 leaves 3600 seconds. The
    // factory added above takes it, and the number is no longer turned into a larger unit.
    until->change = {.value = 7200};
    until->applyTime = 3600;
    EXPECT_EQ(shown(map, until), "3600") << "until then";
}

TEST_F(ResourceViewsTest, comeFromTheLastFactoryOfAResource) {
    auto map = mapOf("gold");
    map->resourceViewFactories.push_back(factory("gold"));
    // Only the second factory's blueprint is changed, so the gap in "123 456" tells which of the
    // two built the view.
    map->resourceViewFactories.back().as<VexelUIResourceViewFactory>()->resourceViewBlueprint->spaceFor = 3;
    EXPECT_EQ(shown(map, part("gold", 123456)), "123\u00a0456");
    EXPECT_EQ(shown(map, part("pearls", 1)), "none");
    EXPECT_TRUE(map->hasFactoryFor("gold"));
    EXPECT_FALSE(map->hasFactoryFor("pearls"));
    // An empty name is a caller's mistake and throws, unlike an unknown one, which is answered
    // with false.
    EXPECT_THROW(map->hasFactoryFor(""), std::invalid_argument);
}

TEST_F(ResourceViewsTest, areLeftToTheMapForSoManyThings) {
    auto selector = make<ResourceViewFactoryMapSelector>();
    // The key is the number of parts. Two goods lead to the map for life, which has no factory for
    // gold, so one view comes out. The price is a single part and goes to the gold map, where -30
    // is shown as 30.
    selector->maps = {{1, mapOf("gold")}, {2, mapOf("life")}};
    auto pack = product({part("gold", 1), part("life", 2)});
    pack->inGameCurrencyModifications = {part("gold", -30)};
    auto goods = selector->buildProductRewardView(pack, parent),
         price = selector->buildPriceView(pack, parent);
    ASSERT_EQ(goods.size(), 1U);
    EXPECT_EQ(goods[0].as<ResourceView>()->resourceName, "life");
    ASSERT_EQ(price.size(), 1U);
    EXPECT_EQ(price[0].as<VexelUIResourceView>()->countText->text, "30");
    EXPECT_TRUE(selector->buildModificationView(UDModifications(), parent).empty());
    // The whole list is compared, so this also proves that the calls above logged nothing.
    EXPECT_EQ(errors, std::vector<std::string>{"::Failed to get map for 0 modifications"});
}

TEST_F(ResourceViewsTest, areLeftToTheMapOfTheFirstThingThatHasOne) {
    auto selector = make<ResourceViewFactoryMapSelectorByResource>();
    EXPECT_TRUE(selector->buildProductRewardView(product({part("rum", 1)}), parent).empty());
    EXPECT_EQ(errors, std::vector<std::string>{"::Failed to get map for pack"});
    // In the first round rum has no map, so life decides. In the second, gold has a map of its
    // own, but the selector keeps the one it chose before and again yields just the view for life.
    selector->maps = {{"gold", mapOf("gold")}, {"life", mapOf("life")}};
    for (int i : {0, 1}) { // it stays with its choice
        auto views =
            selector->buildProductRewardView(product({part(i ? "gold" : "rum", 1), part("life", 2)}), parent);
        ASSERT_EQ(views.size(), 1U);
        EXPECT_EQ(views[0].as<ResourceView>()->resourceName, "life");
    }
}

TEST_F(ResourceViewsTest, standTogetherInOnePictureEachAtItsPlace) {
    auto map = make<CompositeResourceViewFactoryMap>();
    map->resourceViewFactories = {factory("gold"), factory("life")};
    map->compositeViewBlueprint = SceneNode::create("Kit")->add<CompositeResourceView>();
    // Places are found by the name of their node. There are places for gold and rum but factories
    // for gold and life, so one thing has no place and one place stays empty.
    for (auto name : {"gold", "rum"})
        map->compositeViewBlueprint->parents.push_back(
            SceneNode::create(name, map->compositeViewBlueprint->node()));
    auto views = map->buildProductRewardView(product({part("gold", 5), part("life", 2)}), parent);
    ASSERT_EQ(views.size(), 1U);
    auto kit = views[0].as<CompositeResourceView>();
    ASSERT_EQ(kit->childViews.size(), 1U) << "lives have no place here";
    EXPECT_EQ(kit->childViews[0]->node()->parent(), kit->getParentFor("gold"));
    EXPECT_TRUE(kit->getParentFor("gold")->isActive());
    // A place that received no view is switched off, so that the picture shows no gap filler.
    EXPECT_FALSE(kit->getParentFor("rum")->isActive());
}

}
