/*
 * Checks the way of models between a store and the game. A driver reads and writes a text, a
 * strategy turns its JSON into models and back, and a provider joins the two and queues the
 * requests; a composite spreads a request over several providers. The fixture supplies two small
 * model types, a driver in memory and a wrapper that tells where in the document each type lives.
 * Answers to loads come through callbacks in later frames, so the tests run the game before they
 * look at them.
 */
#include "core/files/FileUtils.h"
#include "data/entities/ModelFactory.h"
#include "data/json/FileModelProviderStorageDriver.h"
#include "data/json/GEModelJsonModelProviderStrategy.h"
#include "data/json/JsonModelProviderStrategyWrapper.h"
#include "data/providers/CompositeModelProvider.h"
#include "data/spare/AllGEModels_Server_StorageDriver.h"
#include "data/spare/ReadOnlyModelProvider.h"
#include "data/spare/SaveFiltratingModelProvider.h"
#include "data/spare/StringModelProviderStorageDriver.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

// The weight starts at 1 and not 0, so a test can tell a default that was kept from a number that
// was read.
class Rock : public GEModel {
public:
    using GEModel::GEModel;
    int weight = 1;
    std::vector<int> cracks;
    static void describe(Describe<Rock>&);
};
DESCRIBE(Rock) {
    d.base<GEModel>().creates<GEModel, int, std::string>();
    d.field("weight", &Rock::weight).tag(modelField, "weight");
    d.field("cracks", &Rock::cracks).tag(modelField, "cracks");
}
// Has no name field, so its name is lost when it is written.
class Plant : public GEModel {
public:
    using GEModel::GEModel;
    bool hasNameField() const override { return false; }
    static void describe(Describe<Plant>&);
};
DESCRIBE(Plant) { d.base<GEModel>().creates<GEModel, int, std::string>(); }

// Maps of models are keyed by the address of a type, so &rock and &plant serve as keys throughout.
const Type &rock = Type::of<Rock>(), &plant = Type::of<Plant>();

// A text in memory that notes what is done with it.
class TestDriver : public AbstractModelProviderStorageDriver {
public:
    explicit TestDriver(std::string text) : text(std::move(text)) {}
    // Answers within the call, so a delay that a test sees comes from the provider and not from
    // the store.
    void beginLoadData(const ModelFilters&, Action<Value> answer) override {
        reads++;
        answer(text);
    }
    // An attempt counts as a write even if it fails, but a failed one leaves the old text in
    // place.
    void beginSaveData(const Value& data, Action<bool> answer) override {
        writes++;
        if (works) text = data.as<std::string>();
        answer(works);
    }
    std::string text;
    int reads = 0, writes = 0;
    bool works = true;
};

class ModelProvidersTest : public testing::Test {
protected:
    void SetUp() override {
        ComponentProvider::registerComponent<ModelFactoryProvider>(std::make_shared<ModelFactoryProvider>());
        auto strategy = std::make_shared<GEModelJsonModelProviderStrategy>();
        // Both types share one strategy. The path is followed from the root: "beach.rocks" is the
        // array "rocks" in the object "beach".
        wrapper = std::make_shared<JsonModelProviderStrategyWrapper>(
            OrderedMap<const Type*, JsonModelProviderStrategyWrapper::Place>{
                {&rock, {strategy, "beach.rocks"}}, {&plant, {strategy, "beach.plants"}}});
    }
    // Asks for both types and expects exactly one answer. An empty optional means that the load
    // failed, which differs from a map without models.
    std::optional<ModelMap> load(AbstractModelProvider& provider) {
        std::optional<ModelMap> result;
        int answers = 0;
        provider.beginLoadModels({{&rock, {}}, {&plant, {}}}, [&](const std::optional<ModelMap>& models) {
            answers++;
            result = models;
        });
        // The callback writes to locals of this method, so its answer has to come within these
        // frames.
        game.frames(3);
        EXPECT_EQ(answers, 1);
        return result;
    }
    static ModelMap rocks(int count) {
        ModelMap models;
        // With a count of 0 the loop never touches the map, so it holds no entry for the type, not
        // even an empty list.
        for (int i = 0; i < count; i++) models[&rock].push_back(std::make_shared<Rock>(i, "rock"));
        return models;
    }

    TestGame game;
    std::shared_ptr<AbstractModelProviderStrategyWrapper> wrapper;
    // The first rock has its weight as a string; the second lacks an id and a name and has a
    // weight that is no number; there are no plants.
    std::shared_ptr<TestDriver> driver = std::make_shared<TestDriver>(
        R"({"beach": {"rocks": [{"id": 3, "name": "big", "weight": "9", "cracks": [1, 2]}, {"weight": "null"}]}})");
};

