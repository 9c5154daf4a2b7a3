// Where everybody gets the darkness over the whole screen: there is one at a time.
#pragma once

#include "quests/commands/RectangleBlackOutController.h"

namespace game {

class RectangleBlackOutCreator {
public:
    // The one that is there, or a new one below all popups. Absent, with an error in the log, when it can't be made.
    static Ref<RectangleBlackOutController> createBlackOut();

private:
    static inline Ref<RectangleBlackOutController> blackOutController_;
};

}
