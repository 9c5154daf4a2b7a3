// Knows how levels adapt at present: as the player's focus group says, or as the level does that is played.
#pragma once

#include "core/ports/IStartService.h"
#include "engine/base/Type.h"
#include "level/adaptive/karma/AdaptivityVersionModel.h"

namespace game {

class InGameModel;

class AdaptivityVersionController : public IStartService,
                                    public std::enable_shared_from_this<AdaptivityVersionController> {
public:
    // For those who tune levels: takes the place of what any level or group says.
    static inline std::optional<int> forcedVersion;
    // The level's own; 0: it has none.
    static int versionOf(const InGameModel& level);

    void make() override;
    void onLevelLoaded(const InGameModel& level);
    const AdaptivityVersionModel& adaptivityVersionModel() const { return model_; }  // in force
    const AdaptivityVersionModel& originalVersionModel() const { return original_; } // of the focus group

    static void describe(Describe<AdaptivityVersionController>&);

private:
    void trySetModel();

    AdaptivityVersionModel model_, original_;
};

}
