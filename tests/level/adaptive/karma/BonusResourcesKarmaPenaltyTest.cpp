/*
 * Runs a table of reserves through the penalty and compares the karma that remains. Each case
 * builds new models with their own user data, and gold and hammers carry their bonus resources as
 * attached models.
 */
#include "level/adaptive/karma/BonusResourcesKarmaPenalty.h"
#include "core/steplets/TimeUtils.h"
#include "data/resources/ResourceUserData.h"
#include "tests/support/TestGame.h"

namespace game {

TEST(BonusResourcesKarmaPenalty, reservesCostHelp) {
    TestGame game;
    auto resource = [](const char* name, int amount) {
        auto model = std::make_shared<ResourceModel>(1, name);
        model->defaultMaxValue = 1'000'000;
        // The user data has to exist before the next line can set a count on it.
        GEUserData::create(Type::of<ResourceUserData>(), *model);
        model->resourceUserData()->setIntValue("count", {.value = amount});
        return model;
    };
    // With 900 gold, 449 bonus gold cost nothing, while 450 cost 1 and so do 1799. With 899 gold
    // even 2000 are free.
    struct {
        int gold, bonusGold, bonusHammers, collectableLives;
        bool isBonusLifeInfinite;
        float karma, expected;
    } cases[]{
        {0, 0, 0, 0, false, 4, 4},     {1000, 2000, 0, 0, false, 4, 2}, {899, 2000, 0, 0, false, 4, 4},
        {900, 449, 0, 0, false, 4, 4}, {900, 450, 0, 0, false, 4, 3},   {900, 1799, 0, 0, false, 4, 3},
        {0, 0, 0, 7, false, 4, 3}, // one, however many there are
        {0, 0, 3, 0, false, 10, 2},    {0, 0, 4, 1, false, 10, 0},      {0, 0, 12, 0, false, 10, -2},
        {0, 0, 12, 0, false, 1, -4}, // never more than 5
        {0, 0, 0, 0, true, 6, 0},      {0, 0, 12, 0, true, 6, -2},
    };
    // Taken by reference, because the message computes the case's index from its address in the
    // array.
    for (auto& one : cases) {
        auto gold = resource("gold", one.gold), hammer = resource("boostHammer", 1);
        auto bonusLife = resource("bonusLife", 0);
        gold->setBonusResourcesModels({resource("bonusGold", one.bonusGold)});
        hammer->setBonusResourcesModels({resource("bonusBoostHammer", one.bonusHammers)});
        // The end lies a minute ahead of now, so it has not passed when the penalty is worked out.
        if (one.isBonusLifeInfinite)
            bonusLife->resourceUserData()->setIntValue("infinite_until",
                                                       {.value = TimeUtils::getUnixTimeStamp() + 60});
        EXPECT_EQ(
            BonusResourcesKarmaPenalty::applyPenalty(
                one.karma, {gold, hammer, bonusLife, resource("collectableLife", one.collectableLives)}),
            one.expected)
            << &one - cases;
    }
}

}
