/*
 * Checks a model manager and the models it holds: loading and linking, failed and dropped loads,
 * replacing, saving and making models, and the status rules of a single model. The fixture builds
 * a manager over the test types and gathers its loading events in answers. load() gives it a
 * provider over a JSON text and then runs two frames, since the result comes later than the call.
 * TestStore takes the provider's place where a test needs to see what is written, or needs a type
 * that can't be read.
 */
#include "data/gem/GEModule.h"
#include "data/providers/CompositeModelProvider.h"
#include "tests/data/gem/GameData.h"

#include <gtest/gtest.h>

namespace game {

using GEMStatus = GEModel::GEMStatus;

// Holds what was written, and what was deleted.
class TestStore : public AbstractModelProvider {
public:
    std::vector<const Type*> supportedTypes() const override { return testModelTypes; }
    ModelMap saved, deleted;
    // The result given to saving and deleting alike; a test sets it to false to make both fail.
    bool works = true;

protected:
    // Answers inside the call with nothing loaded, which is how a test makes a type unreadable.
    void processLoadRequest(const ModelFilters&, LoadingAnswer answer) override { answer({}); }
    void processSaveRequest(const ModelMap& models, SavingAnswer answer) override {
        // Replaces what an earlier request left, so a test sees the last save only. The answer
        // comes within the call, and no frames are needed after saveModels().
        saved = models;
        answer(works);
    }
    void processDeleteRequest(const ModelMap& models, SavingAnswer answer) override {
        deleted = models;
        answer(works);
    }
};

// What a part of the game brings along.
class Boat : public GEModel {
public:
    static void describe(Describe<Boat>&);
};
DESCRIBE(Boat) { d.base<GEModel>(); }

// Names Boat as a type that a module brings along. It offers no provider, so Boat is read through
// the one that the test sets.
class Harbour : public GEModule {
public:
    Types modelTypes() const override { return {{&Type::of<Boat>(), nullptr}}; }
    std::shared_ptr<AbstractModelProvider> createModelProvider() const override { return nullptr; }
    static void describe(Describe<Harbour>&);
};
DESCRIBE(Harbour) { d.base<GEModule>().creates<GEModule>(); }

class ModelManagerTest : public testing::Test {
protected:
    // Sets a new provider on each call, so a test can load a broken document first and a good one
    // afterwards.
    void load(const char* document = testDocument) {
        manager->setModelProvider(testProvider(std::make_shared<StringModelProviderStorageDriver>(document)));
        manager->load();
        game.frames(2);
    }
    // Keeps the manager's own order, which the tests on replacing depend on.
    std::vector<std::string> names(const Type& type) {
        std::vector<std::string> names;
        for (auto& model : manager->getModels(type)) names.push_back(model->name());
        return names;
    }
    template<class T> GEModels models(std::initializer_list<std::pair<int, const char*>> list) {
        GEModels models;
        for (auto& [id, name] : list) models.push_back(std::make_shared<T>(id, name));
        return models;
    }

    TestGame game;
    std::shared_ptr<BaseGEModelManager> manager = std::make_shared<BaseGEModelManager>(testModelTypes);
    std::vector<LoadingEventArgs> answers;

