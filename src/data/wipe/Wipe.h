// Makes this device forget the player: all settings go, and all that lies in the player's folder, but for what a list says.
// So nobody has to think of it who adds a feature that keeps something. Only `server/` is left alone, as the game's own
// server cleans its files itself, and `strokes/`, which no player has made.
#pragma once

#include "core/json/JSONNode.h"

namespace game {

class Wipe {
public:
    struct Staying {
        std::vector<std::string> settings = {}; // the keys of Prefs
        std::vector<std::string> files = {};    // of the player's folder, such as "*.sqlite"
        // What the player begins with, as a document; nothing: the first start makes it.
        JSONNode progress = {};
        JSONNode documents = {}; // others that the next start finds, by the names of their files
    };

    // The game goes on. It has to change what it holds in memory itself, and `progress` isn't for it.
    static void run(const Staying& staying) {
        forgetSettings(staying.settings);
        forgetFiles(staying.files);
    }
    static void forgetSettings(const std::vector<std::string>& staying);
    static void forgetFiles(std::vector<std::string> staying);

    // The game ends after it: nothing is written any more. From here on it will be done, whatever happens: the next start
    // completes it. False: the disk takes no note of it, and nothing has changed.
    static bool runLast(const Staying& staying);
    static bool hasRunLast() { return hasRunLast_; }
    static void complete(); // at each start, before anything reads the player's files

private:
    static inline bool hasRunLast_ = false;
};

}
