// Tells when all lives are back, unless that takes only minutes.
#pragma once

#include "data/resources/BaseResourcesController.h"
#include "outreach/reminders/BaseNotificationController.h"

namespace game {

class LifeNotificationController : public BaseNotificationController {
public:
    static constexpr int minimumDelayInMinutes = 10;

    std::string lifeNotificationName = "lives_restored";

    void initialize() override;
    void updateNotificationStatus(); // in the next frame

    static void describe(Describe<LifeNotificationController>&);

private:
    void followTimer();
    void applyStatus();
    int secondsUntilFull() const;

    std::shared_ptr<ResourceTimer> timer_;
    bool isUpdating_ = false;
};

}
