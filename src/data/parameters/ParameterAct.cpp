#include "core/acts/Act.h"
#include "core/registry/ComponentProvider.h"
#include "data/parameters/GameParameters.h"

namespace game {

// "parameter gifts '{"cooldown": 60}'": as if a server had changed it.
class ParameterAct : public Act {
public:
    ParameterAct() : Act("parameter", "changes one of the game's parameters, until they are loaded anew") {
        takes("name", name_);
        takes("value", value_);
    }
    std::string obstacle() const override {
        auto parameters = D::i<GameParameters>();
        return parameters && parameters->isLoaded() ? "" : "the parameters aren't there yet";
    }
    void begin() override { D::i<GameParameters>()->change(name_, JSONNode::parse(value_)); }
    static void describe(Describe<ParameterAct>&);

private:
    std::string name_, value_;
};

DESCRIBE(ParameterAct) { d.base<Act>().creates<Act>(); }

}
