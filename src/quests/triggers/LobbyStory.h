// Lets the story go on where the player has left it, each time that a lobby opens.
#pragma once

#include "core/game.h"
#include "core/ports/IStartService.h"
#include "engine/base/Type.h"
#include "lobby/ports/ILobbyStory.h"

namespace game {

class QuestModel;

class LobbyStory : public std::enable_shared_from_this<LobbyStory>, public ILobbyStory, public IStartService {
public:
    bool isReady() const override;
    void onLobbyStarted() override;
    bool isAboutToSpeak() const override;
    bool isDayEnding() const override;
    static bool isLastOfDay(const QuestModel& quest);

    void make() override;
    static void describe(Describe<LobbyStory>&);
};

}
