// What the fields, lists and boxes of a tool hold, in the order in which its class describes them. They are the words behind
// its operation: "tool DebugToolNyOfferSegmentChanger OnClick easter2020_2 1 5 5 1".
#pragma once

#include "tools/debug/BaseDebugComponent.h"

namespace game {

class ToolWords {
public:
    static std::vector<std::string> of(BaseDebugComponent& tool);
    static void put(BaseDebugComponent& tool,
                    const std::vector<std::string>& words); // those left over change nothing
    static void makeMissing(BaseDebugComponent& tool);      // for one that stands alone
};

}
