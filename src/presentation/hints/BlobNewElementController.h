// Explains a kind of block that comes to be during play: it asks for a swap with a neighbour that serves the goals. It counts
// as learnt once a level is won in which it was seen; until then it comes again.
#pragma once

#include "presentation/hints/LessonBlobController.h"

namespace game {

class BlobNewElementController : public LessonBlobController {
public:
    static constexpr const char* playerPrefsKeyPrefix = "is_hint_shown_";
    std::string messageLocalizationKey = "use_multicolor_tutorial";
    std::string blockModelTypeName;
    std::vector<int> exceptFG; // focus groups of levels that don't get it

    void registerSession(const Ref<AbstractInGameCycleController>& session) override;

    static void describe(Describe<BlobNewElementController>&);

protected:
    std::optional<Lesson> due() override;
    void onShown(const Lesson&) override { hintWasShown_ = true; }

private:
    Ref<CellPosition> bestNeighbour(const CellPosition& position) const;
    std::string pref() const { return playerPrefsKeyPrefix + messageLocalizationKey; }

    bool hintWasShown_ = false; // in this level
};

}
