/*
 * Loads and saves karma along with the base profile. Both directions walk karmaFields, so a field
 * added there is read and written; forgetPlayer has its own list.
 */
#include "level/adaptive/karma/FMUserProfileModel.h"

namespace game {

template<class Visit> void FMUserProfileModel::karmaFields(Visit visit) {
    visit("baseKarma", baseKarma);
    visit("overrideKarma", overrideKarma);
    visit("carmaOverrideAttemptsLeft", carmaOverrideAttemptsLeft);
}

void FMUserProfileModel::read(const JSONNode& json) {
    UserProfileModel::read(json);
    karmaFields([&](const char* key, auto& field) {
        // A null entry leaves the field at its present value.
        if (!JSON::isNull(json, key)) ProfileJson::read(json[key], field);
    });
}

JSONNode FMUserProfileModel::write() {
    JSONNode json = UserProfileModel::write();
    karmaFields([&](const char* key, auto& field) { json[key] = field; });
    return json;
}

}
