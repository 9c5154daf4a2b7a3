/*
 * Builds treasures from an episode's place in the main season. Both lookups fetch the names afresh
 * and use the index in that list, from 0, for picture and description. They differ in how they
 * fail: one returns nothing, the other throws.
 */
#include "lobby/spare/CollectibleMapper.h"

#include "core/i18n/Localization.h"
#include "core/log/DebugConsole.h"
#include "engine/base/Text.h"
#include "models/catalogue/EpisodeModel.h"
#include "models/catalogue/RuxaLevelManager.h"

namespace game {

namespace {

std::vector<std::string> episodeNames() {
    std::vector<std::string> names;
    auto levels = RuxaLevelManager::instance();
    // Without a manager or a main season the list stays empty, so neither lookup finds anything.
    if (levels && levels->mainSeason())
        for (auto& episode : levels->getSeasonEpisodes(levels->mainSeason()))
            names.push_back(episode->name());
    return names;
}

CollectibleModel collectible(const std::vector<std::string>& names, size_t number) {
    // The picture counts from 0 and the text from 1: number 4 takes the picture treasure4 and the
    // text treasure5.
    return {.texturePath = "CollectionItems/treasure" + std::to_string(number),
            .epizodeName = names[number],
            .description = Localization::get("treasure" + std::to_string(number + 1))};
}

}

int CollectibleModel::epizodeNumber() const {
    // "episode7" gives 6; a name without a number at its end gives -1.
    return Text::parse<int>(Text::split(epizodeName, "episode").back()).value_or(0) - 1;
}

std::optional<CollectibleModel> CollectibleMapper::getCollectibleByEpizodeNumber(int epizodeNumber) {
    auto names = episodeNames();
    if (epizodeNumber >= 0 && epizodeNumber < int(names.size())) return collectible(names, epizodeNumber);
    DebugConsole::log("there is no treasure of episode " + std::to_string(epizodeNumber), LogType::Warning);
    return {};
}

CollectibleModel CollectibleMapper::getCollectibleByEpizodeName(const std::string& name) {
    auto names = episodeNames();
    auto found = std::ranges::find(names, name);
    if (found == names.end()) throw Error("No epizode found by name");
    return collectible(names, found - names.begin());
}

}