TEST_F(ModelProvidersTest, readsADocumentThatLacksAType) {
    auto models = load(*std::make_shared<BaseModelProvider>(driver, wrapper));
    ASSERT_TRUE(models);
    auto rocks = models->getModels<Rock>();
    ASSERT_EQ(rocks.size(), 2u);
    EXPECT_EQ(rocks[0]->toString(), "Rock id:3 name:big status:Actual");
    EXPECT_EQ(rocks[0]->weight, 9);
    EXPECT_EQ(rocks[0]->cracks, (std::vector{1, 2}));
    // "null" in quotes is no number, so the default stays.
    EXPECT_EQ(rocks[1]->weight, 1);
    // A model without a name is given one of 36 characters.
    EXPECT_EQ(rocks[1]->name().size(), 36u);
    // A type that was asked for has an entry even if the document lacks it; at would throw
    // otherwise.
    EXPECT_TRUE(models->at(&plant).empty());
}

TEST_F(ModelProvidersTest, writesWhatItReads) {
    auto provider = std::make_shared<BaseModelProvider>(driver, wrapper);
    ModelMap models = *load(*provider);
    models[&plant] = {std::make_shared<Plant>(1, "fern")};
    provider->beginSaveModels(models, [](bool saved) { EXPECT_TRUE(saved); });
    // No frame runs between the save and this check: with nothing queued, a save is carried out
    // within the call. The name "fern" is missing, and the id is written as a string.
    EXPECT_EQ(JSONNode::parse(driver->text)["beach"]["plants"].toString(), R"([ {"id":"1"} ])");
    EXPECT_EQ(load(*provider)->getModels<Rock>()[0]->cracks, (std::vector{1, 2}));
}

TEST_F(ModelProvidersTest, aStrategyThatThrowsGivesAFailedAnswer) {
    // Throws both ways. The provider has to catch this and answer, or the caller would wait for
    // ever.
    struct Broken : GEModelJsonModelProviderStrategy {
        std::shared_ptr<BaseModel> parseJson(const JSONNode&, const Type&, const Value&) const override {
            throw Error("broken");
        }
        JSONNode convertModelInJson(const BaseModel&) const override { throw Error("broken"); }
    };
    wrapper = std::make_shared<JsonModelProviderStrategyWrapper>(
        OrderedMap<const Type*, JsonModelProviderStrategyWrapper::Place>{
            {&rock, {std::make_shared<Broken>(), "beach.rocks"}}});
    auto provider = std::make_shared<BaseModelProvider>(driver, wrapper);
    EXPECT_FALSE(load(*provider));
    provider->beginSaveModels(rocks(1), [](bool saved) { EXPECT_FALSE(saved); });
    // The conversion fails before the driver is reached, so the stored text is not overwritten.
    EXPECT_EQ(driver->writes, 0);
    driver->text = "no json";
    EXPECT_FALSE(load(*provider));
}

TEST_F(ModelProvidersTest, servesRequestsInOrder) {
    auto provider = std::make_shared<BaseModelProvider>(driver, wrapper);
    std::vector<std::string> answers;
    for (const char* name : {"first", "second"})
        provider->beginLoadModels({{&rock, {}}}, [&, name](const std::optional<ModelMap>& models) {
            EXPECT_TRUE(models);
            // In the first answer the list is empty and one read is done, in the second it holds
            // one name and two reads are done.
            EXPECT_EQ(driver->reads, int(answers.size()) + 1) << "the next read waits for this answer";
            answers.push_back(name);
        });
    provider->beginSaveModels(rocks(1), [&](bool) { answers.push_back("third"); });
    // The save came last, so it waits behind the two loads.
    EXPECT_EQ(driver->writes, 0);
    // The test lets go of the provider while requests are waiting. They must still be answered, in
    // the order they were made.
    provider = nullptr;
    game.frames(4);
    EXPECT_EQ(answers, (std::vector<std::string>{"first", "second", "third"}));
}

TEST_F(ModelProvidersTest, aCompositeAsksEachStore) {
    auto driver2 = std::make_shared<TestDriver>(R"({"beach": {"rocks": [{"id": 4, "name": "small"}]}})");
    auto first = std::make_shared<BaseModelProvider>(driver, wrapper);
    auto second = std::make_shared<BaseModelProvider>(driver2, wrapper);
    auto all = std::make_shared<CompositeModelProvider>(
        CompositeModelProvider::Providers{{&rock, first}, {&plant, first}});
    // While one provider knows the type, its strategy is found. A second one makes the question
    // ambiguous and it throws, while an unknown type gives an empty result.
    EXPECT_TRUE(all->getStrategyForType(rock));
    all->addProvider(second);
    EXPECT_THROW(all->getStrategyForType(rock), Error) << "there are two";
    EXPECT_FALSE(all->getStrategyForType(Type::of<GEModel>()));

    // Two rocks from the first store and one from the second.
    EXPECT_EQ(load(*all)->getModels<Rock>().size(), 3u);
    driver2->text = "no json";
    EXPECT_EQ(load(*all)->getModels<Rock>().size(), 2u) << "a store that can't be read only lacks its models";

    std::vector<bool> saved;
    // One store that fails makes the whole answer false, though the other has already written. The
    // save is not undone there.
    driver2->works = false;
    all->beginSaveModels(rocks(1), [&](bool result) { saved.push_back(result); });
    EXPECT_EQ(driver->writes, 1) << "the others write all the same";
    driver2->works = true;
    all->beginSaveModels(rocks(1), [&](bool result) { saved.push_back(result); });
    // Saving nothing counts as success.
    all->beginSaveModels({}, [&](bool result) { saved.push_back(result); });
    EXPECT_EQ(saved, (std::vector{false, true, true}));

    auto none = std::make_shared<CompositeModelProvider>();
    // Without any provider the answer is an empty map and not a failure.
    EXPECT_TRUE(load(*none));
}

