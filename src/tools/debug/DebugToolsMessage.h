// A text of a tool, over everything, until it is closed.
#pragma once

#include "engine/base/Action.h"
#include "engine/ui/Label.h"
#include "tools/debug/BaseDebugComponent.h"

namespace game {

class DebugToolsMessage : public BaseDebugComponent {
public:
    Ref<Label> messageText;

    void show(const std::string& text, Action<> closed);
    void close();
    static void describe(Describe<DebugToolsMessage>&);

private:
    Action<> closeCallback_;
};

}
