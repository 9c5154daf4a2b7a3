// Into which groups the game server has put the player: they choose the levels, products and quests.
#pragma once

#include "core/settings/CustomBuildSettings.h"
#include "data/profile/ProfileJson.h"

namespace game {

struct FocusGroupInfo {
    // The numbers of the levels with which boosts unlock; -1 when the server doesn't say.
    struct Parameters {
        int boostHammerUnlock = -1, hornUnlock = -1, amuletMovesUnlock = -1, amuletBombUnlock = -1,
            boostCrossUnlock = -1, boostSwapElementsUnlock = -1, boostMixer = -1, boostHalfGridDamager = -1,
            boostMuchosDamagos = -1;

        template<class Visit> void fields(Visit visit) {
            visit("boostHammerUnlock", boostHammerUnlock);
            visit("hornUnlock", hornUnlock);
            visit("amuletMovesUnlock", amuletMovesUnlock);
            visit("amuletBombUnlock", amuletBombUnlock);
            visit("boostCross", boostCrossUnlock);
            visit("boostSwapElements", boostSwapElementsUnlock);
            visit("boostMixer", boostMixer);
            visit("boostHalfGridDamager", boostHalfGridDamager);
            visit("boostMuchosDamagos", boostMuchosDamagos);
        }
        bool operator==(const Parameters&) const = default;
    };

    FocusGroupInfo() : FocusGroupInfo(1) {}
    explicit FocusGroupInfo(int id)
        : levelsFocusGroup(id), productsFocusGroup(id), questsFocusGroup(id), questStarsFocusGroup(id) {}
    static FocusGroupInfo getDefaultFocusGroup(); // of this build

    int levelsFocusGroup, productsFocusGroup, questsFocusGroup, questStarsFocusGroup;
    int levelsAvailable = CustomBuildSettings::instance()->defaultLevelsAvailable; // the last open level
    int adaptivityVersion = 1;
    std::optional<Parameters> parameters;

    template<class Visit> void fields(Visit visit) {
        visit("levelsFocusGroup", levelsFocusGroup);
        visit("productsFocusGroup", productsFocusGroup);
        visit("questsFocusGroup", questsFocusGroup);
        visit("questStarsFocusGroup", questStarsFocusGroup);
        visit("lastLevel", levelsAvailable);
        visit("adaptivityVersion", adaptivityVersion);
        visit("parameters", parameters);
    }

    // As the server writes it: keys with capitals, behind a prefix such as "current". Groups that it leaves out are
    // `selfId`.
    static FocusGroupInfo fromJson(const JSONNode& json, int selfId, const std::string& prefix);

    bool operator==(const FocusGroupInfo& other) const; // the parameters don't matter
};

}