TEST_F(ModelProvidersTest, someProvidersDontSaveEverything) {
    std::vector<bool> saved;
    auto note = [&](bool result) { saved.push_back(result); };
    auto readOnly = std::make_shared<ReadOnlyModelProvider>(driver, wrapper);
    // Having nothing to save succeeds even here; a save or a deletion with a model in it is
    // refused before it reaches the driver.
    readOnly->beginSaveModels(rocks(0), note);
    readOnly->beginSaveModels(rocks(1), note);
    readOnly->beginDeleteModels(rocks(1), note);
    EXPECT_EQ(saved, (std::vector{true, false, false}));
    EXPECT_EQ(driver->writes, 0);

    // The listed types are the ones left out. The save succeeds, and the document is replaced by
    // one without rocks.
    auto filtrating = std::make_shared<SaveFiltratingModelProvider>(driver, wrapper, std::vector{&rock});
    filtrating->beginSaveModels(rocks(1), note);
    EXPECT_TRUE(saved.back());
    EXPECT_EQ(driver->text, "{}");
}

TEST_F(ModelProvidersTest, asksTheServerUntilItAnswers) {
    int failures = 2;
    auto ask = [&](Action<JSONNode> success, Action<> fail) {
        // The count is compared before it is lowered, so 2 gives two failures and the third
        // request succeeds.
        if (failures-- > 0) return fail();
        success(JSONNode::parse(driver->text));
    };
    auto provider = std::make_shared<BaseModelProvider>(
        std::make_shared<AllGEModels_Server_StorageDriver>(ask, true), wrapper);
    std::optional<ModelMap> loaded;
    provider->beginLoadModels({{&rock, {}}}, [&](const std::optional<ModelMap>& models) { loaded = models; });
    // Two repeats are needed: after 1.5 seconds the answer is still out, after 2.5 it is there.
    game.seconds(1.5);
    EXPECT_FALSE(loaded);
    game.seconds(1);
    ASSERT_TRUE(loaded);
    EXPECT_EQ(loaded->getModels<Rock>().size(), 2u);

    // With false the driver doesn't ask again, so a single failure becomes the answer.
    failures = 1;
    EXPECT_FALSE(load(*std::make_shared<BaseModelProvider>(
        std::make_shared<AllGEModels_Server_StorageDriver>(ask, false), wrapper)));
}

// The shipped file and the player's copy, by their versions, which are sums: a later one may be lower.
TEST_F(ModelProvidersTest, anotherShippedFileReplacesTheCopy) {
    // Puts the shipped folder inside the data folder of the test and keeps its path for the
    // changes below.
    auto shipped = Device::facts().shippedFolder = Device::dataFolder() / "shipped";
    auto read = [&](int version, bool failOnAbsense = true) {
        auto file = std::make_shared<FileModelProviderStorageDriver>("gems.txt", version, failOnAbsense);
        // Stays as it is if no answer comes, which tells silence from an empty answer.
        Value text = "no answer";
        file->beginLoadData({}, [&](const Value& data) { text = data; });
        game.frames(4);
        return text;
    };
    EXPECT_FALSE(read(1, false));
    Files::replace(shipped / "gems.txt", "three");
    EXPECT_EQ(read(3), Value("three"));
    Files::replace(shipped / "gems.txt", "four");
    // The shipped file has changed, but the version asked for is still that of the copy, so the
    // copy is used.
    EXPECT_EQ(read(3), Value("three"));
    EXPECT_EQ(read(4), Value("four"));
    Files::replace(shipped / "gems.txt", "two");
    // With anyVersion the existing copy will do, whatever its version.
    EXPECT_EQ(read(FileModelProviderStorageDriver::anyVersion), Value("four"));
    // 2 is lower than 4 and still replaces the copy: versions are compared for being different,
    // not for being newer.
    EXPECT_EQ(read(2), Value("two"));
    EXPECT_EQ(FileUtils::getFileVersion("gems.txt"), 2);

    std::filesystem::remove(shipped / "gems.txt");
    // Version 5 can't be fetched, so both the copy and its recorded version 2 stay.
    EXPECT_EQ(read(5), Value("two")) << "the last good data stays in use";
    EXPECT_EQ(FileUtils::getFileVersion("gems.txt"), 2);
}

}
