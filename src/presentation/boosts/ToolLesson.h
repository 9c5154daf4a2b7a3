// The lesson of each tool beside the board: a hand shows its button, and once the player holds it a place that is worth it.
// It comes in the first level, not won yet, that is played with the tool; one a level, after all that the level has to tell.
// Who has used the tool before knows it.
#pragma once

#include "level/boosts/BoostSwitcher.h"
#include "presentation/hints/LessonBlobController.h"

namespace game {

// Leads to the button.
class ToolLesson : public LessonBlobController {
public:
    int firstLevel = 6, firstStep = 2; // moves made

    void registerSession(const Ref<AbstractInGameCycleController>& session) override;
    static bool isNewTool(const Boost& boost);

    static void describe(Describe<ToolLesson>&);

protected:
    std::optional<Lesson> due() override;
    void onShown(const Lesson&) override { isOver_ = true; }
    void onOver(const InGameHintBlob& blob) override;

private:
    void learnTool(const Ref<Boost>& boost);
    bool isOver_ = false; // in this level
};

// Leads to the place. The bubble comes while the tool is in hand, so it must hold nothing up.
class AimLesson : public LessonBlobController {
public:
    void registerSession(const Ref<AbstractInGameCycleController>& session) override;

    static void describe(Describe<AimLesson>&);

protected:
    std::optional<Lesson> due() override;
};

}
