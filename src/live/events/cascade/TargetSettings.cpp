/*
 * Turns one entry of the parameters into a thing to do, with its kind, what counts for it and the
 * total.
 */
#include "live/events/cascade/TargetSettings.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE_ENUM(CascadeTargetTypes, el, lvl, streak);

TargetSettings::TargetSettings(int stage, const JSONNode& parameter)
    : stage(stage), reward(parameter["p"].value()) {
    // The last key found wins, so "el" beats "lvl" and "lvl" beats "streak". Without any of them
    // the type stays el.
    for (auto [key, kind] : {std::pair("streak", CascadeTargetTypes::streak),
                             {"lvl", CascadeTargetTypes::lvl},
                             {"el", CascadeTargetTypes::el}})
        if (parameter.containsKey(key)) type = kind;
    if (type == CascadeTargetTypes::el) {
        // The views are joined in the order of the entry, so nextStage() takes the same views in
        // another order for a different thing.
        stageTarget = "";
        for (auto& one : parameter["el"].childs())
            for (auto& [view, amount] : one.members()) {
                block.push_back(view);
                count.push_back(amount.asInt());
                *stageTarget += view;
            }
    } else {
        count = {parameter[type == CascadeTargetTypes::lvl ? "lvl" : "streak"].asInt()};
    }
    for (int one : count) totalCount += one;
    if (totalCount <= 0) throw BadValue("nothing has to be done for " + reward);
}

}
