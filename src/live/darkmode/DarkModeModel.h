// What the night sky offers, and how far the player has come there.
//
//   "dark_mode": {"is_active": true, "active_level": 45, "constellations": [
//       {"id": "boot", "levels": "3, 7, 12, 20", "middle_rewards": [{"star_number": 2, "product_name": "dm_boot_2"}],
//        "final_reward": "dm_boot"}], "new_constellations": […]}
//
// A constellation that can't be played (its levels aren't there, or aren't as many as its stars take; this build can't draw it)
// is left out, with a line in the log. One with levels that the player has yet to win waits for that, and so do all behind it.
//
// A won level waits until its light has been seen. Then light(), its reward and the way on are one change of the player's data.
#pragma once

#include "core/json/JSONNode.h"
#include "data/products/ProductModel.h"
#include "live/darkmode/Constellation.h"
#include "models/catalogue/LvlModel.h"

namespace game {

class DarkModeModel {
public:
    static constexpr const char* parameterName = "dark_mode";
    static constexpr int availableConstellationQuantity = 26;

    explicit DarkModeModel(std::vector<ConstellationRef> known, JSONNode settings = {}) // else the game's own
        : known_(std::move(known)), settings_(std::move(settings)) {}

    // The settings stay as they were first read.
    JSONNode settings() const;
    bool isSettingsCorrect() const;
    bool isSettingsActive() const { return settings()["is_active"].asBool(); }
    int darkModeStartLevel() const { return settings()["active_level"].asInt(); }

    bool isReadyToActivate() const; // it can be offered now
    bool isReadyToFinish() const;   // all is lit
    bool canBeStopped() const;      // nothing holds the player there any more

    // Both may be null: there are none.
    Constellation* currentConstellation() const; // that is played
    Constellation* lastConstellation() const;    // that is seen
    void setLastConstellation(const Constellation& constellation);
    Constellation* firstConstellation() const { return constellations().empty() ? nullptr : find(""); }
    const std::vector<std::unique_ptr<Constellation>>& constellations() const;
    bool isCompleted(const Constellation& constellation) const;
    // The one behind it, as soon as its levels are won.
    static Constellation* nextOf(const Constellation& constellation);

    bool isStarted() const;
    void setStarted(bool isStarted);
    int currentStar() const;            // of the constellation that is played, from 0
    int currentLvl() const;             // levels won for that star
    int completedLevelQuantity() const; // won levels whose light wasn't seen yet
    void setCompletedLevelQuantity(int levels);
    int completedConstellationQuantity() const;
    void setShowClosePopup(bool isShown);
    bool isShowPlayButtonArrow() const;
    void setShowPlayButtonArrow(bool isShown);

    int levelsDone() const;                                             // in the constellation that is played
    static int levelsOf(const Constellation& constellation, int stars); // of the first stars
    int settingsRemainingLvlQuantity() const;                           // levels that can still be played
    static std::shared_ptr<ProductModel> productOf(const std::string& name); // null: there is none
    // That comes next, with those that wait; null when there is none.
    std::shared_ptr<LvlModel> nextLevel() const;

    struct Light {
        int star = 0;  // from 0
        int level = 0; // of that star, now
        bool isStarLit = false, isAllLit = false;
        std::shared_ptr<ProductModel> reward; // may be missing
    };
    std::optional<Light> nextLight() const; // what the next won level does; none when all is lit
    // Whether its reward was paid. `isWon`: one of those that wait, else a gift.
    bool light(const Light& light, bool isWon = true);

    // Before the sky is seen: goes on to constellations that came after all was lit. A star that has its levels already, as
    // it took more of them before, is lit next.
    void prepare();
    bool skipCurrentConstellation(); // without any reward; false: it was the last one
    void debugSet(const std::string& constellation, int levels, int won); // so many are light, so many wait

private:
    void add(const JSONNode& list) const;
    // Throws an Error that says why it can't be played.
    std::unique_ptr<Constellation> read(const JSONNode& entry) const;
    Constellation* find(const std::string& id) const;

    const std::vector<ConstellationRef> known_;
    mutable JSONNode settings_;
    mutable std::vector<std::unique_ptr<Constellation>> constellations_;
    mutable bool isRead_ = false;
};

}
