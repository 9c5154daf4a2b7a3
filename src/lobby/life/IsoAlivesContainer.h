// The people of the island, who are made once and outlive the scenes: they come into each lobby and leave it with its end.
// What they do there when nobody needs them is remembered meanwhile, so that no remark comes again after every level.
#pragma once

#include "lobby/characters/IdleItem.h"
#include "lobby/objects/IsoAlive.h"

namespace game {

class IsoAlivesContainer : public Scriptlet {
public:
    const std::vector<Ref<IsoAlive>>& alives(); // the children of its node

    // The same one as long as the program runs: it knows how long it rests.
    std::shared_ptr<IdleItem> idle(const std::string& idleName, const std::string& place);

    void onCreate() override;
    static void describe(Describe<IsoAlivesContainer>&);

private:
    void enter();
    void leave();
    void leaveOutStrangers(std::vector<Ref<SceneNode>>& people); // in levels, too
    void addNeededBundles(std::vector<std::string>& names);      // of those who are on the island

    std::vector<Ref<IsoAlive>> alives_;
    std::map<std::pair<std::string, std::string>, std::shared_ptr<IdleItem>> idles_;
};

}
