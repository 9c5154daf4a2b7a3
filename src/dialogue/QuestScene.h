// The scenes in which quests happen.
#pragma once

namespace game {

enum class QuestScene { mainLobby, cafe, DarkMode, singleEventsScene };

}
