#include "core/acts/Act.h"
#include "core/registry/ComponentProvider.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "live/events/piggybank/PiggyBankController.h"

namespace game {

// "pig 640": as if a won level had brought so much gold.
class PigAct : public Act {
public:
    PigAct() : Act("pig", "so much gold for the piggy bank, as from a won level") {
        takes("amount", amount_);
    }

    std::string obstacle() const override {
        return pig() && pig()->isReallyActivated() ? "" : "there is no piggy bank";
    }
    void begin() override { pig()->addProgress(amount_); }
    static void describe(Describe<PigAct>&);

private:
    static Ref<PiggyBankController> pig() {
        auto manager = D::i<SinglePlayerEventManager>();
        return manager ? manager->getEventByName("piggyBank").as<PiggyBankController>() : nullptr;
    }

    int amount_ = 0;
};

DESCRIBE(PigAct) { d.base<Act>().creates<Act>(); }

}
