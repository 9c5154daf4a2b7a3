#include "core/acts/Act.h"
#include "engine/base/Describe.h"
#include "engine/base/Error.h"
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
    void begin() override {
        if (folder_.empty()) throw Error("--reports needs a folder");
        ReportsFolder::path = folder_;
    }
    static void describe(Describe<ReportsAct>&);

private:
    std::string folder_;
};
DESCRIBE(ReportsAct) { d.base<Act>().creates<Act>(); }

}
