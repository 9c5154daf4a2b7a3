/*
 * Keeps, for each character's name, the idle items that this character can find at a place. init()
 * creates the groups and then lets the node's fillers add their items through
 * updateIdleContainer().
 */
#include "lobby/characters/DynamicIdleContainer.h"

namespace game {

DESCRIBE(DynamicIdleContainer) { d.base<Scriptlet>(); }

void DynamicIdleContainer::init() {
    auto fillers = node()->getAll<IdleContainerFiller>();
    for (auto& filler : fillers)
        for (auto& item : filler->idleItems())
            for (auto& name : finders(*item)) groups_[name];
    for (auto& filler : fillers) filler->init(*this);
}

const DynamicIdleContainer::Items& DynamicIdleContainer::itemsOf(const std::string& characterName) const {
    // Static because a reference is returned: unknown names share this one empty list.
    static const Items none;
    auto group = groups_.find(characterName);
    return group == groups_.end() ? none : group->second;
}

std::vector<std::string> DynamicIdleContainer::finders(const IdleItem& item) {
    std::vector<std::string> names{item.mainCharacterName};
    // Here the item is listed under the additional names too. Adding and removing both go by these
    // names, so they must not change while the item is listed.
    if (item.startCondition == IdleItem::StartCondition::SomeoneIsFree)
        names.insert(names.end(), item.additionalCharacterNames.begin(), item.additionalCharacterNames.end());
    return names;
}

void DynamicIdleContainer::updateIdleContainer(const Items& idlesToAdd, const Items& idlesToRemove) {
    for (auto& item : idlesToRemove)
        for (auto& name : finders(*item)) std::erase(groups_[name], item);
    // Items are compared by pointer: the same object isn't added twice, but an equal copy would
    // be.
    for (auto& item : idlesToAdd)
        for (auto& name : finders(*item))
            if (Items& group = groups_[name]; std::ranges::find(group, item) == group.end())
                group.push_back(item);
}

}
