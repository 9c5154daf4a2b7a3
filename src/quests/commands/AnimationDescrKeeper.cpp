/*
 * Keeps camera moves in a list and finds them by name with a linear search. addDescr() replaces a
 * move of the same name, so adding through it never makes a duplicate.
 */
#include "quests/commands/AnimationDescrKeeper.h"

#include "core/log/DebugConsole.h"

namespace game {

DESCRIBE(AnimationDescrKeeper) {
    d.base<Assetlet>();
    d.field("animDescrs", &AnimationDescrKeeper::animDescrs);
}

const CameraMoveAnimDescr* AnimationDescrKeeper::getDescr(const std::string& name) const {
    auto found = std::ranges::find(animDescrs, name, &CameraMoveAnimDescr::name);
    // The pointer leads into the vector, so it must not be kept across addDescr(), which may move
    // the elements.
    if (found != animDescrs.end()) return &*found;
    DebugConsole::log("Can't find anim descr name " + name, LogType::Error);
    return nullptr;
}

void AnimationDescrKeeper::addDescr(CameraMoveAnimDescr descr) {
    // Replacing keeps the move's place in the list, and with it the order of getNamesList().
    auto found = std::ranges::find(animDescrs, descr.name, &CameraMoveAnimDescr::name);
    if (found == animDescrs.end())
        animDescrs.push_back(std::move(descr));
    else
        *found = std::move(descr);
}

std::vector<std::string> AnimationDescrKeeper::getNamesList() const {
    std::vector<std::string> names;
    for (auto& descr : animDescrs) names.push_back(descr.name);
    return names;
}

}
