#include "live/events/skyrace/SkyRaceOpponentsProfiles.h"

#include "core/registry/ComponentProvider.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "live/events/skyrace/SkyRaceEvent.h"
#include "lobby/avatars/UserAvatarContainer.h"

namespace game {

DESCRIBE(SkyRaceOpponentsProfiles) {
    d.base<Scriptlet>();
    d.field("opponentsNames", &SkyRaceOpponentsProfiles::opponentsNames);
}

std::vector<std::string> SkyRaceOpponentsProfiles::loadOpponentsNames() const {
    return load(namesKey, opponentsNames);
}

// Nobody else looks like the player.
std::vector<std::string> SkyRaceOpponentsProfiles::loadOpponentsAvatars() const {
    auto avatars = D::i<UserAvatarContainer>();
    if (!avatars) return load(avatarsKey, {});
    auto faces = avatars->getFilteredAvatarNames(true, true);
    std::erase(faces, avatars->currentAvatarName());
    return load(avatarsKey, faces);
}

std::vector<std::string> SkyRaceOpponentsProfiles::load(const char* key,
                                                        const std::vector<std::string>& source) const {
    auto race = node()->get<SkyRaceEvent>();
    auto entries = Text::split(race->runValue(key), ",");
    std::erase(entries, "");
    if (entries.empty() && !source.empty()) {
        entries = source;
        Random::shared().shuffle(entries);
        entries.resize(std::min(entries.size(), size_t(maxUsersCount)));
        std::string stored;
        for (auto& entry : entries) stored += entry + ",";
        race->setRunValue(key, stored);
    }
    entries.resize(size_t(maxUsersCount));
    return entries;
}

void SkyRaceOpponentsProfiles::clearProfiles() const {
    for (auto* key : {namesKey, avatarsKey}) node()->get<SkyRaceEvent>()->setRunValue(key, "");
}

}
