// The player's focus group, as far as it decides which quests there are.
#pragma once

namespace game {

class QuestFocusGroup {
public:
    // That of the profile, if the story knows it and has quests for it; or else the build's.
    static int id();
};

}
