// The story's variables as one text, and back: Variable["doll"]="bought"; Variable["boots"]=3;
#pragma once

#include "core/game.h"

namespace game {

class PersistentDataManager {
public:
    static std::map<std::string, std::string> assignments(); // by the name of the variable
    static std::string getSaveData();                        // all of them
    static std::string deletionOf(const std::string& variable);
    // Variables that the text doesn't mention stay as they are. What is no such assignment is left out; nothing is run.
    static void applySaveData(const std::string& text);
    // That of one variable, or nothing if it isn't there or empty.
    static std::string findAssignment(const std::string& text, const std::string& variable);
};

}
