// Keeps moments of the game, to bring them back: each is a folder "saves/NAME" of the player's, with the progress, the profile
// and all settings ("playerPrefs.json").
//
//   [ ["BombTutorial", "1"], ["music", "0", "Whole"] ]
//
// The account is none of it, nor is the device: who is restored is a new player for the game server, and logged out. Else the
// next log-in would bring back what came later.
#pragma once

#include "core/game.h"
#include "engine/device/Prefs.h"

namespace game {

class AppDataProcessor {
public:
    static constexpr const char* prefsFileName = "playerPrefs.json";

    explicit AppDataProcessor(const std::vector<std::string>& additionalStringKeys = {});

    // Gives the folder. Throws an Error for what is no plain name, and when the disk doesn't take it.
    std::filesystem::path save(const std::string& name) const;
    // Before anything reads the player's files. False: there is none of this name, and nothing has changed.
    bool load(const std::string& name) const;
    std::vector<std::string> getSavesList() const;

private:
    Prefs::Kind kindOf(const std::string& key) const; // where the file doesn't say it
    void loadPrefs(const std::string& text) const;

    std::set<std::string> floatPrefs_, intPrefs_, stringPrefs_;
};

}
