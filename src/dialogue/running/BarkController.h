// Single remarks: one of the first lines of a conversation, in the bubble that the speaker has of their own.
#pragma once

#include "dialogue/lines/IBarkUI.h"
#include "engine/base/Steplet.h"

namespace game {

enum class BarkOrder { Random, Sequential, FirstValid };

// Which of several remarks comes next.
struct BarkHistory {
    BarkOrder order = BarkOrder::Random;
    int index = 0;

    int getNextIndex(int numEntries);
};

class BarkController {
public:
    // Routines that last as long as the remark. The history must live on; without one it is chosen by chance.
    static Steplet bark(std::string conversationTitle, Ref<SceneNode> speaker, Ref<SceneNode> listener,
                        std::shared_ptr<BarkHistory> history = {});
    static Steplet bark(std::shared_ptr<Subtitle> subtitle, Ref<SceneNode> speaker, Ref<SceneNode> listener,
                        bool skipSequence = false);
};

}
