#include "lobby/panels/RewardRoom.h"

#include "core/steplets/TimeUtils.h"
#include "data/entities/Resources.h"
#include "data/resources/ResourceModel.h"
#include "data/resources/ResourceUserData.h"
#include "lobby/panels/PopupRewardObject.h"

namespace game {

DESCRIBE(RewardRoom) {
    d.base<Scriptlet>();
    d.field("gifts", &RewardRoom::gifts);
    d.field("table", &RewardRoom::table);
    d.field("popupReward", &RewardRoom::popupReward);
    d.call("Give", &RewardRoom::give);
}

UDModifications RewardRoom::all() {
    UDModifications all;
    auto add = [&](const char* name, int amount, const char* field = ResourceUserData::valueFieldName) {
        all.push_back(UDModification::createUDModification<ResourceModel>(name, field, {.delta = amount}));
    };
    constexpr int millions = 1234567, some = 3;
    add(Resources::goldResourceName, millions);
    for (auto name : {"rum", "life", "horn", "amuletMoves", "amuletBomb", "boostHammer", "boostSwapElements",
                      "boostCross", "a thing of tomorrow"})
        add(name, some);
    int unit = 0;
    for (auto name :
         {"life", "horn", "amuletMoves", "amuletBomb", "boostHammer", "boostSwapElements", "boostCross"}) {
        constexpr std::array times{30 * TimeUtils::minuteSeconds, 2 * TimeUtils::hourSeconds,
                                   3 * TimeUtils::daySeconds};
        add(name, times[size_t(unit++) % times.size()], ResourceUserData::infiniteUntilFieldName);
    }
    return all;
}

void RewardRoom::onStart() { gifts->buildModificationView(all(), table); }

void RewardRoom::give(int things) {
    auto all = this->all();
    UDModifications some;
    for (int i = 0; i < things; ++i) some.push_back(all[size_t(next_++) % all.size()]);
    auto product = std::make_shared<ProductModel>();
    product->setModifications(some);
    auto reward = PopupRewardObject::create(popupReward, node(), product);
    reward->show({}, SceneNode::create("Place", node()));
}

}
