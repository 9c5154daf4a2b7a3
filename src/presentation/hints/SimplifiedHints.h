// First meetings: what a thing on the board is, told once, in the first level where it stands. A row for each.
//
// What was told stays with the player. Who had come further before this table was there counts as told.
#pragma once

#include "engine/assets/Assetlet.h"
#include "models/ingame/InGameModel.h"

namespace game {

class SimplifiedHints : public Assetlet {
public:
    static constexpr const char *prefix = "h_", *migratedPref = "h_m";

    struct HintSettings {
        std::string tag;
        std::vector<std::string> views; // of the elements that it speaks of
        std::string localizationKey;
        std::string whenInTheWay; // said once, when it keeps blocks below it from a match; or nothing
        int startLevel = 0;       // the first one with it; 0: none

        static void describe(Describe<HintSettings>&);
    };
    std::vector<HintSettings> settings;

    std::vector<InGameHintNewModel> getHints(const InGameModel& level) const; // of all that is new there
    void setHint(const std::string& tag) const;
    bool hintWasShown(const std::string& tag) const;
    const HintSettings* getHintByTag(const std::string& tag) const; // or null
    const HintSettings* getHintFor(const std::string& view) const;  // or null

    static void describe(Describe<SimplifiedHints>&);

private:
    void migrate() const;
};

}
