// Into which groups the game server has put the player: they choose the levels, products and quests.
#pragma once

#include "core/settings/CustomBuildSettings.h"
#include "data/profile/ProfileJson.h"

namespace game {

struct FocusGroupInfo {
    FocusGroupInfo() : FocusGroupInfo(1) {}
    explicit FocusGroupInfo(int id)
        : levelsFocusGroup(id), productsFocusGroup(id), questsFocusGroup(id), questStarsFocusGroup(id) {}
    static FocusGroupInfo getDefaultFocusGroup(); // of this build

    int levelsFocusGroup, productsFocusGroup, questsFocusGroup, questStarsFocusGroup;
    int levelsAvailable = CustomBuildSettings::instance()->defaultLevelsAvailable; // the last open level
    int adaptivityVersion = 1;
    // The levels with which boosts open, see BoostOpenings.
    std::optional<std::map<std::string, int>> parameters;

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
