/*
 * Makes focus groups from the build's settings or the server's JSON, and compares them. fromJson
 * walks the same `fields` list that ProfileJson uses for the stored profile, so a field added
 * there is read from both.
 */
#include "data/profile/FocusGroupInfo.h"

#include "core/json/JSONNumbers.h"

namespace game {

FocusGroupInfo FocusGroupInfo::getDefaultFocusGroup() {
    auto build = CustomBuildSettings::instance();
    FocusGroupInfo info;
    info.levelsFocusGroup = build->defaultLevelsFocusGroupId;
    info.questsFocusGroup = build->defaultQuestsFocusGroupId;
    info.questStarsFocusGroup = build->defaultQuestStarsFocusGroupId;
    info.adaptivityVersion = build->defaultAdaptivityVersion;
    return info;
}

// What is no whole number counts as left out, and so does a last level below the first.
FocusGroupInfo FocusGroupInfo::fromJson(const JSONNode& json, int selfId, const std::string& prefix) {
    FocusGroupInfo info(selfId);
    info.fields([&](std::string key, auto& field) {
        // With the prefix "current", "lastLevel" is looked up as "currentLastLevel".
        key[0] = char(std::toupper(key[0]));
        JSONNode member = json[prefix + key];
        if constexpr (std::same_as<decltype(field), int&>) {
            field = JSONNumbers::parse<int>(member).value_or(field);
        } else if (member.isObject()) {
            // Even an empty object sets the map; a member that is no object leaves it unset.
            // Entries without a whole number are dropped one by one.
            field.emplace();
            for (auto& [name, level] : member.members())
                if (auto number = JSONNumbers::parse<int>(level)) (*field)[name] = *number;
        }
    });
    // A last level of 0 or less gives way to the build's default, which a fresh FocusGroupInfo
    // holds.
    if (info.levelsAvailable < 1) info.levelsAvailable = FocusGroupInfo().levelsAvailable;
    return info;
}

bool FocusGroupInfo::operator==(const FocusGroupInfo& other) const {
    auto key = [](const FocusGroupInfo& info) {
        return std::tie(info.levelsFocusGroup, info.productsFocusGroup, info.questsFocusGroup,
                        info.questStarsFocusGroup, info.levelsAvailable, info.adaptivityVersion);
    };
    return key(*this) == key(other);
}

}
