// Reads and writes levels: one JSON object a board.
//
// Elements of a bank come grouped by their class, the classes in the order of their first element. Any thread, one
// model at a time.
#pragma once

#include "models/ingame/InGameModel.h"

namespace game {

class InGameModelJsonStrategy {
public:
    // Null, with a log entry, when a bank can't be read: an unknown kind of element, or something that is no list.
    static std::shared_ptr<InGameModel> read(const JSONNode& json);
    static JSONClass write(const InGameModel& model);
    // Why it can't read what it writes of that level. Empty: it can.
    static std::string faultOf(const InGameModel& model);
};

}
