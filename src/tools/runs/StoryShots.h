// Pictures of a story that is played: at each quest's end, when a thing goes up, and of each postcard. Their names begin
// with the day and the quest.
#pragma once

#include "core/game.h"
#include "dialogue/QuestState.h"
#include "engine/base/Action.h"
#include "tools/runs/StoryWatch.h"

namespace engine {
class Engine;
}

namespace game {

struct Subtitle;

class StoryShots {
public:
    StoryShots(std::string folder, StoryWatch& watch);
    ~StoryShots();
    StoryShots(const StoryShots&) = delete;

    void step(Engine& engine);                       // once a frame, after it
    bool isWaiting() const { return !due_.empty(); } // for a moment that nobody should disturb

private:
    struct Shot {
        double at; // in the game's real time
        std::string file;
    };
    void plan(const std::string& what, double delay);
    void listen();
    void onQuest(const std::string& name, QuestState state);

    const std::string folder_;
    const Action<std::string, QuestState> questListener_ = [this](const std::string& name, QuestState state) {
        onQuest(name, state);
    };
    std::string quest_ = "start"; // the last one that has begun, with its day
    std::vector<Shot> due_;
    int quests_ = 0, shots_ = 0;
    bool isListening_ = false, wasPostcard_ = false;
};

}
