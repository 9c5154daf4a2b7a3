// Chooses the language of a variant when its first scene starts: the one that was chosen before, or the device's.
#pragma once

#include "core/game.h"
#include "engine/device/Device.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class LocalizationSelector : public Scriptlet {
public:
    static constexpr const char* prefsKey = "chosenLanguage"; // the engine's number of it

    Language defaultLanguage = Language::English; // where the texts lack the chosen one
    bool useSystemLanguage = false;               // always the device's

    static void remember(const std::string& language); // that the player has chosen, such as "Russian"

    void onCreate() override;
    static void describe(Describe<LocalizationSelector>&);
};

}
