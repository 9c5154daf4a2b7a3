// What people can do at a place of the island, for each of them. The fillers of its node say what.
#pragma once

#include "engine/base/OrderedMap.h"
#include "lobby/characters/IdleContainerFiller.h"

namespace game {

class DynamicIdleContainer : public Scriptlet {
public:
    using Items = std::vector<std::shared_ptr<IdleItem>>;

    void init();
    bool hasFillers() const { return bool(node()->get<IdleContainerFiller>()); }

    const Items& itemsOf(const std::string& characterName) const;
    // One that is in both lists is there afterwards.
    void updateIdleContainer(const Items& idlesToAdd, const Items& idlesToRemove);

    static void describe(Describe<DynamicIdleContainer>&);

private:
    static std::vector<std::string> finders(const IdleItem& item);

    OrderedMap<std::string, Items> groups_;
};

}
