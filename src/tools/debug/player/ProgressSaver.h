// Keeps the present moment of the game under a typed name, and brings back one that was kept.
#pragma once

#include "engine/ui/InputField.h"
#include "tools/debug/BaseDebugComponent.h"

namespace game {

class ProgressSaver : public BaseDebugComponent {
public:
    Ref<Label> label; // the name of the one to be brought back
    Ref<InputField> cpNameInput;

    void saveClick();
    void loadClick();
    // The game ends, and has it at its next start. Throws an Error when there is none of this name.
    static void load(const std::string& name);

    static void describe(Describe<ProgressSaver>&);
};

}
