// Lists what is heard, with how often.
#pragma once

#include "engine/ui/Label.h"
#include "tools/debug/BaseDebugComponent.h"

namespace game {

class DebugToolCurrentSounds : public BaseDebugComponent {
public:
    Ref<Label> soundsText;

    static std::string convertSoundsDictionaryToString(); // "tap = 2, theme = 1, "

    void onLateFrame() override;
    static void describe(Describe<DebugToolCurrentSounds>&);
};

}
