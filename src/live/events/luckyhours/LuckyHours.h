// Golden hours: the gold of won levels counts double, and so does that in the pig and in the day's parcel.
#pragma once

#include "data/entities/Resources.h"
#include "live/events/framework/RuxaBaseSinglePlayerEvent.h"
#include "models/config/IMultiplier.h"

namespace game {

class LuckyHours : public RuxaBaseSinglePlayerEvent, public IMultiplier {
public:
    int goldMultiplier() const { return goldMultiplier_; }
    int getByName(const std::string& resourceName) const override {
        return resourceName == Resources::goldResourceName ? goldMultiplier_ : 1;
    }

    // A level that multiplies its gold itself gets no more.
    bool needToShowAdditionalArt(const std::shared_ptr<LvlModel>& level) const override;
    std::vector<std::string> whyIsNotReadyLog() const override;
    bool deactivate() override;
    static void describe(Describe<LuckyHours>&);

protected:
    void onReallyActivated() override;
    void onTimeout() override;
    bool hasSummary() const override { return false; }

private:
    void stop();

    int goldMultiplier_ = 1;
};

}