    void SetUp() override {
        ComponentProvider::registerComponent<ModelFactoryProvider>(std::make_shared<ModelFactoryProvider>());
        manager->loadingEventHandler.add([this](const LoadingEventArgs& args) { answers.push_back(args); });
    }
};

TEST_F(ModelManagerTest, loadsAndLinksAllModels) {
    load();
    ASSERT_EQ(answers.size(), 1u);
    EXPECT_EQ(answers[0].state, LoadingState::complete);
    EXPECT_TRUE(manager->isLoaded());

    auto product = manager->getModel<ProductModel>("lives_5");
    ASSERT_TRUE(product);
    // Lookup by name and by id must lead to the same object, not to equal copies.
    EXPECT_EQ(product, manager->getModel<ProductModel>(7));
    EXPECT_EQ(product->title, "Lives");
    EXPECT_EQ(product->status(), GEMStatus::Actual);
    EXPECT_EQ(product->getProductPrice(PriceType::RealCurrency).value, "0.99 USD");
    // A product without a price gives a price marked as empty, so callers need no null check.
    EXPECT_TRUE(manager->getModel<ProductModel>("nothing")->getProductPrice(PriceType::RealCurrency).empty);
    // Product 7 has two links in the document, but the second names modification 99, which doesn't
    // exist; one is left.
    ASSERT_EQ(product->modifications().size(), 1u);
    // The document says only "resource"; by now that name has been resolved to the model's type.
    EXPECT_EQ(product->modifications()[0]->modelType, &Type::of<ResourceModel>());
    EXPECT_EQ(product->inGameCurrencyModifications.size(), 1u);

    EXPECT_EQ(manager->getModels<ProductPriceModel>().size(), 1u) << "the price of no product is gone";
    EXPECT_EQ(manager->getModels<ProductModificationLinkModel>().size(), 1u);

    // Linking again must not append to the lists that are already filled, or the product would
    // have 2 modifications.
    manager->linkModels();
    EXPECT_EQ(product->modifications().size(), 1u);
}

TEST_F(ModelManagerTest, aBrokenCatalogueFailsOnce) {
    load("not json");
    ASSERT_EQ(answers.size(), 1u);
    EXPECT_EQ(answers[0].state, LoadingState::failed);
    EXPECT_EQ(answers[0].lastErrorMsg, "data loading error");
    EXPECT_FALSE(manager->isLoaded());
    // A failed load must leave the manager able to start another one.
    load();
    EXPECT_TRUE(manager->isLoaded());
}

TEST_F(ModelManagerTest, onlyWhatPartsOfTheGameBringAlongMayBeUnreadable) {
    std::vector<const Type*> types = testModelTypes;
    types.push_back(&Type::of<Boat>());
    // Each type in turn gets a store that gives nothing while the others share the readable
    // document. The load has to fail for each type of the main list and to complete for Boat.
    for (const Type* unreadable : types) {
        CompositeModelProvider::Providers stores;
        auto readable = testProvider(std::make_shared<StringModelProviderStorageDriver>(testDocument));
        for (const Type* type : types) stores[type] = readable;
        stores[unreadable] = std::make_shared<TestStore>();
        // The listener from SetUp stays with the manager that is replaced here, so answers hears
        // nothing and isLoaded() tells the result.
        manager = std::make_shared<BaseGEModelManager>(types);
        manager->setModelProvider(std::make_shared<CompositeModelProvider>(stores));
        manager->load();
        game.frames(2);
        EXPECT_EQ(manager->isLoaded(), unreadable == &Type::of<Boat>()) << unreadable->name();
    }
}

TEST_F(ModelManagerTest, aResetDropsTheAnswerOfARunningLoad) {
    manager->setModelProvider(testProvider(std::make_shared<StringModelProviderStorageDriver>(testDocument)));
    manager->load();
    manager->load();
    // No frame has run yet, so this one answer belongs to the second call, which is refused at
    // once while the first is still running.
    ASSERT_EQ(answers.size(), 1u) << "the second load is refused";
    // The first load is still under way. Its result must be ignored when it arrives, or models
    // would appear after the reset.
    manager->resetGEModels();
    game.frames(2);
    EXPECT_EQ(answers.size(), 1u);
    EXPECT_TRUE(manager->getModels<ProductModel>().empty());
}

TEST_F(ModelManagerTest, newModelsReplaceOldOnesInTheirPlaces) {
    load();
    // Models are matched by id: "silver" has id 2 and takes the second place from "gold", while id
    // 9 is new and goes to the end.
    manager->addOrUpdateModels(Type::of<ResourceModel>(), models<ResourceModel>({{2, "silver"}, {9, "exp"}}),
                               false);
    EXPECT_EQ(names(Type::of<ResourceModel>()),
              (std::vector<std::string>{"life", "silver", "bonusLife", "exp"}));
    EXPECT_FALSE(manager->getModel<ResourceModel>("gold"));

    // With true the list is complete: whatever is not in it goes, so only id 1 remains.
    manager->addOrUpdateModels(Type::of<ResourceModel>(), models<ResourceModel>({{1, "life"}}), true);
    EXPECT_EQ(names(Type::of<ResourceModel>()), (std::vector<std::string>{"life"}));
    EXPECT_FALSE(manager->getModel<ResourceModel>(9));

    // A type that the manager was not built with is an error and is not silently added.
    EXPECT_THROW(manager->addOrUpdateModels(Type::of<GEModel>(), models<GEModel>({{1, "any"}}), false),
                 Error);
}

TEST_F(ModelManagerTest, savesWhatChangedAndDeletesWhatIsGone) {
    load();
    auto store = std::make_shared<TestStore>();
    // Changing the provider keeps the loaded models; only later requests go to the store.
    manager->setModelProvider(store);
    // Here the match is by name. The loaded "gold" has id 2 and the new one id 5, so the old id
    // has to be deleted from the store as well.
    manager->addOrUpdateModelsByName(Type::of<ResourceModel>(),
                                     models<ResourceModel>({{5, "gold"}, {9, "exp"}}));
    std::vector<bool> results, heard;
    manager->onModelsSavingComplete.add([&](bool saved) { heard.push_back(saved); });
    manager->saveModels([&](bool saved) { results.push_back(saved); });

    // "gold" and "exp" are written. "life" and "bonusLife" are unchanged since loading and stay
    // out, and no other type has an entry.
    EXPECT_EQ(store->saved.getModels<ResourceModel>().size(), 2u);
    EXPECT_EQ(store->saved.size(), 1u);
    auto deleted = store->deleted.getModels<ResourceModel>();
    ASSERT_EQ(deleted.size(), 1u);
    EXPECT_EQ(deleted[0]->id, 2) << "the gold with another id";

    store->works = false;
    manager->saveModels([&](bool saved) { results.push_back(saved); });
    EXPECT_EQ(results, (std::vector{true, false}));
    // Both the callback and the event report each save, the failed one included.
    EXPECT_EQ(heard, results);
}

TEST_F(ModelManagerTest, makesModelsThatHaveAConstructor) {
    auto made = manager->createModel(Type::of<ResourceModel>(), -1, "key");
    ASSERT_TRUE(made);
    EXPECT_EQ(manager->getModel<ResourceModel>("key"), made);
    // Id -1 is used a second time, yet both models are kept: it doesn't replace a model as a
    // repeated real id would.
    EXPECT_TRUE(manager->createModel(Type::of<ResourceModel>(), -1, "other"));
    EXPECT_EQ(names(Type::of<ResourceModel>()), (std::vector<std::string>{"key", "other"}));
    // A call that can't make a model gives null and doesn't throw.
    EXPECT_FALSE(manager->createModel(Type::of<ResourceModel>(), -1, "key", "a description"));
}

TEST(GEModel, followsTheRulesOfItsStatus) {
    using enum GEMStatus;
    // A new model starts as Created. Writing Modified leaves it so, without an event, because it
    // has not been stored yet; Removed turns it into Hidden instead. Once Actual, it takes
    // Modified and Removed as written. Writing the status it already has raises no event, so
    // Actual twice gives 1.
    struct {
        std::vector<GEMStatus> written;
        GEMStatus result;
        int events;
    } cases[] = {
        {{Modified}, Created, 0},          {{Modified, Removed}, Hidden, 1}, {{Actual, Removed}, Removed, 2},
        {{Actual, Modified}, Modified, 2}, {{Actual, Actual}, Actual, 1},
    };
    for (auto& c : cases) {
        GEModel model(5, "five");
        int events = 0;
        model.statusChangedEvent.add([&] { events++; });
        for (GEMStatus status : c.written) model.setStatus(status);
        EXPECT_EQ(model.status(), c.result);
        EXPECT_EQ(events, c.events);
    }
    GEModel model(5, "five");
    model.setStatus(Actual);
    // Setting the name it already has is no change and must not mark the model for saving.
    model.setName("five");
    EXPECT_EQ(model.status(), Actual);
    EXPECT_EQ(model.toString(), "GEModel id:5 name:five status:Actual");
    model.setName("six");
    EXPECT_EQ(model.status(), Modified);
    EXPECT_FALSE(model.equals(GEModel(5, "five")));
    // Same id and name, but another class: that is enough to be unequal.
    EXPECT_FALSE(GEModel(5, "five").equals(ResourceModel(5, "five")));
}

}
