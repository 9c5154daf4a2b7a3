// Levels that a live event brings along: catalogue entities and boards as JSON texts, which join the game's own. They
// are installed once for each version, and again when the game's databases were renewed.
//
//   pack->onUnpackComplete.add({this, &Event::onLevels});
//   pack->unpackAsync();
#pragma once

#include "core/game.h"
#include "data/entities/ModelsByType.h"
#include "engine/assets/Assetlet.h"

namespace game {

class InGameModel;
class LvlModel;

class BundledLevelsPack : public Assetlet {
public:
    static constexpr const char* path = "levels"; // in the event's bundle

    int version = 0;
    std::string levelsName; // also the key under which the installed version is remembered
    // The levels of the first episode come first; each episode has as many.
    std::vector<std::string> seasons, episodes, lvls, selectors;
    std::vector<std::string> inGameModels; // boards, each named like its selector

    void unpackAsync();           // in a frame of its own
    Event<bool> onUnpackComplete; // once for each call

    bool unpacked() const { return isUnpacked_; }
    int episodesAmount() const { return int(episodes.size()); }
    int getAmountLevelsInEpisode() const;
    std::vector<std::shared_ptr<LvlModel>> levels() const; // none while the pack isn't unpacked
    // Whether unpacking changed the catalogue, so that boards that were loaded before may be outdated.
    bool gemsWasUpdated() const { return isCatalogueUpdated_; }
    // Null when there is none, or while the pack isn't unpacked.
    std::shared_ptr<LvlModel> getLevelForEpisode(int episodeIndex, int levelIndex) const;

    // For whoever plays a level alone, without the catalogue around it; numbers count from 1. Null when there is none.
    std::shared_ptr<InGameModel> readBoard(int number) const;

    static void describe(Describe<BundledLevelsPack>&);

private:
    void unpack();
    void addToCatalogue(const GEModelMap& models);
    void finish(bool isSuccess);

    bool isUnpacked_ = false, isCatalogueUpdated_ = false;
    std::vector<std::string> names_; // of the unpacked levels
};

}
