// Explains the first bonus of each kind that the player ever gets, and the first two that lie side by side.
#pragma once

#include "presentation/hints/LessonBlobController.h"

namespace game {

class BonusBlobController : public LessonBlobController {
public:
    static constexpr const char *bombTutorialPref = "BombTutorial", *comboTutorialPref = "ComboTutorial";

    static std::string prefFor(const CellPosition& bonus); // one for each kind

    static void describe(Describe<BonusBlobController>&);

protected:
    std::optional<Lesson> due() override;
    void onShown(const Lesson& lesson) override;
};

}
