/*
 * Overrides what the profile says about films once, at launch. It waits for the profile, sets the
 * flags for ads and interstitials alike, and raises dataUpdated so that listeners can read them
 * again. The flag for banners isn't touched.
 */
#include "core/acts/Act.h"
#include "core/steplets/StepletRunner.h"
#include "engine/base/Describe.h"
#include "goods/adverts/AdHistory.h"

namespace game {

// The option --films. Without it a game server says who is offered films.
class FilmsAct : public Act {
public:
    FilmsAct() : Act("films", "offers films, as a game server would, or none", "--films", When::Launching) {
        takes("state", state_, [] { return std::vector<std::string>{"on", "off"}; });
    }
    // Only the word "on" offers films; with another state, or an empty one, they are switched off.
    void begin() override { StepletRunner::immortalInstance()->runSteplet(offer(state_ == "on")); }
    static void describe(Describe<FilmsAct>&);

private:
    static Steplet offer(bool on) {
        auto controller = UserProfileController::instance();
        for (; !controller || !controller->isInitialized(); controller = UserProfileController::instance())
            co_yield nullptr;
        controller->userProfile()->setShowAds(on);
        controller->userProfile()->setShowInterstitialAds(on);
        controller->dataUpdated().raise();
    }

    std::string state_;
};
DESCRIBE(FilmsAct) { d.base<Act>().creates<Act>(); }

}
