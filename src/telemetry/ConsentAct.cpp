/*
 * Adds a launch option that settles from the command line how the player's consent is come by.
 */
#include "core/acts/Act.h"
#include "engine/base/Describe.h"
#include "telemetry/PlayerConsent.h"

namespace game {

// The option --consent.
class ConsentAct : public Act {
public:
    ConsentAct()
        : Act("consent", "the player has given it, or is asked, which else happens in a window alone",
              "--consent", When::Launching) {
        takes("state", state_, [] { return std::vector<std::string>{"given", "asked"}; });
    }
    void begin() override {
        // Only "asked" marks a person as there. With "given" the mark is false and the consent is
        // given right away.
        PlayerConsent::isPersonThere = state_ == "asked";
        if (state_ == "given") PlayerConsent().give();
    }
    static void describe(Describe<ConsentAct>&);

private:
    std::string state_;
};
DESCRIBE(ConsentAct) { d.base<Act>().creates<Act>(); }

}
