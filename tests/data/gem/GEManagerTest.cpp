/*
 * Runs a game-entity manager from start to finish: models come from a JSON document, user data
 * follows, and listeners are told the outcome. The fixture registers a model factory and a modules
 * factory before it adds the manager to the component node, then collects each loading state in
 * answers. Tests call load(), which runs four frames because the result arrives over frames and
 * not inside the call. After that they look at models, user data and levels through the manager's
 * getters.
 */
#include "data/gem/BaseLevelManager.h"
#include "data/spare/DynamicProductModificationsBehaviour.h"
#include "tests/data/gem/TestGEManager.h"

#include <gtest/gtest.h>

namespace game {

class GEManagerTest : public testing::Test {
protected:
    void SetUp() override {
        ComponentProvider::registerComponent<ModelFactoryProvider>(std::make_shared<ModelFactoryProvider>());
        ComponentProvider::registerComponent<IGEModulesFactory>(std::make_shared<TestModulesFactory>());
        manager = ComponentProvider::instance()->node()->add<TestGEManager>();
        manager->loadingEventHandler.add(
            [this](const LoadingEventArgs& args) { answers.push_back(args.state); });
    }
    void load() {
        manager->init();
        manager->load();
        game.frames(4);
    }

    TestGame game;
    Ref<TestGEManager> manager;
    std::vector<LoadingState> answers;
};

TEST_F(GEManagerTest, loadsModelsThenUserData) {
    load();
    EXPECT_EQ(answers, (std::vector{LoadingState::complete}));
    EXPECT_EQ(D::i<AbstractGEManager>(), manager);
    EXPECT_TRUE(manager->getModelManager()->getModel<ResourceModel>("life")->resourceUserData());
    EXPECT_TRUE(manager->getLevelManager()->isLoaded());

    // Two calls in a row while no frame runs count as one load, so the answer from before plus one
    // makes 2.
    manager->load();
    manager->load();
    game.frames(4);
    EXPECT_EQ(answers.size(), 2u) << "a load that starts anew answers once";
}

TEST_F(GEManagerTest, aBrokenCatalogueFailsBeforeUserData) {
    // Has to be set before load(), since the manager builds its provider from this text.
    manager->document = "not json";
    load();
    EXPECT_EQ(answers, (std::vector{LoadingState::failed}));
    EXPECT_FALSE(manager->getUserDataManager()->isLoaded());
}

TEST_F(GEManagerTest, lateModelsHaveUserDataWhenTheyAreTold) {
    load();
    // Neither id 12 nor this name is in the test document, so the model is added and replaces
    // nothing.
    auto pearl = std::make_shared<ResourceModel>(12, "pearl");
    std::vector<bool> heard;
    manager->onModelsUpdated.add([&](bool isUpdated) {
        auto found = manager->getModelManager()->getModel<ResourceModel>("pearl");
        // User data must be attached before the event is raised, or a listener that reads it here
        // would find none.
        EXPECT_TRUE(found && found->resourceUserData());
        heard.push_back(isUpdated);
    });
    GEModelMap late;
    late.add(std::vector{pearl});
    manager->addOrUpdateModels(late);
    EXPECT_EQ(heard, (std::vector{true}));
    EXPECT_EQ(answers.size(), 1u) << "it is no load";

    GEModelMap unknown;
    // GEModel itself is not among the manager's types: nothing is taken over, yet listeners are
    // still told, with false.
    unknown.add(std::vector{std::make_shared<GEModel>(1, "any")});
    manager->addOrUpdateModels(unknown);
    EXPECT_EQ(heard, (std::vector{true, false}));
}

TEST_F(GEManagerTest, aDynamicProductGivesWhatFits) {
    load();
    auto life = manager->getModelManager()->getModel<ResourceModel>("life")->resourceUserData();
    DynamicProductModificationsBehaviour product;
    product.setModifications(
        {UDModification::createUDModification<ResourceModel>("life", "count", {.delta = 5})});
    // The gift of 5 is cut to what fits below incremental_max, which is 5 for lives, and not below
    // max, which is 10. With 3 lives 2 are given; with 5 or 7 the result is 0 and never negative.
    struct {
        int count, given;
    } cases[] = {{3, 2}, {5, 0}, {7, 0}};
    for (auto& [count, given] : cases) {
        life->setIntValue("count", {.value = count});
        EXPECT_EQ(product.applicableModifications()[0]->change.delta, given) << count << " lives";
    }
    // No model of this name is loaded here, so there is no limit to apply and the modification
    // comes back unchanged.
    product.setModifications(
        {UDModification::createUDModification<ResourceModel>("pearl", "count", {.delta = 5})});
    EXPECT_EQ(product.applicableModifications(), product.modifications());
}

TEST_F(GEManagerTest, countsTheLevelsOfEachProviderOnce) {
    struct Pack : IAdditionalLevelsProvider {
        int getTotalAmountLevels() const override { return 20; }
    };
    load();
    auto levels = manager->getLevelManager();
    EXPECT_EQ(levels->getAmountAvailableLevels(), 0);
    auto pack = std::make_shared<Pack>();
    levels->registerAdditionalLevelsProvider(pack);
    // The same object again must not count: two distinct packs of 20 make 40, not 60.
    levels->registerAdditionalLevelsProvider(pack);
    levels->registerAdditionalLevelsProvider(std::make_shared<Pack>());
    EXPECT_EQ(levels->getAmountAvailableLevels(), 40);
}

}
