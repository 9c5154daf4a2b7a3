/*
 * Checks products whose goods are settled when they are read: gold multiplied during an event, the
 * contents of a piggy bank, and behaviours found by a product's name. The first two look up a
 * component that the tests register halfway, to see the goods before and after.
 */
#include "core/registry/ComponentProvider.h"
#include "data/products/ProductModel.h"
#include "data/resources/ResourceModel.h"
#include "models/config/DailyBonusProductModificationsBehaviour.h"
#include "models/config/IMultiplier.h"
#include "models/config/IPiggyBank.h"
#include "models/config/PiggyBankModificationsBehaviour.h"
#include "models/config/ProductModelFactory.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

namespace {

class FiveLives : public ProductModificationsBehaviour {
public:
    // One null entry is enough, as the factory's test only counts the modifications.
    UDModifications modifications() const override { return {nullptr}; }
    static void describe(Describe<FiveLives>&);
};
DESCRIBE(FiveLives) {
    d.base<ProductModificationsBehaviour>().creates<ProductModificationsBehaviour>().tag("products",
                                                                                         "lives_7");
}

}

TEST(DailyBonus, itsGoldIsMultipliedWhileAnEventRuns) {
    struct Twice : IMultiplier {
        int getByName(const std::string& name) const override { return name == "gold" ? 2 : 1; }
    };
    TestGame game;
    DailyBonusProductModificationsBehaviour bonus;
    bonus.setModifications(
        {UDModification::createUDModification<ResourceModel>("gold", "count", {.delta = 10}),
         UDModification::createUDModification<ResourceModel>("life", "count", {.delta = 1})});
    // With no multiplier registered the amount stays as it was set.
    EXPECT_EQ(bonus.applicableModifications()[0]->change.delta, 10);
    ComponentProvider::registerComponent<IMultiplier>(std::make_shared<Twice>());
    // Read twice, as the factor must not be applied to the stored modification: the second time it
    // is 20 again, not 40.
    for (int reads = 0; reads < 2; ++reads) {
        EXPECT_EQ(bonus.applicableModifications()[0]->change.delta, 20);
        EXPECT_EQ(bonus.applicableModifications()[1]->change.delta, 1);
    }
}

TEST(PiggyBank, sellsTheGoldThatIsInIt) {
    struct Safe : IPiggyBank {
        int currentProgress() const override { return 250; }
    };
    TestGame game;
    PiggyBankModificationsBehaviour goods;
    goods.setModifications(
        {UDModification::createUDModification<ResourceModel>("horn", "count", {.delta = 1})});
    // Without a bank nothing is for sale, not even the horn set above.
    EXPECT_FALSE(goods.applicableModificationsAvailable());
    ComponentProvider::registerComponent<IPiggyBank>(std::make_shared<Safe>());
    ASSERT_TRUE(goods.applicableModificationsAvailable());
    auto all = goods.applicableModifications();
    // The bank's 250 gold comes first, before the one horn that was set.
    ASSERT_EQ(all.size(), 2);
    EXPECT_EQ(all[0]->model_name_id, "gold");
    EXPECT_EQ(all[0]->change.delta, 250);
}

TEST(ProductModelFactory, findsBehavioursByName) {
    ProductModelFactory factory;
    // A name fits when it is the end of the behaviour's tag: "es_7" finds "lives_7", while the
    // longer "lives_70" finds nothing.
    for (auto& [name, isSpecial] :
         {std::pair("lives_7", true), {"es_7", true}, {"", false}, {"lives_70", false}}) {
        auto product = factory.createModel(Type::of<ProductModel>(), 1, name);
        EXPECT_EQ(std::static_pointer_cast<ProductModel>(product)->modifications().size(), size_t(isSpecial))
            << name;
    }
}

}
