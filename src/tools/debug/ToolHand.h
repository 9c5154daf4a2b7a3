// Does the acts of the panel's tools, one after the other, as the command line does its own. Each writes itself into the log
// as it begins; what can't be done, or not within ten seconds, is told as a notice.
//
//   ToolHand::doActs("add gold 500");
#pragma once

#include "core/acts/ActScript.h"
#include "core/game.h"
#include "tools/debug/BaseDebugComponent.h"

namespace game {

class ToolHand : public Scriptlet {
public:
    static void doActs(const std::string& text);
    // The log only: a tool does it in a way of its own. That may be one of the operations that it describes.
    static void tell(const std::string& text);
    static void tell(BaseDebugComponent& tool, const std::string& operation);
    static bool isBusy();
    static std::string quoted(const std::string& word) { return Act::quoted(word); }

    void onFrame() override;
    static void describe(Describe<ToolHand>&);

private:
    static constexpr double patience = 10; // seconds

    std::deque<ActScript> scripts_;
    double freeSince_ = 0; // when nothing stood in the way of the first one
};

}
