/*
 * Adds the launch option --reports. Its folder argument becomes ReportsFolder::path, and a path
 * that isn't empty makes PlayerConsent::isGiven() true without a stored answer.
 */
#include "core/acts/Act.h"
#include "engine/base/Describe.h"
#include "telemetry/ReportsFolder.h"

namespace game {

// The option --reports.
class ReportsAct : public Act {
public:
    ReportsAct()
        : Act("reports",
              "writes into this folder what the game would report, which counts as the player's yes",
              "--reports", When::Launching) {
        takes("folder", folder_);
    }
    void begin() override { ReportsFolder::path = folder_; }
    static void describe(Describe<ReportsAct>&);

private:
    std::string folder_;
};
DESCRIBE(ReportsAct) { d.base<Act>().creates<Act>(); }

}
