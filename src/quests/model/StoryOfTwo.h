// What the story knows of two progresses that become one: the stars that came and went, and its variables.
#pragma once

#include "data/sync/ProgressKnowledge.h"

namespace game {

class StoryOfTwo : public ProgressKnowledge {
public:
    void tell(ProgressFacts& facts) const override;
    // The variables of the further progress count, but the name and the face are those of the account.
    std::optional<std::string> join(const std::string& pref, const std::string& account,
                                    const std::string& device, bool isDeviceFurther) const override;
    static void describe(Describe<StoryOfTwo>&);
};

}
