// Uses the boosts that the player took along into the level, once the board first rests and nobody explains anything. Then
// he can't touch the board. They are paid for with the first move: who leaves before keeps them.
#pragma once

#include "level/boosts/BoostSwitcher.h"

namespace game {

class StartBoostersQueueController : public Scriptlet {
public:
    struct BoostUsingSettings {
        Ref<Boost> boost;
        int useAmount = 1;
        int weight = 0;      // the highest first
        bool isLent = false; // costs nothing, and is there even if the player has none
    };

    double boostUsingStartDelay = 0.5, delay = 0.3; // seconds before the first, and from one to the next

    // Before the first move. One that can't be used ends the queue.
    void addBoostsToQueue(std::vector<BoostUsingSettings> boosts);
    void addBoostsToQueue(const std::vector<std::string>& resources); // of which the player has some

    void onCreate() override;
    static void describe(Describe<StartBoostersQueueController>&);

private:
    void onStartStep();
    Steplet useAll();
    static bool use(const BoostUsingSettings& one); // false: it can't be

    std::vector<BoostUsingSettings> boosts_;
};

}
