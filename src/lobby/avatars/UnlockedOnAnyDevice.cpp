/*
 * Joins two saved texts of the unlocked faces into one that holds the names of both, and leaves
 * other prefs unanswered.
 */
#include "core/json/JSON.h"
#include "data/sync/ProgressKnowledge.h"
#include "lobby/avatars/UserAvatarContainer.h"

namespace game {

namespace {

// A face that was unlocked on any device of the player stays so.
class UnlockedOnAnyDevice : public ProgressKnowledge {
public:
    std::optional<std::string> joinTexts(const std::string& pref, const std::string& later,
                                         const std::string& earlier) const override {
        if (pref != UserAvatarContainer::unlockedAvatarsKey) return {};
        // The later text is the base and keeps its values: later {a} and earlier {a, b} give {a,
        // b}.
        JSONNode all = JSON::objectOf(later);
        for (auto& name : JSON::objectOf(earlier).getKeys())
            if (!all.containsKey(name)) all[name] = "True";
        return all.toString();
    }
    static void describe(Describe<UnlockedOnAnyDevice>&);
};
DESCRIBE(UnlockedOnAnyDevice) { d.base<ProgressKnowledge>().creates<ProgressKnowledge>(); }

}

}
