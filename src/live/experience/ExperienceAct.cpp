/*
 * Offers an act that adds experience through ExperienceController; its obstacle has to be asked
 * before begin, which uses the controller without looking.
 */
#include "core/acts/Act.h"
#include "core/registry/ComponentProvider.h"
#include "live/experience/ExperienceController.h"

namespace game {

// "experience 75": as from won levels.
class ExperienceAct : public Act {
public:
    ExperienceAct() : Act("experience", "so much experience for the player's rank") {
        takes("amount", amount_);
    }
    std::string obstacle() const override {
        auto ranks = D::i<ExperienceController>();
        return ranks && ranks->isInitialized() ? "" : "there are no ranks";
    }
    void begin() override { D::i<ExperienceController>()->addExperience(amount_); }
    static void describe(Describe<ExperienceAct>&);

private:
    // Left at 0 it does nothing, since addExperience passes over amounts below 1.
    int amount_ = 0;
};
DESCRIBE(ExperienceAct) { d.base<Act>().creates<Act>(); }

}
