#pragma once

namespace game {

// The scenes in which quests happen.
enum class QuestScene { mainLobby, cafe, DarkMode, singleEventsScene };

}
