#include "data/profile/FocusGroupInfo.h"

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

FocusGroupInfo FocusGroupInfo::fromJson(const JSONNode& json, int selfId, const std::string& prefix) {
    FocusGroupInfo info(selfId);
    info.fields([&](std::string key, auto& field) {
        key[0] = char(std::toupper(key[0]));
        if (!JSON::isNull(json, prefix + key)) ProfileJson::read(json[prefix + key], field);
    });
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
